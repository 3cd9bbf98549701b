/*
 * Plays a level by dragging and tapping alone. PlayToTheEnd repeats PlayOneTurn, which first
 * follows lessons until the board is at rest and free, and then tries the ranked moves until one
 * is taken. Patience is measured on the game's clock, and a lesson or a board that gets nowhere
 * throws.
 */
#include "support/auto_player.h"

#include <fmt/format.h>

#include <stdexcept>

#include "core/game_global_data.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "support/move_chooser.h"
#include "support/play.h"
#include "ui/popup_define.h"

namespace {

constexpr int kMostTurns = 1000;

void Swipe(Game& game, DataPos from, DataPos to) {
  game.Drag(ScreenPositionOf(from), ScreenPositionOf(to), 1);
}

bool IsLessonShown() { return Globals().isTutorial || POPUP_DEFINE::IsDisplayed(); }

void AwaitTurn(Game& game) {
  const double deadline = game.clock.Seconds() + Game::kPatience;
  for (WaitForRest(game); !IsLevelOver() && IsLessonShown(); WaitForRest(game)) {
    if (game.clock.Seconds() > deadline)
      throw std::runtime_error("the tutorial cannot be followed");
    FollowLesson(game);
  }
}

}  // namespace

void FollowLesson(Game& game) {
  const Ref<TutorialManager> tutorial = TutorialManager::Instance();
  // Copied, since the taps below run frames in which the tutorial can move on.
  const std::vector<DataPos> cells = tutorial->movePos;
  const std::string itemButton = fmt::format("Item{}", tutorial->itemTutoIndex);
  if (game.CanTap("TutorialNext")) {
    game.Tap("TutorialNext");
  } else if (POPUP_DEFINE::IsDisplayed()) {
    game.PressBack();
  } else if (Globals().isUseInGameItem) {
    for (const DataPos cell : cells) game.TapAt(ScreenPositionOf(cell));
  } else if (cells.size() >= 2) {
    Swipe(game, cells[0], cells[1]);
  } else if (game.CanTap(itemButton)) {
    game.Tap(itemButton);
  }
}

bool PlayOneTurn(Game& game) {
  AwaitTurn(game);
  if (IsLevelOver()) return false;
  const int movesLeft = MoveManager::Instance()->moveCount;
  // A forced hint refuses every move but its own.
  for (const Move& move : RankMoves()) {
    Swipe(game, move.from, move.to);
    WaitForRest(game);
    // A refused swap leaves moveCount as it was, so the next in rank is tried. The ranking need
    // not be redone, because the board has not changed.
    if (MoveManager::Instance()->moveCount != movesLeft || IsLevelOver()) return true;
  }
  throw std::runtime_error("the board waits for a move, but takes none");
}

bool PlayToTheEnd(Game& game) {
  for (int turn = 0; PlayOneTurn(game); ++turn) {
    // The check follows the turn and counts from 0, so it throws after turn 1002.
    if (turn > kMostTurns) throw std::runtime_error("the moves never run out");
  }
  return IsLevelWon();
}
