// The way to the app store.
#pragma once

#include "core/singleton.h"

class InAppManager final : public Singleton<InAppManager> {
 public:
  bool IsReady() const;
  void Initialize();
};
