// The level's score and the trophy that it has earned so far.
#pragma once

#include "core/singleton.h"

class HexaObject;
class TileObject;

class ScoreManager final : public Singleton<ScoreManager> {
 public:
  void Init();
  // The points show at `dest`, or else at `tile`. Only those that are not `isCollect` grow with the
  // combo.
  void AddScore(int score, Ref<HexaObject> dest, bool isCollect, Ref<TileObject> tile,
                bool isFake = false, int tileIndex = 0);

  int currentScore = 0;
  // 0 none, 1 bronze, 2 silver, 3 gold.
  int TrophyIndex = 0;
};
