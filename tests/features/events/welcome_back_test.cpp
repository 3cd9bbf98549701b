/*
 * Sends a player away for days and checks what waits on their return: a single gift after four
 * days, a calendar of three daily boxes after a week. Time is skipped in hours, then the dialogs
 * are tapped as a player would, and the items, boosters and coins are compared, partly with the
 * server's record. Other tests refuse or cut off a claim, to see that nothing is lost or granted
 * twice.
 */
#include "core/game_data_manager.h"
#include "event_game.h"
#include "features/events/mothers_day/mothers_day_welcome_popup.h"
#include "features/store/lives/life_manager.h"
#include "support/friends.h"

namespace {

// In hours, the unit that ComeBack and SkipHours take.
constexpr int kDay = 24;

int TurtleSeconds() {
  return LifeManager::Instance()->GetBuffRemainTimeSec(LifeManager::Buff::Turtle);
}

class WelcomeBack : public EventGame {
 protected:
  WelcomeBack() {
    Start({.level = 10});
    UntilScreenIsFree();
  }

  void ClaimBox() {
    // Pressing back does not dismiss this dialog; the box must still be there to tap.
    UntilDialog(Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD).PressBack().Tap("TapToOpen");
    game.UntilShown("GiftReveal/Button_Claim").Run(0.6).Tap("GiftReveal/Button_Claim");
    // Waits for the server but does not check that the claim succeeded, so a test can also use
    // this for a refused one.
    UntilServerIsIdle(game);
  }
};

TEST_F(WelcomeBack, AFewDaysAwayEarnOneGiftEvenIfTheServerMissesTheClaim) {
  // At the fixture's level 10 the turtle is still locked and its time would stay 0.
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 39; });
  ComeBack(3 * kDay);
  // A sid of 0 means no gift is offered: three days are too few, four are enough.
  EXPECT_EQ(GameDataManager::GameData()->welcomeback.sid, 0);
  ComeBack(4 * kDay);
  // A tap while the dialog opens is ignored, and must not use the button up.
  game.UntilShown("WelcomeBackPopup/Button_Claim").Step(8).Tap("WelcomeBackPopup/Button_Claim");
  // The network goes before the tap, so the server misses the claim while the player still gets
  // the gift on the device.
  UntilDialog(Id::POPUP_WELCOMEBACK).GoOffline().Tap("WelcomeBackPopup/Button_Claim");
  EXPECT_EQ(Reported("WELCOMEBACK_REWARD_RECEIVED_M"), 1);
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 1);
  EXPECT_NEAR(TurtleSeconds(), 3600, 2);

  game.Step().Crash().Boot().UntilScene("Lobby");
  UntilScreenIsFree().GoOnline();
  for (int run = 0; run < 2; ++run) {
    ComeBack(0);
    UntilScreenIsFree();
  }
  // Coming back twice with the network on must leave the one hour as it was. A lost buff would
  // break the lower bound, a second hour added on top the upper one.
  EXPECT_GT(TurtleSeconds(), 3000);
  EXPECT_LE(TurtleSeconds(), 3600);
}

TEST_F(WelcomeBack, AGiftThatComesWithALoginFromTheLobbyIsOfferedAtOnce) {
  const Ref<Scene> guestsLobby = CurrentScene();
  game.SkipHours(4 * kDay).Tap("Ranking");
  UntilDialog(Id::POPUP_RANKING).Tap("Ranking_Tab_Friends").Step(2);
  SignInAs(game.Tap("Button_Social_Login"), "Ada");
  // The reference turns empty when the guest's lobby is destroyed, which shows that the login has
  // replaced the scene.
  game.Until([&] { return !guestsLobby; });
  UntilDialog(Id::POPUP_WELCOMEBACK).Tap("WelcomeBackPopup/Button_Claim");
  UntilScreenIsFree();
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 1);
  EXPECT_EQ(TurtleSeconds(), 0) << "it is still locked";
}

TEST_F(WelcomeBack, AWeekAwayEarnsABoxOnEachOfThreeDays) {
  const int items = ItemsOf(Player());
  ComeBack(7 * kDay);
  ClaimBox();
  EXPECT_EQ(ItemsOf(Player()), items + 5);
  EXPECT_EQ(Reported("WELCOMEBACK_REWARD_RECEIVED_M"), 1);
  UntilDialog(Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM).Run(1).Tap("Button_Continue");

  ComeBack(1);
  // One hour after the first box about 23 hours of the day remain, and the seconds already played
  // bring the counter to 22:59.
  EXPECT_THAT(UntilDialog(Id::POPUP_WELCOMEBACK_OVER7DAYS_INFORM).TextOf("Main/Counter"),
              testing::StartsWith("22:59"));
  for (int day = 2; day <= 3; ++day) {
    ComeBack(kDay);
    ClaimBox();
    EXPECT_EQ(ItemsOf(Player()), ItemsOf(PlayerOnServer()));
  }
  // The boxes of the three days hold 5, 5 and 8 items, 18 together.
  EXPECT_EQ(ItemsOf(Player()), items + 5 + 5 + 8);
  ComeBack(kDay);
  UntilScreenIsFree();
  EXPECT_FALSE(Client().IsWelcomebackOver7DaysUser());
}

TEST_F(WelcomeBack, ARefusedBoxGrantsNothingAndIsOfferedAgain) {
  const int items = ItemsOf(Player());
  ComeBack(8 * kDay);
  Wire().SetFault(ServerFault::Refusal, "set_claim_dormant");
  ClaimBox();
  // The refusal leads to the connection notice, and the items stay as they were until the box is
  // claimed again.
  UntilDialog(Id::POPUP_CONNECTION);
  EXPECT_EQ(ItemsOf(Player()), items);
  ComeBack(0);
  ClaimBox();
  EXPECT_EQ(ItemsOf(Player()), items + 5);
}

TEST_F(WelcomeBack, ACalendarWithoutARowForTodayOpensNothing) {
  // The calendar stands at day 9 but has a row for day 1 alone. The queued dialog must not open,
  // nor block the map behind it.
  Client().welcomebackOver7DaysRewardInfo = {.rewardInfo = {{.days = 1}}, .days_num = 9};
  Id::Add(Id::POPUP_WELCOMEBACK_OVER7DAYS_REWARD);
  game.Run(0.5);
  EXPECT_TRUE(!Id::IsDisplayed() && game.CanTap("Level10"));
}

TEST_F(WelcomeBack, TheMothersDayGiftPaysItsCoinsOnce) {
  const int coins = Player().coin;
  GameDataManager::GameData()->welcomeback = {.sid = 1, .remain_time = 60, .reward_1_num = 25};
  MothersDayWelcomePopup::Instance()->ShowPopup();
  // The second tap comes half a second after the first, and must neither send another request nor
  // add the 25 coins again.
  game.Run(1).Tap("Button_Claim").Run(0.5).Tap("Button_Claim").Run(3);
  EXPECT_EQ(Player().coin, coins + 25);
  EXPECT_EQ(Wire().Sent("set_ev_welcomeback_reward").size(), 1u);
  EXPECT_FALSE(Id::IsDisplayed());
}

}  // namespace
