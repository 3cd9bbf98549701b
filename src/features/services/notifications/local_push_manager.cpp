/*
 * Turns the state of the game into timed reminders when the player leaves, and withdraws them on
 * return. Losing focus and quitting both clear the schedule and then call SetLocalNoti, which
 * picks the reminders that apply. Each Remind method works out a delay in seconds from now and
 * passes it to ShowLocalNotification. The server's switches, the lives and the network manager's
 * data are read afresh each time, so a schedule reflects the moment of leaving.
 */
#include "features/services/notifications/local_push_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "platform/notifications.h"

namespace {

using GameConstant::ONE_DAY;
using GameConstant::ONE_HOUR;

constexpr int kSaleGoesStale = 6 * ONE_HOUR;
constexpr int kAfterFirstLaunch = 4 * ONE_HOUR;
constexpr int kBeforeSeasonEnds = 2 * ONE_HOUR;
constexpr int kQuestRewardDelay = 180;
constexpr int kFreeDrawDelay = 60;
constexpr int kQuestsOfTheExtraGoal = 3;

bool IsInLobbyOrLevel() { return NetworkManager::IsLobbyScene() || NetworkManager::IsPlayScene(); }

// The first call fixes it.
std::int64_t FirstReminderMoment() {
  // Stored as a date text made from milliseconds, but returned in seconds, hence the factors of
  // 1000.
  const std::string stored = LocalDataManager::GetDT4HourAfterInstall();
  if (const auto moment = GameUtils::UnixMillisecondsOfBinaryDate(stored)) return *moment / 1000;
  // The launch time is treated as local time, so the offset comes off to match UnixSeconds. With
  // an offset of two hours, the moment lies only two hours past the raw launch value, which is
  // still four hours after the launch.
  const std::int64_t moment =
      Globals().AppLaunchTime.ToUnixSeconds() - UtcOffsetSeconds() + kAfterFirstLaunch;
  LocalDataManager::SetDT4HourAfterInstall(
      GameUtils::ToBinaryDateText(moment * 1000, GameUtils::DateKind::Local));
  return moment;
}

}  // namespace

void LocalPushManager::OnCreate() {
  KeepAcrossScenes(*node);
  Initialize();
}

void LocalPushManager::Initialize() {
  // The exchange sets the flag and tests its old value in one step, so a later call, such as the
  // one from IosPushManager, adds no second click listener.
  if (std::exchange(isInitialized, true)) return;
  Service<NotificationService>().OnClicked.Add(
      this, [](const Notification& notification) { OnNotificationClicked(notification); });
}

void LocalPushManager::OnFocus(bool hasFocus) {
  // Runs in both directions: on return it withdraws what was scheduled, and on leaving it makes
  // room for a fresh set.
  AllCancelNoti();
  if (!hasFocus) {
    pausedTime = RealTime();
    SetLocalNoti();
  } else if (RealTime() - pausedTime > kSaleGoesStale && IsInLobbyOrLevel()) {
    Globals().isShowCoinSaleInfo = false;
    NetworkManager::Instance()->CheckSaleData();
  }
}

void LocalPushManager::OnQuit() {
  AllCancelNoti();
  SetLocalNoti();
}

void LocalPushManager::AllCancelNoti() const { Service<NotificationService>().CancelAll(); }

void LocalPushManager::SetLocalNoti() const {
  if (Globals().localpush_life == 1 && IsInLobbyOrLevel()) RemindOfLives();
  if (Globals().localpush_exit == 1) RemindOfAbsence();
  RemindAfterFirstLaunch();
  // The league and gacha reminders read fields of the instance, so nothing below may run without
  // one.
  if (!NetworkManager::Existing()) return;
  // RemindOfLeague dereferences the player without a check of its own and relies on this one.
  if (Globals().localpush_league == 1 && NetworkManager::userInfo()) {
    RemindOfQuestReward();
    RemindOfLeague();
  }
  if (Globals().isSuccessGachaNetwork) RemindOfGacha();
}

void LocalPushManager::RemindOfLives() const {
  const Ref<LifeManager> lives = LifeManager::Existing();
  if (!lives) return;
  lives->RefreshLifeTime();
  // While lives are unlimited none is refilling, and nobody waits for one.
  if (lives->IsLifeFull() || lives->isFreeLife == 1) return;
  const int restTime = lives->GetLifeRemainTimeSec();
  // The next life takes only restTime; each one after it takes a full refill. With a maximum of 5
  // and 2 lives, further is 2, so 300 seconds left and 1800 per life give 300 + 3600 = 3900.
  const int further = LifeManager::maxLifeCount - 1 - lives->life;
  ShowLocalNotification(FullLife, restTime + further * LifeManager::feedHeartTimeSec);
  if (lives->life == 0) ShowLocalNotification(OneLife, restTime);
}

void LocalPushManager::RemindOfAbsence() const {
  const UserInfo_Jons* player = NetworkManager::userInfo();
  const bool isVIP = player && player->IsVIP();
  ShowLocalNotification(AppExitAfter24H, ONE_DAY);
  // A VIP gets a separate message here, and it is the one reminder that repeats. Without player
  // data the ordinary one is used.
  ShowLocalNotification(isVIP ? VIP_AppExitAfter48H : AppExitAfter48H, 2 * ONE_DAY, isVIP);
  ShowLocalNotification(AppExitAfter96H, 3 * ONE_DAY);
}

void LocalPushManager::RemindAfterFirstLaunch() const {
  if (!Globals().localpush4HourFlag || LocalDataManager::GetFirst4Hours() != 0) return;
  const std::int64_t left = FirstReminderMoment() - UnixSeconds();
  // Once the moment has passed, the stored mark makes later calls return at the first check.
  if (left < 0) return LocalDataManager::SetFirst4Hours();
  if (Globals().localpush_exit == 1) {
    ShowLocalNotification(FirstLaunchAfter4H, static_cast<int>(left));
  }
}

void LocalPushManager::RemindOfQuestReward() const {
  const auto isFinished = [](const QuestInfo_Json& quest) {
    // Without the first test, a quest with a goal of 0 would count as finished at 0 progress.
    return quest.q_goal_num > 0 && quest.process_value >= quest.q_goal_num;
  };
  if (std::ranges::any_of(NetworkManager::questInfoList(), isFinished) ||
      NetworkManager::questExtraInfo().extraGoalProcess >= kQuestsOfTheExtraGoal) {
    ShowLocalNotification(MissGetQuestReward, kQuestRewardDelay);
  }
}

void LocalPushManager::RemindOfLeague() const {
  const int end = NetworkManager::Instance()->leagueEndTime;
  if (NetworkManager::userInfo()->league_type < 1 || end < 1) return;
  const int left = end - GameUtils::ConvertToTimestamp(UtcNow());
  ShowLocalNotification(EndLeague, left);
  // With three hours left there are two reminders, after one hour and after three; with one hour
  // left only the one for the end.
  if (left > kBeforeSeasonEnds) {
    ShowLocalNotification(EndLeagueBefore2Hours, left - kBeforeSeasonEnds);
  }
}

void LocalPushManager::RemindOfGacha() const {
  const int left = NetworkManager::Instance()->freeGachaRemaintime;
  // A positive time means the free draw is still recharging. Otherwise it is ready now, and the
  // reminder follows shortly after leaving.
  left > 0 ? ShowLocalNotification(FreeGachaRechargeComplete, left)
           : ShowLocalNotification(FreeGachaForget, kFreeDrawDelay);
}
