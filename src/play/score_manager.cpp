/*
 * Adds points to the score and derives the trophy by counting the star thresholds reached.
 */
#include "play/score_manager.h"
#include <algorithm>
#include "board/hexa_object.h"
#include "board/tile_object.h"
#include "core/game_global_data.h"
#include "engine/log.h"
#include "play/game_manager.h"

void ScoreManager::Init() { NotBuiltYet(); }

void ScoreManager::AddScore(int score, Ref<HexaObject>, bool isCollect, Ref<TileObject>, bool,
                            int) {
  NotBuiltYet();
  if (Globals().isOnSkip) return;
  // A combo of 0 counts as 1: 100 points add 100 then, and 300 at a combo of 3.
  currentScore += isCollect ? score : score * std::max(GameManager::Instance()->ComboCount, 1);
  const int thresholds[] = {Globals().star_point_1, Globals().star_point_2, Globals().star_point_3};
  TrophyIndex = static_cast<int>(
      std::ranges::count_if(thresholds, [&](int points) { return currentScore >= points; }));
}
