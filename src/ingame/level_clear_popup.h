// Celebrates a level that is won.
#pragma once

#include "core/singleton.h"

class LevelClearPopup final : public Singleton<LevelClearPopup> {
 public:
  void ShowPopup();
};
