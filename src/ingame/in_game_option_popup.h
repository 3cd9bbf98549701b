// The pause menu of a level.
#pragma once

#include "core/singleton.h"

class InGameOptionPopup final : public Singleton<InGameOptionPopup> {
 public:
  void ShowPopup();
};
