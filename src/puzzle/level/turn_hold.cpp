// The turn waits for what obstacles do between turns: a bubble's flight, a potion's pour, a hop.

#include <utility>

#include "core/game_global_data.h"
#include "engine/log.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/match/match_manager.h"

void GameManager::HoldTurn() {
  checkAfterDropList.push_back(0);
  Globals().isCheckingTurn = true;
}

void GameManager::ReleaseTurn(bool settlesAgain) {
  if (!checkAfterDropList.empty()) checkAfterDropList.pop_back();
  LogInfo("GameManager.Instance.checkAfterDropList.Count {}", checkAfterDropList.size());
  if (!checkAfterDropList.empty()) return;

  Globals().isCheckingTurn = false;
  if (std::exchange(isNeedDropCheck, false)) {
    Globals().isDropStart = true;
    MatchManager::Instance()->CheckMatchByDrop();
  } else if (settlesAgain) {
    initGames();
  }
}
