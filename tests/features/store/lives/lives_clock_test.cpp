/*
 * Moves a fake clock and checks what LifeManager makes of the time that passed: lives that come
 * back, unlimited lives, buffs, waits and timers. Sleep moves the clock under a running game.
 * CloseFor crashes the game, moves the clock and starts the manager again, so what still holds
 * afterwards must have been stored.
 */
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/challenge/aws_challenge_info.h"
#include "features/store/lives/life_manager.h"
#include "support/online_game.h"

namespace {

using Buff = LifeManager::Buff;

LifeManager& Lives() { return *LifeManager::Instance(); }

class LivesClock : public testing::Test {
 protected:
  // The member game is already built when this body runs, so the manager starts on its fake clock.
  LivesClock() { Lives().StartLifeManager(); }

  void Sleep(int seconds) {
    game.clock.unixStart += seconds;
    game.Step(2);
  }
  // Negative seconds put the clock back. No frame has run yet when this returns, so a test that
  // needs one steps the game itself.
  void CloseFor(int seconds) {
    game.Step().Crash();
    game.clock.unixStart += seconds;
    Lives().StartLifeManager();
  }
  static void Spend(int lives) {
    while (lives-- > 0) Lives().RemoveOneLife();
  }

  Game game;
};

TEST_F(LivesClock, ALifeComesBackTwentyMinutesAfterTheFirstWasTaken) {
  Sleep(5000);
  Spend(1);
  // A life takes 1200 seconds, counted from the moment it was taken; the 5000 seconds spent with
  // full lives earn nothing in advance.
  Sleep(1199);
  EXPECT_EQ(Lives().life, 4);
  EXPECT_EQ(Lives().RefreshLifeTime(), "00:01");
  Sleep(1);
  EXPECT_EQ(Lives().life, 5);
  EXPECT_EQ(Lives().RefreshLifeTime(), "Full");
  Lives().AddLife1();
  EXPECT_EQ(Lives().life, 5);
}

TEST_F(LivesClock, LivesRefillWhileTheGameIsClosed) {
  Spend(3);
  // 3000 seconds give two whole lives, 2 + 2 = 4, and the 600 left over are dropped: the countdown
  // starts again at 20:00.
  CloseFor(3000);
  EXPECT_EQ(Lives().life, 4);
  EXPECT_EQ(Lives().RefreshLifeTime(), "20:00");
  Spend(9);
  // With the clock 600 seconds back the wait grows to 1200 + 600 seconds, shown as 30:00.
  CloseFor(-600);
  EXPECT_EQ(Lives().life, 0);
  EXPECT_EQ(Lives().RefreshLifeTime(), "30:00");
  CloseFor(100'000);
  EXPECT_EQ(Lives().life, 5);
}

TEST_F(LivesClock, UnlimitedLivesAddUpFreezeTheCountAndEndFull) {
  Spend(3);
  GameUtils::SetInfinityLife(3600);
  LocalDataManager::SetCostumeWearItem(11);
  Sleep(600);
  GameUtils::SetInfinityLife(3600);
  Spend(1);
  // 600 seconds of the first hour are used, so 3000 + 3600 = 6600 remain, and after 2600 more
  // 4000, or 1:06:40. The life spent meanwhile costs nothing, and none comes back either.
  CloseFor(2600);
  EXPECT_EQ(Lives().life, 2);
  EXPECT_EQ(Lives().RefreshLifeTime(), "1:06:40");
  Sleep(4000);
  EXPECT_EQ(Lives().isFreeLife, 0);
  EXPECT_EQ(Lives().life, 5);
  EXPECT_EQ(LocalDataManager::GetCostumeWearItem(), 0);
}

TEST_F(LivesClock, AGrantBeforeTheClockStartsIsWhole) {
  GameUtils::SetInfinityLife(60);
  Lives().GrantBuff(Buff::UFO, 60);
  // The old 60 seconds must neither add to the new grants nor cut them short, even though the
  // manager has not started when these are made.
  game.Restart(5);
  GameUtils::SetInfinityLife(3600);
  Lives().GrantBuff(Buff::UFO, 3600);
  Lives().StartLifeManager();
  EXPECT_EQ(Lives().GetFreeLifeRemainTimeSec(), 3600);
  EXPECT_EQ(Lives().GetBuffRemainTimeSec(Buff::UFO), 3600);
}

TEST_F(LivesClock, EachBuffAddsUpSurvivesARestartAndEndsOnTime) {
  const std::pair<Buff, int LifeManager::*> kFlags[] = {
      {Buff::Medal, &LifeManager::isMedalBuff},
      {Buff::Turtle, &LifeManager::isTurtleBuff},
      {Buff::Rocket, &LifeManager::isRocketBuff},
      {Buff::UFO, &LifeManager::isUFOBuff},
      {Buff::OneMove, &LifeManager::isOneMoveBuff}};
  // Costume 5 comes off only when OneMove ends, so that buff stands last in the list; earlier it
  // would spoil the check for the others.
  LocalDataManager::SetCostumeWearItem(5);
  for (const auto& [buff, flag] : kFlags) {
    SCOPED_TRACE(static_cast<int>(buff));
    Lives().GrantBuff(buff, 600);
    Sleep(100);
    Lives().GrantBuff(buff, 300);
    // 600 - 100 + 300 = 800 seconds, less 790, leaves 10.
    CloseFor(790);
    EXPECT_EQ(Lives().RefreshBuffTime(buff), "00:10");
    Sleep(10);
    EXPECT_EQ(Lives().*flag, 0);
    EXPECT_EQ(LocalDataManager::GetCostumeWearItem(), buff == Buff::OneMove ? 0 : 5);
  }
}

TEST_F(LivesClock, TheWaitForACoinVideoSurvivesARestartAndEndsForGood) {
  EXPECT_FALSE(Lives().isCoinADWaiting);
  Lives().StartCoinADWaiting();
  CloseFor(Lives().adCoinFeedTime - 10);
  game.Step(2);
  EXPECT_TRUE(Lives().isCoinADWaiting);
  Sleep(10);
  EXPECT_FALSE(Lives().isCoinADWaiting);
  CloseFor(0);
  EXPECT_FALSE(Lives().isCoinADWaiting);
}

TEST_F(LivesClock, ASleepIsReportedInOneCallAndItsFractionCarried) {
  std::vector<int> ticks, timer;
  Lives().OnTicking.Add(WholeRun(), [&](int seconds) { ticks.push_back(seconds); });
  const Subscription running =
      Lives().CreateTimer({WholeRun(), [&](int s) { timer.push_back(s); }});
  // 3.7 seconds are reported as 3. The 0.7 left and 0.4 more give the next 1, and the 0.1 left
  // then goes into the last, which the killed timer no longer hears.
  game.clock.Sleep(3.7);
  game.Run(0.4);
  LifeManager::KillTimer(running);
  game.Run(1);
  EXPECT_THAT(ticks, testing::ElementsAre(3, 1, 1));
  EXPECT_THAT(timer, testing::ElementsAre(3, 1));
}

TEST_F(LivesClock, ServerTimesCountOnlyWhileTheGameRuns) {
  SignIn(game);
  game.Run(3);
  NetworkManager::tBoxRemainTime() = 600;
  NetworkManager::questBasicInfo().newQuestRemainTime = 2;
  Globals().awsChallengeInfo->remain_time.Set(100);
  Lives().initAWSChallenge = true;
  game.Run(3);
  EXPECT_NEAR(Globals().awsChallengeInfo->remain_time.Get(), 97, 1);
  // The half hour is skipped, not played, so the box loses just the 3 seconds played before.
  game.SkipHours(0.5);
  EXPECT_NEAR(NetworkManager::tBoxRemainTime(), 597, 1);
  EXPECT_GT(NetworkManager::questBasicInfo().newQuestRemainTime, 3600)
      << "the server has named the next";
}

}  // namespace
