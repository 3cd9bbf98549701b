/*
 * Plays the capsule machines in the real lobby, from the tutorial to paid draws, free ones and
 * lost answers. A draw is decided on the server and its capsules are then opened one by one on the
 * client, so many tests compare both sides afterwards. Time-limited rewards get most of the care:
 * they must be granted exactly once, even if the client never saw the answer. Some tests ask the
 * server directly to put it in a state that the client does not know of.
 */
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "event_game.h"
#include "features/events/gacha/gacha_popup.h"
#include "features/store/lives/life_manager.h"
#include "support/teams.h"

namespace {

constexpr int kPrice = 30;
constexpr int kSalePrice = 15;

class Gacha : public EventGame {
 protected:
  void OpenMachines(int coins) {
    Start({.level = 41, .coins = coins});
    UntilScreenIsFree();
    game.Tap("Gacha");
    UntilDialog(Id::POPUP_GACHA);
  }

  // Opens the capsules from the highest number down. The button for another draw may appear only
  // after the last one, so its absence is checked before each tap.
  void OpenCapsules(int count) {
    game.UntilShown("Capsule1").Run(0.5);
    for (int left = count; left > 0; --left) {
      EXPECT_FALSE(game.IsShown("Result/CoinDraw"));
      game.Tap(fmt::format("Capsule{}", left)).Run(0.7);
    }
  }

  // Adds up the time that free lives and the three buffs have left. The fields hold seconds, the
  // result is in whole minutes.
  static int MinutesGranted() {
    const LifeManager& lives = *LifeManager::Instance();
    return (lives.freeFeedTime + lives.TurtleBuffTime + lives.UFOBuffTime + lives.RocketBuffTime) /
           60;
  }

  // Counts only the timed rewards, whose reward_num is in seconds: 600 becomes 10 minutes.
  static int MinutesIn(const std::vector<GachRewardList>& draw) {
    int minutes = 0;
    for (const GachRewardList& capsule : draw) {
      if (GameUtils::IsTimedReward(capsule.reward_id)) minutes += capsule.reward_num / 60;
    }
    return minutes;
  }
};

TEST_F(Gacha, TheTutorialLeadsToAFreeCapsuleAndASaleAndTheMachineRecharges) {
  Start({.level = 41, .coins = 100});
  UntilDialog(Id::POPUP_GACHA_TUTORIAL).Tap("Gacha").Run(1).Tap("Info/Button_OK").Run(0.2);
  EXPECT_TRUE(game.IsShown("FreeMachine/Hand"));
  game.Tap("FreeDraw");
  OpenCapsules(1);
  game.Tap("LastTutorial/Button_OK").Run(0.2);
  EXPECT_EQ(Reported("GACHA_REWARD_FREE_M"), 1);
  EXPECT_EQ(LocalDataManager::GetFreeGachaCount(), 1);

  // The draw that follows the free capsule is on sale; after it the price goes back to 30.
  EXPECT_EQ(game.TextOf("Result/Price"), std::to_string(kSalePrice));
  game.Tap("Result/Paid");
  OpenCapsules(3);
  EXPECT_EQ(Player().coin, 100 - kSalePrice);
  EXPECT_EQ(ItemsOf(Player()), ItemsOf(PlayerOnServer()));
  EXPECT_EQ(game.TextOf("Result/Price"), std::to_string(kPrice));
  EXPECT_EQ(Reported("GACHA_REWARD_COIN_M"), 1);
  game.Tap("GachaPopup/Close").Run(0.2);
  EXPECT_FALSE(game.IsShown("FreeDraw"));

  // Eight hours are what the free machine needs to recharge.
  ComeBack(8);
  UntilScreenIsFree();
  EXPECT_EQ(Client().is_tutorial, 0);
  game.Tap("Gacha").UntilShown("FreeDraw");
}

TEST_F(Gacha, TheFreeCapsuleIsOfferedNoSoonerThanTheServerHasIt) {
  OpenMachines(0);
  for (const double intoSecond : {0.2, 0.5, 0.8}) {
    // Uses up the free capsule on the server, which starts a new wait of eight hours.
    AskServer(Player().br_uid, "set_gacha", {{"flag", 0}});
    // 7.999 hours leave 3.6 seconds to wait. The three offsets shift the moment of asking within a
    // second, so rounding on the client would show if it offered the capsule too early.
    game.SkipHours(7.999).Run(intoSecond);
    Client().GetGatchStatus();
    game.Until([] { return Client().freeGachaRemaintime > 0; }).UntilShown("FreeDraw");
    game.Tap("FreeDraw");
    OpenCapsules(1);
    game.Run(1).Tap("GachaPopup/Close").Run(0.5);
  }
}

TEST_F(Gacha, APlayerWhoDrawsNothingSeesItsLessonTwice) {
  Start({.level = 41});
  for (int lesson = 0; lesson < 2; ++lesson) {
    // The dialog is left unanswered and the game restarted, so the lesson comes again; the third
    // start goes to a free map.
    UntilDialog(Id::POPUP_GACHA_TUTORIAL);
    ComeBack(0);
  }
  UntilScreenIsFree();
  EXPECT_EQ(LocalDataManager::GetGachaLessonCount(), 2);
  game.Tap("Gacha").UntilShown("FreeDraw");
}

TEST_F(Gacha, EveryFifthPaidDrawEarnsAFreeOneAndThenTheShopIsOffered) {
  // Exactly enough for five draws, so the purse is empty when the free one has been opened.
  OpenMachines(5 * kPrice);
  for (int draw = 0; draw < 5; ++draw) {
    game.Tap("Paid").Run(0.5);
    OpenCapsules(3);
  }
  game.Tap("CoinDraw/Common_Free").Run(0.5);
  OpenCapsules(3);
  EXPECT_EQ(Player().coin, 0);
  EXPECT_EQ(LocalDataManager::GetGachaCount(), 6);

  // Without coins this tap leads to the shop and sends no draw: the count stays at 5 paid and 1
  // free.
  game.Tap("Paid");
  UntilDialog(Id::POPUP_COINSHOP);
  UntilDialog(Id::POPUP_GACHA);
  EXPECT_EQ(Wire().Sent("set_gacha").size(), 6u);
}

TEST_F(Gacha, ADrawWhoseAnswerIsLostIsChargedOnceAndTheMachinesComeBack) {
  OpenMachines(100);
  Globals().coin_gacha_free_available = 0;
  Wire().SetFault(ServerFault::LostReply, "set_gacha");
  // The server has charged the draw by now, but its answer is lost and the connection dialog
  // opens.
  game.Tap("Paid").Until([] { return Id::POPUP_STATE() == Id::POPUP_CONNECTION; });
  EXPECT_TRUE(UntilDialog(Id::POPUP_GACHA).CanTap("Paid"));
  EXPECT_EQ(PlayerOnServer().coin, 100 - kPrice);
  // The client has caught up with the server although the answer never came: 100 - 30 = 70 on both
  // sides.
  EXPECT_EQ(Player().coin, 100 - kPrice);
  EXPECT_EQ(ItemsOf(Player()), ItemsOf(PlayerOnServer()));
  EXPECT_EQ(Client().paidGachaCount, 1);
}

TEST_F(Gacha, TheTimeInADrawThatAKillCutShortComesWithTheNextStartAndOnlyOnce) {
  OpenMachines(1000);
  int owed = 0;
  // Not every draw holds time, so draws go on until one does. They go past the client, as if the
  // game had been killed before the answer arrived.
  while (owed == 0) {
    const Json draw = AskServer(Player().br_uid, "set_gacha", {{"flag", 1}});
    owed = MinutesIn(FromJson<std::vector<GachRewardList>>(draw.at("reward")));
  }
  // The first start grants the time; the second must add nothing to it. The margin of 3 minutes
  // allows for time that runs down meanwhile.
  for (int start = 0; start < 2; ++start) {
    ComeBack(0);
    UntilServerIsIdle(game.Run(1));
    EXPECT_NEAR(MinutesGranted(), owed, 3);
  }
}

TEST_F(Gacha, TheTimeInALostDrawIsNotOvertakenByTheNextDraw) {
  OpenMachines(1000);
  int owed = 0;
  // Repeats until a lost draw holds time. Each round adds the time of the lost draw and of the one
  // after it, so rounds without lost time count as well.
  for (int lost = 0; lost == 0;) {
    Wire().SetFault(ServerFault::LostReply, "gacha");
    game.Tap("Paid").Until([] { return Id::POPUP_STATE() == Id::POPUP_CONNECTION; });
    Wire().SetFault(ServerFault::None);
    // The client never saw this draw, so its content is read from the server before the next one
    // replaces it.
    const Json state = AskServer(Player().br_uid, "get_gacha_info");
    lost = MinutesIn(FromJson<std::vector<GachRewardList>>(state.at("last_reward")));
    UntilDialog(Id::POPUP_GACHA).Tap("Paid").UntilShown("Capsule1");
    owed += lost + MinutesIn(Client().myGachaRewardList);
    OpenCapsules(3);
    game.Tap("GachaPopup/Close").Run(0.2);
  }
  EXPECT_NEAR(MinutesGranted(), owed, 3);
}

TEST_F(Gacha, APremiumDrawGrantsItsTimeAtOnceAndAnyNumberOfCapsulesCanBeOpened) {
  Start({.level = 5});
  ReturnToMap(game);
  for (const int count : {0, 2, 4}) {
    SCOPED_TRACE(count);
    LifeManager& lives = *LifeManager::Instance();
    // Ends what the previous round granted, so that each count is measured from zero.
    lives.EndBuff(LifeManager::Buff::UFO);
    Client().myGachaRewardList.assign(count, {.reward_id = 21, .reward_num = 600});
    GachaPopup::Instance()->ShowPopup();
    GachaPopup::Instance()->InitFreePremiumGachaPage();
    // The time is there before a capsule is opened: two capsules of 600 seconds give 1200, four
    // give 2400.
    if (count > 0) EXPECT_NEAR(lives.GetBuffRemainTimeSec(LifeManager::Buff::UFO), 600 * count, 1);
    ReturnToMap(game);
  }
}

TEST_F(Gacha, NoCapsuleHoldsTimeWithABoosterThatIsStillLocked) {
  constexpr int kDraws = 40;
  Start({.level = 18, .coins = kDraws * kPrice});
  for (int i = 0; i < kDraws; ++i) {
    const Json draw = AskServer(Player().br_uid, "set_gacha", {{"flag", 1}});
    // The draws are random, so 40 of them are checked to make a wrong capsule likely to turn up.
    for (const auto& capsule : FromJson<std::vector<GachRewardList>>(draw.at("reward"))) {
      EXPECT_THAT(capsule.reward_id, testing::Not(testing::AnyOf(16, 17, 20, 21)));
    }
  }
}

TEST_F(Gacha, WithoutAPlayerIdADrawFails) {
  Start({.level = 41});
  LocalDataManager::SetBRUID("off");
  Outcome outcome;
  Client().SetGatchStatus(GachaType::FREE_GACHA, outcome.Success(), outcome.Failure());
  // The failure is reported within the call itself, without a frame or an answer from the server.
  EXPECT_EQ(outcome.failures, 1);
}

}  // namespace
