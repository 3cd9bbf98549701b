// What the monkey is up to for a while.
#include <fmt/format.h>

#include "core/game_global_data.h"
#include "engine/input/input.h"
#include "monkey.h"
#include "net/network_manager.h"
#include "support/play.h"
#include "ui/popup_define.h"

namespace {

// Long enough to sit out every time-out, and to win the first level, which has no way out.
constexpr double kSecondsToFindTheMap = 400;
constexpr double kLongestEarnestPlay = 240;
constexpr int kMischiefPercent = 6;

}  // namespace

bool Monkey::IsOnMap() const {
  return IsIn("Lobby") && !POPUP_DEFINE::IsDisplayed() && POPUP_DEFINE::IsEmpty() &&
         game.CanTap("Settings") && !Globals().isTreasureMap;
}

void Monkey::FoolAround() {
  for (int deed = random.Int(8, 40); deed > 0; --deed) {
    const int roll = random.Int(0, 100);
    if (Chance(kMischiefPercent)) {
      MakeMischief();
    } else if (Input::Get().wantsText && Chance(50)) {
      TypeSomething();
    } else if (IsIn("GamePlay") && Globals().isUseInGameItem && Chance(70)) {
      Tap({"a cell", ScreenPositionOf({random.Int(1, 8), random.Int(1, 8)})});
    } else if (IsBoardInFront() && Chance(35)) {
      TakeTurn();
    } else if (roll < 20 &&
               TapOneOf({"/NormalButton", "/Button_RefillLives", "ItemShopPopup/Buy"})) {
      ++reached["tried to spend coins"];
    } else if (roll < 74) {
      TapSomething();
    } else if (roll < 84) {
      Tap({"anywhere", Anywhere()});
    } else if (roll < 92) {
      DragSomewhere();
    } else {
      PressBack();
    }
    // Often too soon, while things are still moving.
    Pause(Chance(35) ? 0.15f : 1.5f);
  }
}

// Until a level has ended, so that fooling around goes on at its last dialogs.
void Monkey::PlayInEarnest() {
  const double end = secondsPlayed + kLongestEarnestPlay;
  bool hasPlayed = false;
  for (int detours = 0; secondsPlayed < end && detours < 25; Pause(0.5f)) {
    if (IsIn("GamePlay") && hasPlayed && IsLevelOver()) return Pause(6);
    if (Chance(1)) MakeMischief();
    if (IsBoardInFront()) {
      hasPlayed |= TakeTurn();
      continue;
    }
    ++detours;
    const UserInfo_Jons* player = NetworkManager::userInfo();
    const std::string newest = fmt::format("/Level{}", player ? player->game_level : 1);
    if (!TapOneOf({"Button_Play", newest, "TutorialNext", "Pause_Resume", "Button_Next",
                   "Button_Retry", "/Close"})) {
      TapSomething();
    }
    Pause(1.5f);
  }
}

bool Monkey::TapWayOut() {
  return TapOneOf({"Button_Stay", "InGameOptionPopup/Button_Quit", "Quest_Warning_GiveUp", "/Close",
                   "/Pause", "Button_OK", "Button_Later", "/LeaveTreasure"});
}

// The network stays as it is: a player without one must get back too.
void Monkey::FindTheMap() {
  Note("look for the map");
  const double end = secondsPlayed + kSecondsToFindTheMap;
  for (; !IsOnMap(); Pause(1)) {
    Require(secondsPlayed < end, "no way back to the map");
    if (Input::Get().wantsText) TypeSomething();
    const bool mustPlay = Globals().isTutorial || Globals().NowPlayLevel == 1;
    if (IsBoardInFront() && (mustPlay ? Chance(95) : Chance(10))) {
      TakeTurn();
    } else if (Chance(25) || !TapWayOut()) {
      // Quitting the game would be too easy a way out.
      Chance(50) || game.IsShown("QuitPopup/Button_Stay") ? PressBack() : TapSomething();
    }
  }
  ++reached["found the map"];
}
