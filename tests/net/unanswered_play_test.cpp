// Answers that cross play on the wire must not undo it, and lost answers must not pay twice.
#include "features/quests/quest_goals.h"
#include "standins/server/call.h"
#include "support/online_game.h"
#include "support/quests.h"
#include "support/server_world.h"

namespace {

class Crossing : public OnlineGame {
 protected:
  Crossing() {
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = 4; });
  }

  // As the map does after a clear.
  static void WinAndMoveOn() {
    WinLevel(Player().game_level);
    ++Player().game_level;
  }

  static void WinWhileTheFirstTryIsLost() {
    Wire().SetFault(ServerFault::Timeout);
    WinAndMoveOn();
    Wire().SetFault(ServerFault::None);
  }

  static void BuyGun(Outcome& outcome) {
    Client().ItemBuy(ItemId::kPunchGun, 1, "normal", outcome.Success(), outcome.Failure());
  }

  void ExpectNeverSetBack() {
    for (int seconds = 0; seconds < 90; ++seconds) {
      Pass(1);
      ASSERT_EQ(Player().game_level, 5);
    }
  }
};

TEST_F(Crossing, ALateLoginKeepsAWinMadeWhileItWasOnItsWay) {
  Outcome login;
  Wire().latencySeconds = 10;
  Client().SendGameInit("", false, 0, login.Either());
  Wire().latencySeconds = 0;
  WinAndMoveOn();
  ExpectNeverSetBack();
  EXPECT_EQ(login.successes, 1);
}

TEST_F(Crossing, NothingThatReplacesThePlayerOvertakesARetriedResult) {
  Outcome outcome;
  WinWhileTheFirstTryIsLost();
  BuyGun(outcome);
  Client().SendGameInit("", false, 0, outcome.Either());
  Client().ClaimShareReward({&outcome, outcome.Success()}, {});
  Client().Post(Command("appevent").Then("user_info"), {&outcome, [&](const Reply& reply) {
                                                          Client().ApplyRiders(reply);
                                                          ++outcome.successes;
                                                        }});
  ExpectNeverSetBack();
  EXPECT_EQ(outcome.successes, 4);
}

TEST_F(Crossing, RidersThatPlayHasOvertakenAreAskedForAgain) {
  Outcome purchase;
  Wire().latencySeconds = 10;
  BuyGun(purchase);
  Wire().latencySeconds = 0;
  Client().ItemUse(ItemId::kPunchGun);
  WinAndMoveOn();
  ExpectNeverSetBack();
  EXPECT_EQ(purchase.successes, 1);
  EXPECT_EQ(Wire().Sent("item_buy").size(), 1u);
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns);
}

TEST_F(Crossing, APurchaseCountsEvenIfItsRidersCannotBeRenewed) {
  Outcome purchase;
  Wire().latencySeconds = 10;
  BuyGun(purchase);
  Wire().latencySeconds = 0;
  Wire().SetFault(ServerFault::Absent);
  WinAndMoveOn();
  ExpectNeverSetBack();
  EXPECT_EQ(purchase.successes, 1);
  EXPECT_EQ(Player().coin, PlayerOnServer().coin);
}

TEST_F(Crossing, WhatWouldPayOrChargeAgainIsSentOnce) {
  Wire().SetFault(ServerFault::LostReply);
  Client().WatchingAdForCOIN();
  Client().SendEarnIngameBoosterByAD(2, 1, {});
  Client().Post(Command("social_og").Once(), {});
  Settle();
  for (const char* name : {"coin_view_ad", "game_booster_view_ad", "social_og"}) {
    EXPECT_EQ(Wire().Sent(name).size(), 1u) << name;
  }
}

TEST_F(Crossing, AResultThatArrivesFourTimesCountsOnce) {
  ServerWorld().commands.onLevelEnd = {[](Call& call, const EndedLevel&) { ++call.Player().coin; }};
  Wire().SetFault(ServerFault::LostReply);
  WinAndMoveOn();
  Settle();
  Wire().SetFault(ServerFault::None);
  Queue().SyncOfflineData();
  Settle();
  EXPECT_EQ(Wire().Sent("game_end").size() + Wire().Sent("game_offline_sync").size(), 4u);
  EXPECT_EQ(PlayerOnServer().coin, kCoins + 1);
  WinAndMoveOn();
  EXPECT_EQ(PlayerOnServer().coin, kCoins + 2);
}

TEST_F(Crossing, AResultDoesNotOvertakeThoseInTheQueue) {
  for (const bool isChallenge : {false, true}) {
    Globals().isChallenge = isChallenge;
    Wire().SetFault(isChallenge ? ServerFault::None : ServerFault::Absent);
    Client().GameResult({.isSuccess = true, .score = 1'000'000, .level = 4});
    Settle();
  }
  EXPECT_EQ(PlayerOnServer().gold_star_point, 1);
  EXPECT_EQ(PlayerOnServer().crystal_star_point, 1);
}

TEST_F(Crossing, AnAnswerThatDoesNotKnowOfAllPlayTakesNoQuestBack) {
  GiveQuests({MedalQuest("wins", QuestGoal::kWinLevels, 1, 50)});
  Wire().latencySeconds = 10;
  WinAndMoveOn();
  WinWhileTheFirstTryIsLost();
  WinAndMoveOn();
  for (int seconds = 0; seconds < 60; ++seconds) {
    Pass(1);
    ASSERT_EQ(NetworkManager::questInfoList()[0].process_value, 4);
  }
}

TEST_F(Crossing, ThePlayerWaitsAMinuteForPlayToBeHeardAndNothingFollowsLater) {
  Outcome refill;
  Wire().SetFault(ServerFault::Timeout);
  WinAndMoveOn();
  Pass(20);
  Client().SendLifeBuy(refill.Success(), refill.Failure());
  Pass(58);
  EXPECT_TRUE(Client().isNetWorking);
  Pass(3);
  EXPECT_EQ(refill.failures, 1);
  EXPECT_FALSE(Client().isNetWorking);

  Wire().SetFault(ServerFault::None);
  Settle();
  EXPECT_FALSE(Queue().IsOfflineDataExist());
  EXPECT_THAT(Wire().Sent("life_buy"), testing::IsEmpty());
  EXPECT_EQ(refill.failures + refill.successes, 1);
}

TEST_F(Crossing, WhatHasBeenSentIsWaitedForHoweverLongItTakes) {
  Outcome purchase;
  WinWhileTheFirstTryIsLost();
  Wire().SetFault(ServerFault::Timeout, "item_buy");
  BuyGun(purchase);
  Pass(50);
  Wire().SetFault(ServerFault::None);
  Wire().latencySeconds = 15;
  Settle();
  EXPECT_EQ(purchase.successes, 1);
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns + 1);
}

TEST_F(Crossing, ARefusedPurchaseStillCorrectsTheCoins) {
  Outcome purchase;
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 1; });
  Player().coin = kCoins;
  BuyGun(purchase);
  Settle();
  EXPECT_EQ(purchase.failures, 1);
  EXPECT_EQ(Player().coin, 1);
  EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), kGuns);
}

}  // namespace
