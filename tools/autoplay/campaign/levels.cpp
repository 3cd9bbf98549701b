// How the player goes into a level, through it and out of it.
#include <fmt/format.h>

#include <numeric>

#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "gifts.h"
#include "lobby/levelstart/start_booster.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/move_purchase.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/hard_level_manager.h"
#include "sitting.h"
#include "support/auto_player.h"
#include "support/move_chooser.h"
#include "support/play.h"

namespace {

// So few that an item or five more moves may well be enough.
constexpr int kNearlyThere = 6;
constexpr int kLevelOfImpatience = 45;

int GoalsLeft() {
  const auto& goals = GoalManager::Instance()->colCount;
  return std::accumulate(goals.begin(), goals.end(), 0);
}

bool WearsHat() {
  const OneClearBoosterInfo& event = *Globals().oneClearInfo;
  return event.IsAvailable() && event.step.Get() > 0 && !Globals().isTreauseLevel;
}

// A life is no great loss while the inbox holds more, but a hat or a run of the hunt is.
bool IsMuchAtStake() { return WearsHat() || Globals().isTreauseLevel || GiftsWaiting().empty(); }

bool IsHard() { return HardLevelManager::Instance()->IsHardLevel(Globals().NowPlayLevel); }

int Stock(int iid) { return NetworkManager::userInfo()->ItemCount(iid); }

}  // namespace

// With boosters where a loss costs most, and on a level that is hard or has beaten them before.
bool Sitting::StartLevel() {
  const std::string dialog = FrontDialog();
  const bool isHunt = dialog == "TreasureBoxLevelInfoPopup";
  if (!isHunt && dialog != "LevelInfoPopup") return false;
  diary.TakeOver();
  if (isHunt ? !WantsToHunt() : !WantsToPlay()) return false;
  if (isHunt ? NetworkManager::userInfo()->game_level_tbox > 2 : losses > 0 || IsHard()) {
    for (const StartBooster& booster : StartBooster::kAll) {
      const std::string slot = fmt::format("{}/{}", dialog, booster.name);
      if (!booster.Chosen() && Stock(booster.iid) > 0) Tap(slot);
    }
  }
  return Tap(dialog + "/Button_Play");
}

void Sitting::PlayBoard() {
  if (playedScene.Get() != &CurrentScene()) {
    playedScene = CurrentScene();
    continuesBought = 0;
    --playsLeft;
    ++diary.arrival.plays;
    game.Until([this] {
      if (WearsHat() && game.IsShown("FX_OneTryIngame")) diary.NotePaid(Feature::OneClear);
      return IsAwaitingMove() || Globals().isTutorial || !FrontDialog().empty();
    });
    Look();
  }
  while (PlayOneTurn(game)) {
    if (WantsToWalkOut() && TapOnceToday("Pause")) return;
    if (MoveManager::Instance()->moveCount == 1 && IsAwaitingMove()) UseItem();
  }
  diary.Note(IsLevelWon() ? "wins" : fmt::format("is {} short", GoalsLeft()));
  if (IsLevelWon()) losses = 0;
  MakeHeadway();
}

// One who hardly ever loses would never learn whether the lives in the inbox are good.
bool Sitting::WantsToWalkOut() const {
  const auto isUntried = [this](Feature giver) {
    return !diary.HasPaid(giver) && GiftsFrom(giver) > 0;
  };
  return Globals().NowPlayLevel >= kLevelOfImpatience && !Globals().isTreauseLevel &&
         LifeManager::Instance()->isFreeLife == 0 && IsAwaitingMove() &&
         (isUntried(Feature::Friends) || isUntried(Feature::Teams));
}

// Before the last move, where a move would do most. Not every item takes every piece.
void Sitting::UseItem() {
  const std::vector<Move> moves = RankMoves();
  if (moves.empty() || GoalsLeft() > 2 * kNearlyThere) return;
  const int iid = std::ranges::max(ItemId::kInGameItems, {}, Stock);
  const std::string button = fmt::format("Item{}", iid);
  if (Stock(iid) == 0 || !Tap(button)) return;
  game.Run(1);
  if (!Globals().isUseInGameItem) return;
  if (iid == ItemId::kSandShovel) game.TapAt(ScreenPositionOf(moves.front().from)).Run(0.5);
  game.TapAt(ScreenPositionOf(moves.front().to));
  if (!game.RunUntil([] { return !Globals().isUseInGameItem; }, 8)) game.Tap("Cancel");
}

bool Sitting::AnswerLevelEnd() {
  if (!NetworkManager::IsPlayScene()) return false;
  const std::string dialog = FrontDialog();
  if (dialog == "ComtinuePopup") {
    if (Tap("FreeButton")) return true;
    const bool isWorthIt = continuesBought == 0 && IsMuchAtStake() && GoalsLeft() <= kNearlyThere &&
                           NetworkManager::userInfo()->coin >= MovePackPrice();
    return isWorthIt && Tap("NormalButton") && ++continuesBought > 0;
  }
  if (dialog.ends_with("FailPopup")) {
    if (lostScene.Get() != &CurrentScene()) {
      lostScene = CurrentScene();
      ++losses;
      ++diary.arrival.losses;
      // The inbox is worth another look.
      tappedToday.erase("Inbox");
    }
    return false;
  }
  return Tap(dialog + "/Button_Next") || Tap("InGameOptionPopup/Button_Quit") ||
         Tap("Quest_Warning_GiveUp");
}
