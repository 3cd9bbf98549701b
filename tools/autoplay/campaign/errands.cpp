// What the player does with a free map: first whatever the buttons round it promise, then a level.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/quests/quest.h"
#include "features/store/lives/life_manager.h"
#include "gifts.h"
#include "lobby/lobby.h"
#include "net/network_manager.h"
#include "sitting.h"
#include "ui/popup_define.h"

namespace {

// A player who has not been asked to sign in by then looks for it in the settings.
constexpr int kLevelForSigningIn = 18;
constexpr int kLivesEnough = 3;

int Level() { return NetworkManager::userInfo()->game_level; }
bool IsSignedIn() { return FacebookManager::Instance()->isFBLogin; }
bool HasTeam() { return Level() >= Globals().team_unlock_level; }

struct Errand {
  const char* button;
  bool (*isDue)();
};

// Each at most once a day.
constexpr Errand kErrands[] = {
    {"Notice", [] { return true; }},
    {"Quests", [] { return std::ranges::any_of(NetworkManager::questInfoList(), IsComplete); }},
    {"Gacha", [] { return NetworkManager::Instance()->freeGachaRemaintime < 1; }},
    {"Settings", [] { return !IsSignedIn() && Level() >= kLevelForSigningIn; }},
    {"Teams", HasTeam},
    // The team first, since it gives nothing to one whose inbox is full.
    {"LifeUI",
     [] { return IsSignedIn() && HasTeam() && GiftsFrom(Feature::Friends) < kLivesEnough; }},
    {"Ranking", [] { return Level() % 10 == 0; }},
    {"Inbox", [] { return HasRoomForLife() && !GiftsWaiting().empty(); }},
};

}  // namespace

bool Sitting::IsMapFree() const {
  if (CurrentScene().name != "Lobby" || !Globals().isCheckedGameStartUpPopup) return false;
  return !Lobby::IsBusy() && !NetworkManager::Instance()->isNetWorking &&
         !POPUP_DEFINE::IsDisplayed() && POPUP_DEFINE::IsEmpty() && game.CanTap("Settings");
}

// Until they have had one box. A run of wins is not broken off for the day's end.
bool Sitting::WantsToHunt() const {
  const bool isUnderWay = NetworkManager::userInfo()->game_level_tbox > 1;
  return Level() >= Globals().treasure_start_level && (playsLeft > 0 || isUnderWay) &&
         !diary.HasPaid(Feature::Hunt) && LifeManager::Instance()->HasLifeToPlay();
}

bool Sitting::WantsToPlay() const {
  return playsLeft > 0 && Level() <= lastLevel && LifeManager::Instance()->HasLifeToPlay() &&
         !NextErrand();
}

const char* Sitting::NextErrand() const {
  const auto isOpen = [this](const char* button) {
    return !tappedToday.contains(button) && game.IsShown(fmt::format("Lobby/{}", button));
  };
  for (const auto& [button, isDue] : kErrands) {
    if (isOpen(button) && isDue()) return button;
  }
  return isOpen("Treasure") && WantsToHunt() ? "Treasure" : nullptr;
}

bool Sitting::ActOnMap() {
  diary.TakeOver();
  if (Globals().isTreasureMap) {
    const int level = NetworkManager::userInfo()->game_level_tbox;
    Tap(WantsToHunt() ? fmt::format("TreasureLevel{}", level) : "LeaveTreasure");
  } else if (const char* button = NextErrand()) {
    if (!Tap(fmt::format("Lobby/{}", button))) return true;
    tappedToday.insert(button);
    MakeHeadway();
  } else if (WantsToPlay()) {
    const std::string ball = fmt::format("Level{}", Level());
    if (ScrollTo(ball, "LevelMap")) Tap(ball);
  } else {
    return false;
  }
  return true;
}
