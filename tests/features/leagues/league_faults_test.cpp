// The leagues with a server that lets them down.
#include "league_player.h"
#include "platform/settings_store.h"

namespace {

// Runs the TEST_P cases below once for each of the five faults. Fail confines the fault to one
// command, so the rest of the league's traffic still works.
class FailingLeague : public LeaguePlayer, public testing::WithParamInterface<ServerFault> {
 protected:
  void Fail(const char* command) { Wire().SetFault(GetParam(), command); }
  void Recover() { Wire().SetFault(ServerFault::None); }
};

// LostReply stands apart from the other four: the server carries out the request and only its
// answer is missing. Tests that look at the server's side therefore need a branch for it.
INSTANTIATE_TEST_SUITE_P(Servers, FailingLeague,
                         testing::Values(ServerFault::Absent, ServerFault::Refusal,
                                         ServerFault::EmptyList, ServerFault::HtmlPage,
                                         ServerFault::LostReply));

TEST_P(FailingLeague, TheStartUpGateOpens) {
  // Set before Start, because the league check is sent while the game boots.
  Fail("league_check");
  Start(18, 1);
  ExpectFreeLobby();
  // Both flags have to be set even though the league check failed, or the start-up would keep
  // waiting for it.
  EXPECT_TRUE(Globals().isCheckedGameStartUpPopup && Globals().isCheckQuestPopup);
}

TEST_P(FailingLeague, TheButtonWorksAgainAfterAFailedTableAndAFailedReward) {
  Fail("league_rank");
  Start(18, 1, 500);
  ExpectFreeLobby();
  game.Tap("League");
  ExpectFreeLobby();

  Fail("league_check_reward");
  // After 49 hours the season is over, so the same button now asks for the reward instead of the
  // table.
  game.SkipHours(49).Step().Tap("League");
  ExpectFreeLobby();
  Recover();
  game.Tap("League");
  // With a lost reply the server has already paid, and the player goes straight to the invitation.
  // After the other faults the reward is still due and its dialogs follow. Either way the server
  // ends at 100 + 45 = 145 coins.
  if (GetParam() == ServerFault::LostReply) {
    UntilOpen(Id::POPUP_LEAGUEREJOIN);
  } else {
    GoThroughSeasonEnd();
  }
  EXPECT_EQ(PlayerOnServer().coin, kCoins + 45);
}

TEST_P(FailingLeague, AFailedJoinEndsTheWaitAndCanBeTriedAgain) {
  Start(18, 1);
  game.Restart(49);
  // Set between the restart and the boot, so the season ends while the game is closed and the join
  // is the one step that fails.
  Fail("league_join");
  Boot();
  UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).Tap("Button_Claim");
  UntilOpen(Id::POPUP_LEAGUERESULT).Tap("LeagueResultPopup/Button_OK");
  UntilOpen(Id::POPUP_LEAGUEREJOIN).Until([] { return Wire().IsIdle(); }, 300);
  game.Tap("League_Button_Join");
  // The server has the player as a member after all.
  if (GetParam() == ServerFault::LostReply) return void(UntilOpen(Id::POPUP_LEAGUERANKING));
  // The remaining faults end in the connection notice. ExpectFreeLobby then checks that the
  // waiting flag has been cleared, without which the second try could not start.
  game.Until([] { return Id::POPUP_STATE() == Id::POPUP_CONNECTION; }, 300);
  ExpectFreeLobby();

  Recover();
  game.Tap("League");
  UntilOpen(Id::POPUP_LEAGUEREJOIN).Tap("League_Button_Join");
  UntilOpen(Id::POPUP_LEAGUERANKING);
}

TEST_F(LeaguePlayer, TheNoticeComesBeforeTheInvitationWhichClosesWhenThereIsNoLeague) {
  StartOnMap(10);
  // Only the invitation is queued below; this flag is what makes the notice go ahead of it.
  // Showing the notice has to clear the flag.
  Globals().league_reduce_target = true;
  Id::Add(Id::POPUP_LEAGUEREJOIN);
  UntilOpen(Id::POPUP_LEAGUE_NOTICE).PressBack();
  UntilOpen(Id::POPUP_LEAGUEREJOIN).Tap("League_Button_Join").Run(1.5);
  EXPECT_FALSE(Id::IsDisplayed() || Globals().league_reduce_target);
  EXPECT_TRUE(Client().noLeague);
}

TEST_F(LeaguePlayer, ARankingThatIsDroppedFromTheQueueFreesTheButton) {
  StartOnMap(18, 1);
  Id::Add(Id::POPUP_STARTERPACK);
  // Keeps the lobby from working through the queue, so the state set by hand stands and the
  // ranking waits behind another dialog.
  Lobby::Instance()->waitUpdatePopups = true;
  Id::POPUP_STATE() = Id::POPUP_STARTERPACK;
  Id::Add(Id::POPUP_LEAGUERANKING);
  Client().RequestLeagueRank();
  game.Run(1);
  // The answer has had a second to arrive, but the flag stays up as long as the ranking is queued.
  // Clearing the queue means that dialog will not open to lower it, so the lobby has to.
  EXPECT_TRUE(Globals().isLeagueNetworking);
  Id::Clear();
  game.Run(0.3);
  EXPECT_FALSE(Globals().isLeagueNetworking);
}

TEST_F(LeaguePlayer, APurchaseBetweenThePaymentAndItsDialogDoesNotDoubleThePrize) {
  StartOnMap(18, 1, 500);
  // Holds the dialogs back until the server has paid the prize. The purchase then falls between
  // the payment and the reward dialog, which must not add the prize to a record that already
  // contains it.
  Lobby::Instance()->waitUpdatePopups = true;
  UntilServerIsIdle(game.SkipHours(49).Step().Tap("League"));
  Client().ItemBuy(ItemId::kPunchGun, 1, "normal", {}, {});
  UntilServerIsIdle(game);
  Lobby::Instance()->waitUpdatePopups = false;
  GoThroughSeasonEnd();
  EXPECT_EQ(Player().coin, PlayerOnServer().coin);
  EXPECT_EQ(Player().ItemCount(ItemId::kSandShovel),
            PlayerOnServer().ItemCount(ItemId::kSandShovel));
}

TEST_F(LeaguePlayer, APurchaseWhoseAnswerOvertakesTheRewardDoesNotDoubleThePrize) {
  StartOnMap(18, 1, 500);
  // The reward's answer takes two seconds. Once its request is known to be out, the latency drops
  // to zero, so the purchase is answered first.
  Wire().latencySeconds = 2;
  game.SkipHours(49).Step().Tap("League");
  ASSERT_EQ(Wire().Sent("league_check_reward").size(), 1);
  Wire().latencySeconds = 0;
  Client().ItemBuy(ItemId::kPunchGun, 1, "normal", {}, {});
  GoThroughSeasonEnd();
  EXPECT_EQ(Player().coin, PlayerOnServer().coin);
  EXPECT_EQ(Player().ItemCount(ItemId::kSandShovel),
            PlayerOnServer().ItemCount(ItemId::kSandShovel));
}

TEST_F(LeaguePlayer, ARewardWhoseDialogWasDroppedForALevelIsShownAfterIt) {
  StartOnMap(18, 1, 500);
  Lobby::Instance()->waitUpdatePopups = true;
  UntilServerIsIdle(game.SkipHours(49).Step().Tap("League"));
  // Drops the reward dialog after the server has paid. It has to come back after the level, with
  // the 45 coins counted once on both sides.
  Id::Clear();
  PlayLevel(18, 1);
  game.Tap("LevelClearPopup/Button_Next").UntilScene("Lobby");
  GoThroughSeasonEnd();
  EXPECT_EQ(Player().coin, kCoins + 45);
  EXPECT_EQ(PlayerOnServer().coin, kCoins + 45);
}

TEST_F(LeaguePlayer, AMoveThatEndsUnderADialogStillBringsTheRewardAndAsksOnce) {
  StartOnMap(18, 1, 500);
  PlayLevel(18, 1);
  Player().game_level = 19;  // As any fresh record from the server does.
  game.SkipHours(49).Tap("LevelClearPopup/Button_Next").UntilScene("Lobby").Step();
  // Covers the lobby while the player's figure is still moving to level 19. The reward check must
  // wait for that move, survive its ending under the dialog, and be sent a single time.
  Id::Add(Id::POPUP_CONNECTION);
  game.Run(7);
  GoThroughSeasonEnd();
  EXPECT_EQ(Wire().Sent("league_check_reward").size(), 1);
}

TEST_F(LeaguePlayer, AWinThatTheServerMissedStillCountsForItsSeason) {
  StartOnMap(18, 1);
  Wire().SetFault(ServerFault::HtmlPage, "game_end");
  PlayLevel(18, 3);
  // The first report has to meet the faulty answer before the fault changes. The server then stays
  // away through the return to the lobby, so the win is still unreported when the season ends.
  UntilServerIsIdle(game);
  Wire().SetFault(ServerFault::Absent);
  game.Tap("LevelClearPopup/Button_Next").UntilScene("Lobby");
  ExpectFreeLobby();
  Wire().SetFault(ServerFault::None);
  game.SkipHours(49).Step().Tap("League");
  // A win with three stars is worth 16 medals, and the season that has just ended must include
  // them.
  EXPECT_EQ(UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).TextOf("LeagueRewardPopup/Medals"), "16");
}

TEST_F(LeaguePlayer, ARewardIsStillToldIfThePlayerQuitsBeforeIt) {
  Start(18, 1, 500);
  game.Restart(49);
  Boot();
  // Lets the server pay while the dialog is held back, so the game quits between the payment and
  // its announcement.
  Lobby::Instance()->waitUpdatePopups = true;
  UntilServerIsIdle(game.Run(1));
  EXPECT_EQ(PlayerOnServer().coin, kCoins + 45);
  game.Restart();
  Boot();
  // The next start still tells the result, and the coins stay at 145. The start after that must
  // not ask for the reward again.
  EXPECT_THAT(GoThroughSeasonEnd(), testing::HasSubstr("Silver"));
  EXPECT_EQ(Player().coin, kCoins + 45);
  game.Restart(1);
  Boot();
  ExpectFreeLobby();
  EXPECT_TRUE(Wire().Sent("league_check_reward").empty());
}

TEST_F(LeaguePlayer, AfterASpellOfflineTheButtonAndTheMedalsAreBack) {
  StartOnMap(18, 1);
  game.GoOffline().Run(1).Tap("League");
  UntilOpen(Id::POPUP_CONNECTION).PressBack().Run(1);
  // Without a network the button is hidden, and it has to return by itself once the connection is
  // back.
  EXPECT_FALSE(game.IsShown("League"));
  EXPECT_TRUE(game.GoOnline().Run(2).CanTap("League"));

  // The second half boots offline, so the league's data is first fetched after the network
  // returns. The medals on the clear dialog show that it arrived.
  game.Restart().GoOffline();
  Boot();
  ReturnToMap(game);
  EXPECT_FALSE(game.IsShown("League"));
  UntilServerIsIdle(game.GoOnline().Run(2));
  ReturnToMap(game);
  EXPECT_TRUE(game.CanTap("League"));
  PlayLevel(18, 3);
  EXPECT_TRUE(game.IsShown("LevelClearPopup/Medals"));
  EXPECT_EQ(game.TextOf("LevelClearPopup/Medals"), "16");
}

TEST_F(LeaguePlayer, ClosingTheInvitationStillStartsTheNewSeasonOnTheDevice) {
  for (const double latency : {0, 3}) {
    SCOPED_TRACE(latency);
    game.Restart();
    Service<SettingsStore>().DeleteAll();
    StartOnMap(18, 1, 500);
    game.SkipHours(49).Step().Tap("League");
    UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).Tap("Button_Claim");
    UntilOpen(Id::POPUP_LEAGUERESULT);
    // Changed only now, so that the delay affects what is sent from the OK button on. With three
    // seconds the invitation can be closed before the answer is in.
    Wire().latencySeconds = latency;
    game.Tap("LeagueResultPopup/Button_OK");
    UntilOpen(Id::POPUP_LEAGUEREJOIN).Tap("LeagueInformPopup/Close");
    ExpectFreeLobby();
    // The player rises from tier 1 to 2 and the 500 medals go back to zero, although the
    // invitation was closed without joining.
    EXPECT_EQ(Player().league_type, 2);
    EXPECT_EQ(Player().league_honor_point, 0);
    EXPECT_TRUE(game.IsShown("LeagueRank"));
  }
}

TEST_F(LeaguePlayer, AnOfflineClaimAddsNoCoinsUntilTheServerIsHeardAgain) {
  Start(18, 1, 500);
  game.Restart(49);
  Boot();
  UntilOpen(Id::POPUP_LEAGUEREWARD).Run(1.5).GoOffline().Tap("Button_Claim");
  UntilOpen(Id::POPUP_CONNECTION).Run(2);
  // An unheard claim leaves the device at 100 coins. The next start online goes straight to the
  // invitation with 145.
  EXPECT_EQ(Player().coin, kCoins);
  game.Restart().GoOnline();
  Boot();
  UntilOpen(Id::POPUP_LEAGUEREJOIN);
  EXPECT_EQ(Player().coin, kCoins + 45);
}

}  // namespace
