/*
 * Puts the event dialogs on screen with sample state behind them. The daily mission is reached by
 * way of the lobby: its openers form a chain in which each calls the one before and carries on
 * from where that stopped. The other openers mostly write event data straight into the globals and
 * managers and show their dialog last, so that it opens on that data. kRoom gives each picture its
 * name, its opener and, where the default of one second does not suit, its settling time.
 */
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/events/challenge/aws_challenge_info_popup.h"
#include "features/events/challenge/aws_challenge_progress_popup.h"
#include "features/events/challenge/aws_challenge_reward_popup.h"
#include "features/events/mission/daily_mission_info_popup.h"
#include "features/events/mission/daily_mission_popup.h"
#include "features/events/mothers_day/mothers_day_views.h"
#include "features/events/mothers_day/mothers_day_welcome_popup.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/events/one_clear/one_clear_popup.h"
#include "features/events/welcome_back/welcome_back_over7_days_inform_popup.h"
#include "features/events/welcome_back/welcome_back_over7_days_reward_popup.h"
#include "features/events/welcome_back/welcome_back_popup.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "support/quiet_lobby.h"
#include "support/sign_in.h"

namespace {

// Up to the moment at which the first box falls.
void StartMission(Game& game) {
  OpenQuietLobby(game, 32, 90);
  RunState<STMSettings>().StartLevel = 1;
  STMManger& mission = *STMManger::Instance();
  mission.Init();
  // The failure is counted between two Init calls, so the second one starts after the count has
  // gone up.
  mission.IncreaseFailCount();
  mission.Init();
  // Replies still under way could change the lobby after the tap, so they are waited out first.
  UntilServerIsIdle(game);
  game.Tap("Level32").UntilShown("FX_DailyMissionLobbyBox");
}

void OpenMission(Game& game) {
  StartMission(game);
  game.UntilShown("DailyMissionPopup/Main").Run(0.8);
}

void CloseMission(Game& game) {
  OpenMission(game);
  // Empties the list of waiting popups before the dialog closes, so that none of them opens in its
  // place.
  POPUP_DEFINE::Clear();
  game.PressBack().Run(0.5);
}

void EarnGift(Game& game) {
  CloseMission(game);
  // StartMission opened the lobby at level 32, so this puts the player two levels further. Init
  // has to run again after the change, and only then is the gift waited for.
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 34; });
  STMManger::Instance()->Init();
  game.UntilShown("GiftReveal");
}

// The first value and the toggle belong together: 2 and on for the step-up picture, 0 and off for
// the plain one.
template <bool isStepUp>
void OpenOneClear(Game& game) {
  SignIn(game);
  Globals().oneClearInfo->UpdateValues({isStepUp ? 2 : 0, 200'000});
  Globals().oneClearInfo->stepUp.Toggle(isStepUp);
  Show<OneClearPopup>(game);
}

// There is no sign-in or lobby here, so the level, the rewards and the day are set by hand. The
// exhibits use days 1 to 3, and the rows begin with the same numbers.
template <class Dialog, int day>
void OpenCalendar(Game& game) {
  NetworkManager::userInfo()->game_level = 30;
  NetworkManager::Instance()->welcomebackOver7DaysRewardInfo = {
      .rewardInfo = {{1, 2, 1, 3, 1, 8, 1, 6, 1, 7, 1},
                     {2, 2, 1, 4, 1, 5, 1, 8, 2, 10, 3600},
                     {3, 2, 2, 3, 2, 4, 2, 5, 2, 8, 2, 6, 2, 7, 2}},
      .days_num = day,
      .remain_time = 80'000};
  Globals().showWelcomebackCompleteFX = true;
  Show<Dialog>(game);
}

// The three challenge dialogs share one state, so the reward dialog's Info is filled even when
// another dialog is shown.
template <class Dialog>
void OpenChallenge(Game& game) {
  NetworkManager::userInfo()->game_level = 64;
  Globals().awsChallengeInfo->UpdateValue(
      {.is_new_member = 1, .remain_time = 200'000, .is_reward_level30 = 1});
  Globals().awsChallengeReamin->UpdateValue({.level100_remain = 4});
  AwsChallengeRewardPopup::Instance()->Info = {AWSChallenge::MOMENT_TYPE::treasure5, ""};
  Show<Dialog>(game);
}

// The views go straight into the scene, without a popup around them. As() fills each Ref while the
// widgets are put together, so the tier, the time and the reward count can only be set afterwards.
void ShowMothersDayViews(Game& /*game*/) {
  Ref<UIMothersDayPopup> view;
  const Widget buttons = Row().Gap(40);
  for (int tier = 1; tier <= 3; ++tier) {
    Ref<UIMothersEventBtn> button;
    buttons.With(UIMothersEventBtn::Make({}).As(button));
    button->SetTier(tier);
    button->SetRemainTime(125);
  }
  Column(Card(UIMothersDayPopup::Make({}, {}).As(view)), buttons)
      .Width(660)
      .AddTo(CurrentScene().interface);
  view->SetRewardCount(50);
}

const GalleryRoom kRoom{
    {"MissionBoxLanding", StartMission, 0.5},
    {"MissionOnMap", CloseMission},
    {"DailyMissionPopup", OpenMission},
    {"DailyMissionPopup-last",
     [](Game& game) {
       // The pause lets the first page turn finish before Right is tapped again.
       OpenMission(game);
       game.Tap("DailyMissionPopup/Right").Run(0.7).Tap("DailyMissionPopup/Right");
     }},
    {"DailyMissionPopup-gift", EarnGift, 2.6},
    {"DailyMissionInfoPopup", Show<DailyMissionInfoPopup>},
    {"OneClearPopup", OpenOneClear<false>},
    {"OneClearPopup-step-up", OpenOneClear<true>, 0.8},
    {"WelcomeBackPopup",
     [](Game& game) {
       GameDataManager::GameData()->welcomeback = {1, "", 100, 10, 7200, 17, 3600};
       Show<WelcomeBackPopup>(game);
     }},
    {"WelcomeBackBox", OpenCalendar<WelcomeBackOver7DaysRewardPopup, 1>},
    {"WelcomeBackBox-open",
     [](Game& game) {
       OpenCalendar<WelcomeBackOver7DaysRewardPopup, 3>(game);
       game.Run(0.3).Tap("TapToOpen");
     },
     1.6},
    {"WelcomeBackCalendar", OpenCalendar<WelcomeBackOver7DaysInformPopup, 1>, 1.5},
    {"WelcomeBackCalendar-seven", OpenCalendar<WelcomeBackOver7DaysInformPopup, 2>, 2.5},
    {"AwsChallengeInfoPopup", OpenChallenge<AwsChallengeInfoPopup>},
    {"AwsChallengeProgressPopup", OpenChallenge<AwsChallengeProgressPopup>},
    {"AwsChallengeRewardPopup", OpenChallenge<AwsChallengeRewardPopup>},
    {"MothersDayWelcomePopup",
     [](Game& game) {
       // Fills the same record as WelcomeBackPopup does, but gives two values fewer; those keep
       // their defaults.
       GameDataManager::GameData()->welcomeback = {1, "", 100, 9, 50};
       Show<MothersDayWelcomePopup>(game);
     }},
    {"MothersDayViews", ShowMothersDayViews},
};

}  // namespace
