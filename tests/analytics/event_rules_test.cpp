// The events that count, remember or decide something.

#include <gmock/gmock.h>

#include "analytics/app_event_info.h"
#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "analytics/standard_params.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/store/lives/life_manager.h"
#include "reporting_game.h"
#include "standins/social/local_social_network.h"

namespace {

using FB = FacebookManager;
using Funnel = InitialLaunchFunnelManager;

// Each test starts logged in with an empty event list: the base class has already started the
// analytics and LogIn clears what that caused. Whatever Events() holds afterwards comes from the
// test's own calls.
class EventRules : public testing::Test, public ReportingGame {
 protected:
  // Describes the first parameter only, so the list given must not be empty.
  static std::string Of(const EventParams& one) { return Describe(one.begin()->value); }

  // A reference into the store's own user info, so a change made here is what the next report
  // reads.
  UserInfo_Jons& player = LogIn();
};

TEST_F(EventRules, NothingIsReportedBeforeTheSocialNetworkIsReady) {
  dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>()).isInitialized = false;
  FB::SendAppEventSkipButton();
  EXPECT_TRUE(Events().empty());
}

// LogIn puts the player on level 20, so only starts and failures at 20 may move the two counts.
// Levels below and above it answer -1 for both.
TEST_F(EventRules, OnlyAttemptsAtTheNewestLevelAreCounted) {
  const auto start = [](int level) {
    Globals().NowPlayLevel = level;
    FB::SendAppEventLevelStart({});
    return Last("PREVIOUSLY_PLAYED_COUNT") + "/" + Last("PREVIOUSLY_FAIL_COUNT");
  };
  EXPECT_EQ(start(20), "0/0");
  FB::SendAppEventLevelFail({}, 0, 0, 1);
  // The counts cover what came before this start: one earlier start and one failure at level 20.
  EXPECT_EQ(start(20), "1/1");
  EXPECT_EQ(start(7), "-1/-1");
  // A failure at level 7, which must not turn up in the count for level 20 further down.
  FB::SendAppEventLevelFail({}, 0, 0, 1);
  EXPECT_EQ(start(21), "-1/-1");
  // The treasure level has its own counts, although NowPlayLevel is still set to 20.
  Globals().isTreauseLevel = true;
  Globals().NowPlayTreasureLevel = 3;
  EXPECT_EQ(start(20), "0/0");
  Globals().isTreauseLevel = false;
  // Two ordinary starts at 20 and one failure came before. The treasure start and the failure at
  // level 7 were not added.
  EXPECT_EQ(start(20), "2/1");
  // Once 21 is the newest level its counts begin at 0, as the start made there too early was not
  // counted.
  player.game_level = 21;
  EXPECT_EQ(start(21), "0/0");
}

TEST_F(EventRules, LeavingOrClearingEndsARunOfFailures) {
  Globals().NowPlayLevel = 20;
  // The count tells how many failures came before this one in the same run, so the first failure
  // reports 0.
  const auto fail = [](int reason) {
    FB::SendAppEventLevelFail({}, 0, 0, reason);
    return Last("CONTINUES_FAILED");
  };
  // Braces evaluate their elements from left to right, so the calls form one history. Reason 0
  // carries no count and leaves the run alone, which is why the next failure reports 2. Reason 3
  // reports 0 and ends the run, so the failure after it starts again at 0.
  EXPECT_THAT((std::vector{fail(1), fail(2), fail(0), fail(1), fail(3), fail(1)}),
              testing::ElementsAre("0", "1", "absent", "2", "0", "0"));
  FB::SendAppEventLevelClear({}, 0, 0, 1);
  EXPECT_EQ(fail(1), "0");
}

TEST_F(EventRules, TheMainGoalIsTheFirstOfTheLargest) {
  // Two goals share the largest amount, 7. The earlier one has to win, so the order of this list
  // matters.
  const std::vector<CollectObject> goals = {
      {{BlockType::TNT}, 3},
      {{BlockType::Normal, ColorType::None, ObstacleType::JackInTheBox}, 7},
      {{BlockType::UFO}, 7}};
  Globals().GAME_MODE = GameGlobalData::GAME_TILE;
  FB::SendAppEventLevelStart(goals);
  EXPECT_EQ(Last("LEVEL_GAME_GOAL"), "'JackIntheBox'");
  // Without goals the field is still sent, with a placeholder text.
  FB::SendAppEventLevelStart({});
  EXPECT_EQ(Last("LEVEL_GAME_GOAL"), "'N/A'");

  // In this mode the start event leaves the mode out, while the clear event names it.
  Globals().GAME_MODE = GameGlobalData::GAME_SPLASH;
  FB::SendAppEventLevelStart(goals);
  EXPECT_EQ(Last("LEVEL_GAME_MODE"), "absent");
  FB::SendAppEventLevelClear(goals, 0, 0, 1);
  EXPECT_EQ(Last("LEVEL_GAME_MODE"), "'Splash Mode'");
}

TEST_F(EventRules, UnlimitedLivesAreWrittenAsEachReportExpectsThem) {
  // This overrides the 4 lives that LogIn gave. The three reports then differ in value or in type:
  // the number 100, the text '100' and the number 9999. The quotes written by Describe tell the
  // first two apart.
  LifeManager::Instance()->isFreeLife = 1;
  FB::SendAppEventLevelStart({});
  EXPECT_EQ(Last("PLAYER_LIFE_REMAINS"), "100");
  FB::SendAppEventLevelClear({}, 0, 0, 1);
  EXPECT_EQ(Last("PLAYER_LIFE_REMAINS"), "'100'");
  FB::SendAppEventTreasureLevelStart(1, false, false, false, false);
  EXPECT_EQ(Last("PLAYER_LIFE_REMAINS"), "9999");
}

TEST_F(EventRules, TheLobbyHasNoLevelUnlessOneIsAboutToStart) {
  // Outside a level the stage is -1 even though NowPlayLevel is set. InLevel makes the same
  // parameter answer for level 16, which lies in stage 2.
  Globals().CURRENT_SCENE = GameGlobalData::LOBBY_SCENE;
  Globals().NowPlayLevel = 16;
  EXPECT_EQ(Of({ParamType::STAGE_NUMBER}), "-1");
  EXPECT_EQ(Of(InLevel({ParamType::STAGE_NUMBER})), "2");
  Globals().isTreauseLevel = true;
  EXPECT_EQ(Of(InLevel({ParamType::LEVEL_NUMBER})), "'Treasurehunt 3'");
  EXPECT_EQ(Of(InLevel({ParamType::WHERE})), "'Ingame - TreasureHunt'");
}

TEST_F(EventRules, SessionTimeGoesToTheNearestTen) {
  // The two checks lie on either side of the halfway mark: 14.9 seconds go down to 10, and 15.1 go
  // up to 20.
  clock.Advance(14.9);
  EXPECT_EQ(Of({ParamType::SESSION_TIME_IN_SECONDS}), "10");
  clock.Advance(0.2);
  EXPECT_EQ(Of({ParamType::SESSION_TIME_IN_SECONDS}), "20");
}

TEST_F(EventRules, MovePacksGainAPlusAfterAnotherItem) {
  Globals().move5ItemCount = 1;
  FB::SendAppEventTreasureLevelClear(1, 0);
  EXPECT_EQ(Last("INGAME_ITEM_USED_TYPE"), "'5Moves 1'");
  // The first report did not reset the counters, so the move pack is still there. Now that another
  // item precedes it, it gets the separator and the plus.
  Globals().quest_punchgun_use = 2;
  FB::SendAppEventTreasureLevelClear(1, 0);
  EXPECT_EQ(Last("INGAME_ITEM_USED_TYPE"), "'Punch_Gun 2 / +5Moves 1'");
}

TEST_F(EventRules, APriceThatIsNoNumberCountsAsNothing) {
  // Each row holds the price text, the value to sum and the dollars spent before. LogIn's player
  // has spent ten dollars in total, from which the price is taken off: 10 - 2.5 = 7.5. A price of
  // 99 would give -89 and is held at 0. The text "nan" counts as nothing, although float parsers
  // commonly accept it.
  const std::tuple<const char*, float, const char*> cases[] = {{"", 0, "10f"},
                                                               {"$4.99", 0, "10f"},
                                                               {"nan", 0, "10f"},
                                                               {"2.5", 2.5f, "7.5f"},
                                                               {"99", 99, "0f"}};
  for (const auto& [price, sum, spentBefore] : cases) {
    // Filled anew for each case, since the report reads the purchase from here and sends nothing
    // without one.
    Globals().coinPurchaseInfo.emplace(60, price, 1, "User click", false);
    FB::SendAppEventPlayerCoinPurchase(false);
    EXPECT_EQ(Events().back().valueToSum, sum) << price;
    EXPECT_EQ(Last("PLAYER_TOTAL_SPENT_IN_DOLLAR"), spentBefore) << price;
  }
}

TEST_F(EventRules, EventsWithNothingToTellAreNotSent) {
  // Each call here lacks something its event needs, such as a pending purchase, a price or a
  // costume.
  FB::SendAppEventPlayerCoinPurchase(false);
  FB::SendAppEventPlayerFirstPurchase(60, "", 0, false, false);
  FB::SendAppEventPurchaseFunnel(1, true);
  FB::SendAppEventItemUSED("an item without a price", 4);
  FB::SendAppeventBoosterUseHistory(20);
  FB::SendAppEventCostumeFirstMax(31, nullptr);
  // A player who has already been given these lives no longer triggers the zero life event.
  player.life_once_received = 1;
  FB::SendAppEventFirstZeroLife();
  // Switched off last, so that being offline cannot be what silences the calls above.
  device->isOnline = false;
  FB::SendAppEventPlayerState();
  EXPECT_TRUE(Events().empty());
}

TEST_F(EventRules, EachStateOfAQuestIsReportedOnceButEveryClaimAndCancel) {
  // Clears the list before each call, so the answer concerns that call alone and Last can still
  // read its event afterwards.
  const auto isReported = [](int progress, bool isClaim, bool isCancel) {
    Events().clear();
    FB::SendAppEventQuestInfo("q12", 3, 1, progress, 5, 10, 1, isClaim, isCancel);
    return !Events().empty();
  };
  EXPECT_TRUE(isReported(0, false, false));
  EXPECT_FALSE(isReported(0, false, false));
  // Progress 0 has been reported already, yet a cancel at the same progress goes out. The same
  // holds below for a claim at progress 5.
  EXPECT_TRUE(isReported(0, false, true));
  EXPECT_TRUE(isReported(5, false, false));
  EXPECT_TRUE(isReported(5, true, false));
  EXPECT_EQ(Last("QUEST_CLAIM_COUNT"), "1");
}

TEST_F(EventRules, AFinishedLeagueRoundsItsMedalsHalfToEven) {
  AppEventInfo::leagueFinished().IncreaseIconClickCount();
  // Medals go to the nearest 500, and a tie goes to the even multiple. 1250 is 2.5 steps and
  // becomes 2, so 1000; 1750 is 3.5 steps and becomes 4, so 2000. Rounding ties upwards would give
  // 1500 for the first.
  for (const auto& [medals, text] : {std::pair{1250, "'1000'"}, {1750, "'2000'"}, {0, "'0'"}}) {
    AppEventInfo::leagueFinished().SaveToDevice(2, 5, medals);
    FB::SendAppeventLeagueFinished();
    EXPECT_EQ(Last("PLAYER_FINISHED_LEAGUE_MEDAL"), text);
    EXPECT_EQ(Events().back().valueToSum, 1);
  }
}

TEST_F(EventRules, TheInstallAgeCountsFromTheDayAfter) {
  // An empty text, another date format, an impossible month and day, and a time still to come all
  // yield 0 instead of an error or a negative age. An install on the same day is 0 as well.
  const std::pair<const char*, int> cases[] = {{"", 0},
                                               {"15/06/2026", 0},
                                               {"2026-13-40 12:00:00", 0},
                                               {"2026-06-20 12:00:00", 0},
                                               {"2026-06-15 00:10:00", 0},
                                               {"2026-06-14 22:00:00", 1},
                                               {"2026-06-13 12:00:00", 3}};
  for (const auto& [installed, age] : cases) {
    LocalDataManager::SetFirstInstallTime(installed);
    EXPECT_EQ(FB::GetDurationAfterAccountCreated(), age) << installed;
  }
}

TEST_F(EventRules, OnlyStaysOfUnderTenMinutesAreReported) {
  AppEventInfo::timeSpent().SetWhere(TimeSpent::WHERE::Lobby);
  // Each SetWhere closes the stay before it and opens the next, even when the place is the same.
  // Of these stays, the one under a second, the one over ten minutes and the one during which the
  // clock ran backwards are dropped. 599.5 is reported without its fraction.
  for (const double seconds : {0.5, 600.5, -20.0, 599.5}) {
    clock.Advance(seconds);
    AppEventInfo::timeSpent().SetWhere(TimeSpent::WHERE::Lobby);
  }
  ASSERT_EQ(Events().size(), 1);
  EXPECT_EQ(Last("TIME_SPENT_IN_SECOND"), "599");
}

TEST_F(EventRules, TheFunnelReportsAStepOnceAndEveryResult) {
  Funnel::Initialize();
  // Stopping game time must not stop the funnel: the 2.5 seconds below are still measured.
  SetTimeScale(0);
  // testing::Test has a Run of its own, so the bare name would be ambiguous.
  ReportingGame::Run(2.5);
  // Holds for the next event only. The step "second" further down is back to 'N/A'.
  Funnel::SetParameter("Guest");
  Funnel::SendAppEvent("first");
  EXPECT_EQ(Last("PARAMETER"), "'Guest'");
  EXPECT_NEAR(*Events().back().valueToSum, 2.5, 0.05);

  // A repeated step is dropped, whereas the repeated result below is sent both times. That makes
  // four events in all.
  Funnel::SendAppEvent("first");
  ReportingGame::Run(1.1);
  Funnel::SendAppEvent("91. Level Failed");
  Funnel::SendAppEvent("91. Level Failed");
  EXPECT_EQ(Events().back().valueToSum, 0);
  Funnel::SendAppEvent("second");
  EXPECT_EQ(Last("PARAMETER"), "'N/A'");
  // Measured from "first", 1.1 seconds earlier and written in whole seconds. The two results in
  // between do not count as steps.
  EXPECT_EQ(Last("TIME_ELAPSED_SINCE_LAST_STEP_IN_SECONDS"), "1");
  EXPECT_EQ(Events().size(), 4);
}

TEST_F(EventRules, TheCataloguesFunnelSurvivesAClockSetBack) {
  // The launch now seems to lie an hour in the future. Elapsed times have to come out as 0, not as
  // -3600.
  clock.unixStart -= 3600;
  FB::SendAppEventInitialLaunchFunnel("first");
  FB::SendAppEventInitialLaunchFunnel("first");
  // With StepValue the event carries 'first', the name of the step before it.
  FB::SendAppEventInitialLaunchFunnel("second", InitialLaunchFunnelParameter::StepValue);
  ASSERT_EQ(Events().size(), 2);
  EXPECT_EQ(Events().front().valueToSum, 0);
  EXPECT_EQ(Last("TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS"), "0");
  EXPECT_EQ(Last("PARAMETER"), "'first'");
}

TEST_F(EventRules, TheSecondRunHasNoFunnelAndNoFirstLoading) {
  PerformanceChecker::SendAppEvent("step");
  EXPECT_EQ(Events().back().name, "FIRST_LOADING_M");

  // The restart begins a second run on the same data. Analytics must be started again, which also
  // empties the list, so the one event counted below is the loading event.
  Restart();
  StartAnalytics();
  Funnel::SendAppEvent("step");
  FB::SendAppEventInitialLaunchFunnel("step");
  PerformanceChecker::SendAppEvent("step");
  ASSERT_EQ(Events().size(), 1);
  EXPECT_EQ(Events().back().name, "LOADING_M");
}

}  // namespace
