/*
 * Follows the hat that a player earns by clearing levels at the first try, read as the step of the
 * booster info. The tests go through the lobby, or call WinLevel directly, and check that the step
 * rises with a win, falls to zero with a loss, and survives a crash, an unreported win and a
 * sparse answer from the server.
 */
#include "core/game_data_manager.h"
#include "event_game.h"
#include "features/events/one_clear/one_clear_booster_info.h"

namespace {

OneClearBoosterInfo& Booster() { return *Globals().oneClearInfo; }

// The clock starts on a Monday. Level 76 is too near the last one for a gift mission.
class OneClear : public EventGame {
 protected:
  // Moved before a test calls Start, so the first boot already sees a Thursday.
  OneClear() { game.clock.unixStart += 3 * GameConstant::ONE_DAY; }
};

TEST_F(OneClear, AFirstClearEarnsAHatAndItsBoostersAndALossTakesIt) {
  Start({.level = 76});
  UntilDialog(Id::POPUP_ONE_CLEAR).Tap("OneClearPopup/Button_Play");
  ASSERT_TRUE(PlayLevel(76));
  game.UntilShown("LevelClearPopup/Button_Next").Run(3).Tap("LevelClearPopup/Button_Next");
  game.UntilScene("Lobby");
  UntilDialog(Id::POPUP_ONE_CLEAR);
  EXPECT_TRUE(game.IsShown("Step1/FX_OneClearStepUp"));
  UntilScreenIsFree().Tap("OneClear").Run(1);
  // The step-up effect belongs to the moment the step is earned; opening the dialog again shows
  // the step without it.
  EXPECT_FALSE(game.IsShown("Step1/FX_OneClearStepUp"));

  game.Crash().GoOffline().Boot().UntilScene("Lobby");
  // The boot is offline, so step 1 can only come from what the device kept through the crash.
  EXPECT_EQ(Booster().step.Get(), 1);
  game.GoOnline();
  ComeBack(0);
  UntilScreenIsFree().Tap("Level77");
  UntilDialog(Id::POPUP_LEVELINFO).Tap("LevelInfoPopup/Button_Play").UntilShown("FX_OneTryIngame");
  WaitForRest(game);
  // With a single move left, the level is lost as soon as the moves run out.
  MoveManager::Instance()->moveCount = 1;
  ASSERT_FALSE(PlayToTheEnd(game));
  GoOnTo(game, 77);
  EXPECT_EQ(Booster().step.Get(), 0);
  ComeBack(0);
  EXPECT_EQ(Booster().step.Get(), 0);
}

TEST_F(OneClear, ItIsLockedBelowItsLevelAndHasDaysOff) {
  Start({.level = 10});
  UntilScreenIsFree().Tap("OneClear").Run(1);
  EXPECT_FALSE(Id::IsDisplayed());
  // Four days after Thursday it is Monday, when the event is off and its button has to leave the
  // open lobby.
  game.SkipHours(4 * 24).Run(2);
  EXPECT_FALSE(game.IsShown("OneClear"));
  ComeBack(0);
  EXPECT_FALSE(Booster().IsEventOn());
}

TEST_F(OneClear, TheClearThatUnlocksItEarnsNoHatYet) {
  Start({.level = 32});
  for (const int level : {32, 33}) {
    Player().game_level = Globals().NowPlayLevel = level;
    WinLevel(level);
    UntilServerIsIdle(game);
    // Winning 32 gives 32 - 32 = 0, for that clear merely unlocks the event; winning 33 gives the
    // first step.
    EXPECT_EQ(Booster().step.Get(), level - 32);
  }
}

TEST_F(OneClear, AWinThatIsReportedLateDropsNoHat) {
  Start({.level = 50});
  for (const int level : {50, 51}) {
    // The win on 50 goes unreported at first, yet the step is 1 at once and 2 after level 51.
    // Coming back must not lower it.
    Wire().SetFault(level == 50 ? ServerFault::Absent : ServerFault::None);
    Player().game_level = Globals().NowPlayLevel = level;
    WinLevel(level);
    UntilServerIsIdle(game);
    EXPECT_EQ(Booster().step.Get(), level - 49);
  }
  ComeBack(0);
  EXPECT_EQ(Booster().step.Get(), 2);
}

TEST_F(OneClear, AGameInitThatDoesNotMentionItChangesNothing) {
  SignIn(game);
  ASSERT_TRUE(GameDataManager::Instance()->SetAllGameData(
      R"([{"success": true, "result": {"userInfo": {"br_uid": "77", "game_level": 50}}}])"));
  EXPECT_TRUE(Booster().IsEventOn());
  EXPECT_EQ(Booster().rewardInfo.size(), 3u);
}

}  // namespace
