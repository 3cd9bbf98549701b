// What the player does with a dialog: takes what it gives, and otherwise closes it.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "engine/input/input.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "features/teams/team_data_storage.h"
#include "gifts.h"
#include "net/network_manager.h"
#include "sitting.h"
#include "support/wayfinder.h"
#include "ui/popup_define.h"

namespace {

// What is kept back for more moves.
constexpr int kCoinsToSpare = 50;

// Tried in this order, and the first that can be tapped ends the search.
constexpr const char* kAlwaysWelcome[] = {
    "RequestSheet/Button_Send",   "FBLoginPopup/Button_Social_Login",
    "NoticePopup/Button_OK",      "QuestGift/Claim",
    "QuestPopup/Claim",           "LeagueInformPopup/Button_Next",
    "League_Button_Join",         "GachaPopup/Info/Button_OK",
    "LastTutorial/Button_OK",     "FreeDraw",
    "CoinDraw/Common_Free",       "TeamUnregisteredPopup/Lesson",
    "Team_Button_Join",           "TreasureRewardPopup/Button_Claim",
    "TreasureEndPopup/Button_OK",
};

constexpr const char* kDailyHabits[] = {
    "Button_AskFriends",   "AskLifePopup/Send", "SendLifePopup/Send",
    "Team_Button_AskLife", "Team_Button_Help",  "EventSalePopup/Slot1/Buy",
};

}  // namespace

// The first step to answer true ends the turn. StartLevel answers false for a level that the
// player does not want, and AnswerLevelEnd for a lost one once it has counted the loss, so both
// dialogs go on to be closed below.
void Sitting::Answer() {
  if (AnswerTitle() || TakeWhatIsOffered() || StartLevel() || AnswerLevelEnd()) return;
  // Not at first sight, since its best button may be still to come.
  if (!POPUP_DEFINE::IsDisplayed() || looksAtScreen < 2) return;
  diary.Note("leaves " + screen);
  Dismiss(game);
}

bool Sitting::AnswerTitle() {
  if (NetworkManager::IsLobbyScene() || NetworkManager::IsPlayScene()) return false;
  // The text goes in before the button below is tried.
  if (Input::Get().wantsText) game.Type("30").Step(2);
  return Tap("Button_OK") || Tap("Login/Button_Play");
}

bool Sitting::TakeWhatIsOffered() {
  // While this tutorial is up nothing else is tried, even if the tap fails.
  if (game.IsShown("TeamTutorial")) return Tap("Teams");
  if (game.IsShown("SignInSheet")) return game.Type("Robin").Step(), Tap("SignInSheet/Button_OK");
  if (!FacebookManager::Instance()->isFBLogin && Tap("OptionPopup_Re/Social")) return true;
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // Every part stops at its first success, so one call takes one thing at most. The paid draw
  // comes after what is free and needs more than the reserve: 51 coins will do, 50 will not.
  return std::ranges::any_of(kAlwaysWelcome, [this](auto path) { return Tap(path); }) ||
         std::ranges::any_of(kDailyHabits, [this](auto path) { return TapOnceToday(path); }) ||
         (player && player->coin > kCoinsToSpare && TapOnceToday("Result/Paid")) || JoinTeam() ||
         AcceptLife();
}

bool Sitting::JoinTeam() {
  return FrontDialog() == "TeamUnregisteredPopup" &&
         std::ranges::any_of(Teams().RecommendTeams, [this](const TeamDetailInfo& team) {
           return TapOnceToday("Team" + team.team_info.team_id);
         });
}

// First from whoever has not helped yet.
bool Sitting::AcceptLife() {
  if (FrontDialog() != "MessagePopup" || !HasRoomForLife()) return false;
  const Ref<LifeManager> lives = LifeManager::Instance();
  std::vector<MessageInfo_Json> gifts = GiftsWaiting();
  // Gifts from givers who have not yet paid move to the front. The order within either group is
  // not kept.
  std::ranges::partition(gifts, [&](const auto& gift) { return !diary.HasPaid(GiverOf(gift)); });
  for (const MessageInfo_Json& gift : gifts) {
    const std::string accept = fmt::format("Message{}/Accept", gift.mid);
    // A gift that cannot be scrolled to is passed over; the first that can be ends the call.
    if (!ScrollTo(accept, "MessagePopup/List")) continue;
    // Read before the tap, since only a rise in lives shows that the gift was good. The sheet that
    // may follow is answered before the two are compared.
    const int before = lives->life;
    Tap(accept);
    game.Run(1);
    if (Tap("RequestSheet/Button_Send")) game.Run(1);
    if (lives->life > before) diary.NotePaid(GiverOf(gift));
    return true;
  }
  return false;
}
