// Ends a treasure level that is lost.
#pragma once

#include "core/singleton.h"

class LevelTreasureFailPopup final : public Singleton<LevelTreasureFailPopup> {
 public:
  void ShowPopup();
};
