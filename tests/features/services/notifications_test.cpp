/*
 * Checks the reminders that the game schedules when the player leaves, the dialog that asks for
 * permission, the rules for repeating that question and the desktop service that shows what is
 * due. The Reminders tests set the player's state, call Leave and compare the recorded ids and
 * delays. The last two tests work without a lobby: one feeds rules to the manager, the other runs
 * a real script in place of the notification program.
 */
#include <chrono>
#include <fstream>
#include <map>
#include <thread>

#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "engine/assets.h"
#include "features/events/event_game.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/notifications/ios_push_manager.h"
#include "features/store/lives/life_manager.h"
#include "platform/desktop_notifications.h"
#include "platform/settings_store.h"

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Key;
using testing::Not;
using testing::Pair;

constexpr int kHour = 3600;

class Reminders : public EventGame {
 protected:
  Reminders() {
    Start({.level = 5});
    UntilScreenIsFree();
  }

  // The cast to a reference throws if another service is installed. Callers get the service's own
  // list, not a copy.
  static std::vector<Notification>& Pending() {
    return dynamic_cast<RecordedNotifications&>(Service<NotificationService>()).pending;
  }
  // The delay of each id, for a player who leaves now.
  std::map<int, int> Leave() {
    // Focus is regained first, so that losing it counts as a new departure even if the player had
    // already left.
    game.RegainFocus().LoseFocus();
    std::map<int, int> delays;
    for (const Notification& pending : Pending()) delays[pending.id] = pending.seconds;
    // A map would hide an id scheduled twice, so its size is compared with the list.
    EXPECT_EQ(delays.size(), Pending().size());
    return delays;
  }
  // Accepts up to 30 seconds less, because game time passes between setting a state and leaving:
  // At(14, 500) takes 470 to 500.
  static auto At(int id, int seconds) {
    return Pair(id, AllOf(testing::Ge(seconds - 30), testing::Le(seconds)));
  }
};

TEST_F(Reminders, LeavingSchedulesThemAndReturningCancelsThem) {
  LifeManager& lives = *LifeManager::Instance();
  lives.life = 0;
  // The life in progress began 300 seconds ago. The first is due in 900 more, 1200 in all, and the
  // fifth in 5700 more, 6000 in all, which gives reminders 5 and 1.
  lives.lastLifeTick = static_cast<int>(UnixSeconds()) - 300;
  Player().league_type = 1;
  Client().leagueEndTime = static_cast<int>(UnixSeconds()) + 3 * kHour;
  NetworkManager::questInfoList() = {{.q_goal_num = 2, .process_value = 2}};
  Globals().isSuccessGachaNetwork = true;
  Client().freeGachaRemaintime = 500;
  EXPECT_THAT(Leave(), ElementsAre(At(1, 5700), At(2, 24 * kHour), At(3, 48 * kHour),
                                   At(4, 72 * kHour), At(5, 900), At(7, 4 * kHour), At(8, 180),
                                   At(10, kHour), At(11, 3 * kHour), At(14, 500)));
  EXPECT_EQ(Pending().front().title, "Fennelwick");
  EXPECT_THAT(Pending().front().text, testing::StartsWith("❤❤❤❤❤ Your lives"));
  EXPECT_EQ(Pending().back().title, "Free capsule!");

  game.RegainFocus();
  EXPECT_TRUE(Pending().empty());
  // Quitting schedules the same ten as losing focus does.
  Engine::Current().Quit();
  EXPECT_EQ(Pending().size(), 10);
}

TEST_F(Reminders, FollowThePlayerAndTheServersSwitches) {
  Player().vip_grade = "2";
  Player().fname = "Ada";
  NetworkManager::questInfoList() = {{.q_goal_num = 0, .process_value = 1}};
  LifeManager::Instance()->life = 0;
  LifeManager::Instance()->GrantUnlimitedLives(600);
  // Unlimited lives leave nothing to remind of under 1 and 5, and 12 stands at 48 hours where 3
  // stood before.
  EXPECT_THAT(Leave(), ElementsAre(Key(2), Key(4), Key(7), At(12, 48 * kHour)));
  EXPECT_TRUE(Pending().at(1).repeats);
  EXPECT_THAT(Pending().at(1).text, testing::HasSubstr("Ada"));

  // With these three switches off, only the capsule's reminder remains.
  Globals().localpush_life = Globals().localpush_exit = Globals().localpush_league = 0;
  Globals().isSuccessGachaNetwork = true;
  EXPECT_THAT(Leave(), ElementsAre(Pair(13, 60)));
}

TEST_F(Reminders, TheFirstOneComesOnceAndALongAbsenceRefreshesTheSale) {
  // A stored date that can't be read is replaced by one four hours after the launch.
  LocalDataManager::SetDT4HourAfterInstall("soon");
  game.clock.utcOffset = 9 * kHour;
  Globals().AppLaunchTime = LocalNow();
  EXPECT_THAT(Leave(), Contains(At(7, 4 * kHour)));
  // The launch time is local, 9 hours ahead of UTC. Taking off 9 and adding the 4 hours of delay
  // makes -5, and the factor 1000 turns seconds into milliseconds.
  EXPECT_EQ(
      LocalDataManager::GetDT4HourAfterInstall(),
      GameUtils::ToBinaryDateText((Globals().AppLaunchTime.ToUnixSeconds() - 5 * kHour) * 1000,
                                  GameUtils::DateKind::Local));
  Globals().isShowCoinSaleInfo = true;
  // Five hours are past the four, so 7 is not scheduled again. The sale flag survives this absence
  // but not the seven hours that follow.
  game.SkipHours(5);
  EXPECT_THAT(Leave(), Not(Contains(Key(7))));
  EXPECT_EQ(LocalDataManager::GetFirst4Hours(), 1);
  EXPECT_TRUE(Globals().isShowCoinSaleInfo);
  game.SkipHours(7).RegainFocus();
  EXPECT_FALSE(Globals().isShowCoinSaleInfo);

  Service<NotificationService>().OnClicked({.id = 4});
  EXPECT_EQ(Reported("PUSH_NOTI_LOCAL_OPENED_M"), 1);
}

TEST_F(Reminders, ThePermissionDialogReportsEachAnswerOnce) {
  Id::Add(Id::POPUP_IOS_PUSH_ASK);
  // The back key is pressed while the dialog is still opening and twice more later, yet one answer
  // is reported.
  game.Step(2).PressBack().Run(0.8).PressBack().PressBack().Run(0.8);
  EXPECT_EQ(Reported("IOS_PUSH_PERMISSION"), 1);
  // Backing out doesn't count as having been asked, so the dialog may come again.
  EXPECT_FALSE(IosPushManager::Instance()->IsAsked());
  Id::Add(Id::POPUP_IOS_PUSH_ASK);
  game.Run(0.8).Tap("AskPushPopup/Button_Yes").Run(0.8);
  EXPECT_EQ(Reported("IOS_PUSH_PERMISSION"), 2);
  EXPECT_TRUE(IosPushManager::Instance()->IsAsked());
}

TEST(PushRules, SpentAndInactiveOnesAreDropped) {
  const Game game;
  constexpr const char* kAnswer = R"({"result": [{"nid": 6, "is_activated": 0, "end_con": 2},
      {"nid": 7, "is_activated": 1, "type": 1, "end_con": 2},
      {"nid": 8, "is_activated": 1, "repeat_con": 1, "end_con": 2}]})";
  IosPushManager& manager = *IosPushManager::Instance();
  manager.UpdateValue(kAnswer);
  for (IosPushSettingInfo& rule : manager.settings.result) manager.OnAsk(rule);
  EXPECT_EQ(Service<SettingsStore>().GetString("PUSH_7_1"), "0_2");
  // The same answer is read again after each rule was used once. Rule 6 is inactive and 7 is
  // spent, while 8 has a repeat_con and stays.
  manager.UpdateValue(kAnswer);
  EXPECT_THAT(manager.settings.result, ElementsAre(testing::Field(&IosPushSettingInfo::nid, 8)));
  // An answer that isn't JSON empties the list instead of keeping the old rules.
  manager.UpdateValue("<html>");
  EXPECT_TRUE(manager.settings.result.empty());
}

TEST(DesktopNotifications, HandWhatIsDueToTheProgramWithoutAShell) {
  const TemporaryFolder folder;
  const auto program = folder.Path() / "notify";
  // Writes each argument followed by a bar to a file beside the script, which shows exactly how
  // the arguments were split.
  std::ofstream(program) << "#!/bin/sh\nprintf '%s|' \"$@\" >> \"$0.out\"\n";
  std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  DrivenClock clock;
  DesktopNotifications desktop(clock, program), without(clock, folder.Path() / "absent");
  desktop.Schedule({.title = "cancelled", .seconds = 1});
  desktop.CancelAll();
  for (DesktopNotifications* service : {&desktop, &without}) {
    service->Schedule({.title = "past", .seconds = 0});
    // The title looks like an option and the text like shell code. Both must arrive as plain
    // arguments, with -- ahead of them to end the options.
    service->Schedule({.title = "-t", .text = "$(id); x", .seconds = 60});
    service->Schedule({.title = "later", .seconds = 600});
  }
  clock.Advance(60);
  // A program that doesn't exist must not make polling fail.
  without.Poll();
  const auto shown = [&] { return ReadWholeFile(folder.Path() / "notify.out").value_or(""); };
  // The script is a process of its own and needs real time, so this waits up to 1000 times 10 ms,
  // about ten seconds.
  for (int wait = 0; wait < 1000 && shown().empty(); ++wait) {
    desktop.Poll();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  // The cancelled one, the one with a delay of 0 and the one due at 600 seconds are all missing.
  EXPECT_EQ(shown(), "--|-t|$(id); x|");
}

}  // namespace
