// The map of the treasure hunt, which the lobby shows in place of the level map.
#pragma once

#include "core/singleton.h"

class TreasureboxManager final : public Singleton<TreasureboxManager> {
 public:
  void SetTreasureStage();
  void SetRewardShowIndex(bool isFinished);

  bool isMoveTreasureLevel = false;
};
