// Each check decides from the player's state and a few stored flags whether one dialog is due.
#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/events/welcome_back/welcome_back_gift.h"
#include "features/quests/quest.h"
#include "features/quests/quest_goals.h"
#include "features/quests/quest_popup.h"
#include "features/services/review/store_page.h"
#include "features/store/offers/starter_pack_popup.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "lobby/spotlight.h"
#include "net/network_manager.h"
#include "ui/popup_define.h"

namespace {

using Id = POPUP_DEFINE;

// The stored level is compared with a plain less-than, so level 15 returns early and level 16 is
// the first to be reminded.
constexpr int kFirstLevelOfQuestReminders = 16;
constexpr int kFirstLevelOfLoginOffer = 8;
// The stored review states that the checks below tell apart. A player moves from the first to the
// second here, and nothing in these checks moves one back.
constexpr int kReviewNotDue = 0, kReviewNotWritten = 1;
// A player who has seen them and still draws nothing has no use for another.
constexpr int kMostGachaLessons = 2;

UserInfo_Jons& Player() { return *NetworkManager::userInfo(); }
bool IsOnline() { return !NetworkManager::IsOffLine(); }

// This goal is counted over the whole board and not for one quest, so it can be reached while no
// single quest is complete.
bool IsExtraGoalReached() {
  return NetworkManager::questExtraInfo().extraGoalProcess >= kClaimsForGift;
}

}  // namespace

// The exchange raises the flag on the first call, so later calls on the same Lobby return at once.
// The flag is a member and not in Globals(), so it lasts as long as this object.
void Lobby::CheckQuestPopup() {
  if (std::exchange(isAlreadyShowQuestPopup, true)) return;
  CheckOneDayQuestPopup();
  CheckCompleteQuestForLobby();
}

void Lobby::CheckOneDayQuestPopup() {
  if (Player().game_level < kFirstLevelOfQuestReminders) return;
  for (const QuestInfo_Json& quest : NetworkManager::questInfoList()) {
    if (quest.process_value != 0 || LocalDataManager::GetQuestShow(quest.qid) != 0) continue;
    // Stored before the routing, so the quest counts as shown even when RouteQuestPopup finds the
    // board open and queues nothing.
    LocalDataManager::SetQuestShow(quest.qid);
    RouteQuestPopup();
  }
}

// The goal count must be positive, so an entry without one is not taken for a finished quest. The
// extra goal is tested inside the predicate, so an empty quest list queues nothing even when that
// goal is reached.
void Lobby::CheckCompleteQuestForLobby() {
  const auto isDue = [](const QuestInfo_Json& quest) {
    return (IsComplete(quest) && quest.q_goal_num > 0) || IsExtraGoalReached();
  };
  if (std::ranges::any_of(NetworkManager::questInfoList(), isDue)) RouteQuestPopup();
}

// When the network returns, the player may have closed the board already.
void Lobby::RouteQuestPopup() {
  if (!QuestPopup::Existing()) RoutePopup(Id::POPUP_QUEST);
}

bool Lobby::IsQuestActive() const {
  return Globals().isShowBunnyQuest || ReachedLevel() >= kQuestUnlockLevel;
}

// Marks the quest button when something on the board is news: a quest without progress that is not
// yet in showedQuestList, or one whose progress has reached its goal. With a goal of 10, an unseen
// quest at 0 marks the button, one at 4 does not, and one at 10 does, seen or not.
void Lobby::Set3QuestsComplete() {
  const auto isNews = [](const QuestInfo_Json& quest) {
    const bool isSeen = std::ranges::count(Globals().showedQuestList, quest.qid) > 0;
    return (quest.process_value == 0 && !isSeen) || quest.process_value >= quest.q_goal_num;
  };
  QuestButton->SetMarked(
      IsQuestActive() &&
      (IsExtraGoalReached() || std::ranges::any_of(NetworkManager::questInfoList(), isNews)));
}

// Due at exactly kQuestUnlockLevel. The flag is raised only when the bunny quest is in the list,
// so if the quests have not arrived, a later call at the same level can still succeed.
void Lobby::ShowBunnyQuestPopup() {
  if (Globals().isShowBunnyQuest || ReachedLevel() != kQuestUnlockLevel) return;
  const auto& quests = NetworkManager::questInfoList();
  if (quests.empty()) {
    FacebookManager::SendAppEventBUNNYTUTO("NOT RECEIVE");
  } else if (std::ranges::count(quests, QuestGoal::kCatchTheBunny, &QuestInfo_Json::q_goal) > 0) {
    Globals().isShowBunnyQuest = true;
    Id::Add(Id::POPUP_QUEST);
  }
}

// For a player who passed the level of the first request without being asked.
void Lobby::CatchUpReviewState() {
  // With a review_first_level of 20, level 21 is left alone and level 22 is caught up. Level 20
  // itself belongs to the first request in CheckReviewPopup.
  if (LocalDataManager::GetWriteReviewState() == kReviewNotDue &&
      Globals().review_first_level + 1 < Player().game_level) {
    LocalDataManager::SetWriteReviewState(kReviewNotWritten);
  }
}

// Asks only after a level was won. The first request needs the exact level and a state of
// kReviewNotDue; a repeat needs enough plays and no request already noted in review_IsReqeust.
void Lobby::CheckReviewPopup() {
  GameGlobalData& globals = Globals();
  if (globals.NowPlayLevel == 0 || !globals.NowPlayLevelSuccess || !HasStorePage()) return;
  const int state = LocalDataManager::GetWriteReviewState();
  const bool isFirstTime =
      state == kReviewNotDue && Player().game_level == globals.review_first_level;
  const bool isTimeAgain = state == kReviewNotWritten && !globals.review_IsReqeust &&
                           globals.review_currentPlayCount >= globals.review_playcount;
  if (!isFirstTime && !isTimeAgain) return;
  // Leaving kReviewNotDue closes the first-time path for good, so later requests have to come
  // through the play count.
  LocalDataManager::SetWriteReviewState(kReviewNotWritten);
  globals.review_IsReqeust = true;
  Id::Add(Id::POPUP_REVIEW);
}

void Lobby::CheckSharePopup() {
  // The level must be past the threshold: with a threshold of 10, level 10 returns and level 11
  // goes on. The stored flag then keeps the introduction to one showing.
  if (!LocalDataManager::IsAbleToClaimShareReward() ||
      LocalDataManager::IsEverShowShareIntroPopup() ||
      Player().game_level <= Globals().share_function_popup_level) {
    return;
  }
  LocalDataManager::SetEverShowShareIntroPopup();
  Id::Add(Id::POPUP_SHAREINTRO);
}

void Lobby::CheckTbox() {
  // While the one-clear event is on, it takes the place of the treasure hunt, and the hunt's daily
  // flag stays unspent.
  if (Globals().oneClearInfo->IsEventOn()) return CheckOneClearOneDay();
  if (ReachedLevel() < Globals().treasure_start_level || !IsTreasureHuntOn() ||
      TreasureMapObject->IsActiveSelf() || !IsOnline() ||
      LocalDataManager::GetOneDayTreasureOpenData() != 0) {
    return;
  }
  LocalDataManager::SetOneDayTreasureOpenData();
  RoutePopup(Id::POPUP_TREASUREOPEN);
}

void Lobby::CheckOneClearOneDay() {
  if (!Globals().oneClearInfo->IsAvailable() || !IsOnline() ||
      LocalDataManager::GetOneDayOneClearShowFlag() != 0) {
    return;
  }
  // The day's flag is spent before the level test, so a player at the last level uses it up
  // without seeing a dialog.
  LocalDataManager::SetOneDayOneClearShowFlag();
  if (!GameUtils::IsUserReachedMaxLevel()) RoutePopup(Id::POPUP_ONE_CLEAR);
}

void Lobby::CheckCoinSaleForLobby() {
  const bool isOn = NetworkManager::coinSaleInfo().remain_time > 0;
  // Set ahead of the early returns, so the clock follows the sale on every call, even when no
  // dialog is due.
  SaleTimeObj->SetActive(isOn);
  if (!isOn || ReachedLevel() < Globals().sale_popup_enable_level) return;
  // Tested after the level, so a player below the threshold does not use up the one showing.
  if (std::exchange(Globals().isShowCoinSaleInfo, true)) return;
  if (Id::POPUP_STATE() != Id::POPUP_COINSALEINFO) Id::Add(Id::POPUP_COINSALEINFO);
}

void Lobby::CheckGachaTutorial() {
  const NetworkManager& network = *NetworkManager::Instance();
  const bool isTutorial =
      network.is_tutorial == 1 && LocalDataManager::GetGachaLessonCount() < kMostGachaLessons;
  const bool isFreeDraw = Globals().gacha_popup_exposure == 1 && network.freeGachaRemaintime < 1;
  if (!isTutorial && !isFreeDraw) return;
  // Notes whether the start-up dialogs were still to come at this moment. If both reasons hold,
  // the lesson wins over the free draw.
  Globals().isFirstSessionShowGachaPopup = !Globals().isCheckedGameStartUpPopup;
  RoutePopup(isTutorial ? Id::POPUP_GACHA_TUTORIAL : Id::POPUP_GACHA);
}

void Lobby::CheckWelcomebackEvent() {
  // Signing in from the lobby may yet bring one.
  if (WelcomeBackGift::Record().sid <= 0) return;
  if (std::exchange(Globals().checkWelcomeback, true)) return;
  if (WelcomeBackGift::IsOnOffer()) {
    Globals().isCheckedGameStartUpPopup = false;
    Id::Add(Id::POPUP_WELCOMEBACK);
  } else {
    // With no gift on offer there is no dialog to wait for, so the welcome-back step is marked as
    // finished here.
    Globals().isCompleteWelcomeBackNetwork = true;
  }
}

// The request flag is raised by the success handler, not here, so after a failure a later call
// asks the server again.
void Lobby::CheckWelcomeBackOver7Days() {
  if (Globals().isRequestWelcomebackOver7days) return;
  NetworkManager::Instance()->GetWelcomebackOver7daysInfo(
      {this, &Lobby::OnGetWelcomebackOver7DaysInfo},
      {this, &Lobby::FailGetWelcombackOver7DaysInfo});
}

void Lobby::OnGetWelcomebackOver7DaysInfo() {
  const NetworkManager& network = *NetworkManager::Instance();
  if (network.IsWelcomebackOver7DaysUser()) {
    RoutePopup(network.CanReceiveOver7DaysReward() ? Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD
                                                   : Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM);
  }
  GameGlobalData& globals = Globals();
  globals.isRequestWelcomebackOver7days = globals.isResonseWelcomebackOver7days = true;
  // Raised after the dialog is routed, so code that sees this flag finds the routing already done.
  globals.isCompleteWelcomeBackNetwork = true;
}

void Lobby::FailGetWelcombackOver7DaysInfo() { Globals().isCompleteWelcomeBackNetwork = true; }

// On every second run of a day.
void Lobby::ShowSendHeartPopup() {
  const GameGlobalData& globals = Globals();
  if (globals.popupSession % 2 == 0 && globals.NowPlayLevel == 0 && !globals.isTreasureMap &&
      !globals.isTreauseLevel && Player().game_level >= globals.send_life_level &&
      FacebookManager::Instance()->isFBLogin) {
    RoutePopup(Id::POPUP_SENDLIFE);
  }
}

// Needs a player who is not signed in, while ShowSendHeartPopup needs one who is, so one state
// cannot make both due. It is limited to session 2, once a day, and skips a player who chose to
// log out.
void Lobby::ShowFBInducementPopup() {
  GameGlobalData& globals = Globals();
  if (globals.isTreauseLevel || FacebookManager::Instance()->isFBLogin ||
      globals.popupSession != 2 || LocalDataManager::GetOneDayFBData() != 0 ||
      Player().game_level < kFirstLevelOfLoginOffer || globals.isClickLogout) {
    return;
  }
  LocalDataManager::SetOneDayFBData();
  globals.FBLoginAppEventString = "After_First";
  RoutePopup(Id::POPUP_FACEBOOKLOGIN);
}

void Lobby::ShowFacebookLoginSuccessPopup() {
  if (!std::exchange(NetworkManager::Instance()->isShowSuccessLogin, false)) return;
  GameGlobalData& globals = Globals();
  if (std::exchange(globals.isNeedShowGameLevel, false) && !GameUtils::IsUserReachedMaxLevel()) {
    // Must be set before the dialog opens, because Admit in lobby_dialogs.cpp turns
    // POPUP_LEVELINFO away while NowPlayLevel is 0.
    globals.NowPlayLevel = Player().game_level;
    Id::Add(Id::POPUP_LEVELINFO);
  }
  // Takes the dialog that the login interrupted and clears it in one step, so it is queued again
  // just once.
  const int interrupted = std::exchange(globals.showPopup_after_FBLogin, Id::POPUP_NONE);
  if (interrupted != Id::POPUP_NONE) Id::Add(interrupted);
  Id::Add(Id::POPUP_FACEBOOKSUCCESS);
}

// Queues nothing itself. The payload, with coins and lives as they are now, is in place before the
// manager is asked about the pack.
void Lobby::ShowStarterPackPopup() {
  if (Globals().NowPlayLevel != 0 || Globals().isTreauseLevel) return;
  StarterPackPopup::Instance()->setAppEventPayload({{"FROM_WHERE", "Lobby Startup"},
                                                    {"PLAYER_LEVEL", Player().game_level},
                                                    {"CURRENT_COINS", Player().coin},
                                                    {"CURRENT_LIVES", Player().life}});
  NetworkManager::Instance()->CheckOneDayStarterPack();
}
