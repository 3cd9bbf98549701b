// The treasure hunt may meet a player with shields long before the map has taught them.
#include <algorithm>

#include "core/board/level_parts.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/tutorial_play_popup.h"

namespace {

constexpr int kShieldPage = 4;

bool IsShield(const DropObjectType& kind) { return kind.obstacleType == ObstacleType::Shield; }

}  // namespace

// Looks first at the pieces on the board, then at the two lists of columns that hold drop objects,
// so a shield that has yet to fall counts as well. The search stops at the first one found.
bool GamePlay::HasShieldObstacleNowMap() const {
  const Ref<GameManager> game = GameManager::Instance();
  const auto holdsShield = [](const auto& column) { return std::ranges::any_of(column, IsShield); };
  const auto onBoard = GameManager::PiecesWhere(
      [](const HexaObjectAttribute& piece) { return piece.obstacleType == ObstacleType::Shield; });
  return !onBoard.empty() || std::ranges::any_of(game->dropAddList, holdsShield) ||
         std::ranges::any_of(game->GetRandomBlockList, holdsShield);
}

// The button shows in a treasure level that holds a shield, up to and including the level in
// `obstacle_shield_able_level`. The page is chosen before the popup can open.
void GamePlay::CheckObstacleTutorialButton() {
  const bool needsHelp = Globals().isTreauseLevel && HasShieldObstacleNowMap() &&
                         PlayerLevel() <= Globals().obstacle_shield_able_level;
  ObstacleTutorialButtonObject->SetActive(needsHelp);
  if (!needsHelp) return;
  TutorialPlayPopup::Instance()->tutoIDX = kShieldPage;
  CheckShowObstacleTutorialPlayPopup();
}

void GamePlay::CheckShowObstacleTutorialPlayPopup() {
  // Any value but 0 keeps the popup closed and leaves the button on show for the player to use.
  if (LocalDataManager::GetShowSheildTutorial() != 0) return;
  // Takes back the `SetActive(true)` of `CheckObstacleTutorialButton`, as the popup opens by
  // itself this time.
  ObstacleTutorialButtonObject->SetActive(false);
  TutorialPlayPopup::Instance()->ShowPopup();
}
