// Offers another try at a level that is lost.
#pragma once

#include "core/singleton.h"

class LevelFailPopup final : public Singleton<LevelFailPopup> {
 public:
  void ShowPopup();
};
