// Celebrates a treasure level that is won.
#pragma once

#include "core/singleton.h"

class LevelTreasureClearPopup final : public Singleton<LevelTreasureClearPopup> {
 public:
  void ShowPopup();
};
