/*
 * Plays the treasure hunt through its dialogs, matches and the lobby, and compares what the screen
 * shows, what the game holds in Player and what the server holds in PlayerOnServer. A won match
 * raises the hunt's level by one, and a lost one sets it back to 1. Server faults are switched on
 * just before the step they should hit. Where a test reads the server's record after quitting or
 * winning, it first lets the server come to rest.
 */
#include "hunt.h"

#include "features/store/lives/life_manager.h"
#include "support/quiet_lobby.h"
#include "support/videos.h"
#include "ui/sound_common.h"

namespace {

TEST_F(Hunt, LeadsThroughItsFiveLevelsToTheBoxAndComesBackAfterSomeDays) {
  StartAsReturningPlayer(game, {.level = 46, .coins = kCoins});
  // Other dialogs may come first, so up to ten are dismissed with Back. The check runs before each
  // press, so the hunt's own dialog is left standing.
  for (int dialog = 0; dialog < 10 && !game.Run(3).IsShown("TreasureOpenPopup/Main"); ++dialog) {
    game.PressBack();
  }
  UntilOpen(Id::POPUP_TREASUREOPEN);
  // The prefix accepts 23:50 to 23:59, which allows for the minutes that pass on the way here. The
  // hunt thus has a little under three days left.
  EXPECT_THAT(game.TextOf("TreasureOpenPopup/TimeLeft"), testing::StartsWith("2D 23:5"));
  game.Tap("Treasure_Go");
  for (int level = 1; level <= 5; ++level) {
    UntilOpen(Id::POPUP_TREASURELEVELINFO);
    EXPECT_EQ(game.TextOf("TreasureBoxLevelInfoPopup/Ribbon"),
              fmt::format("Levels to go: {}", 6 - level));
    game.Tap("TreasureBoxLevelInfoPopup/Button_Play").UntilScene("GamePlay");
    // The third level opens with a tutorial, which has to be tapped away before the board is
    // waited for.
    if (level == 3) {
      game.UntilShown("TutorialPlayPopup/TutorialNext")
          .Run(1)
          .Tap("TutorialPlayPopup/TutorialNext")
          .Run(1);
    }
    WaitForRest(game);
    // MakeLevels is not called here, so these are not the small boards that one match wins. The
    // large move count gives the automatic player room to finish them.
    MoveManager::Instance()->moveCount = 60;
    Win();
    EXPECT_EQ(PlayerOnServer().game_level_tbox, level + 1);
    // After the fifth win there is no further level to go to. The same button then leads to the
    // reward, and is tapped below.
    if (level < 5) Next();
  }
  EXPECT_EQ(Reported("TREASUREHUNT_LEVEL_STARTED_M"), 5);
  EXPECT_EQ(Reported("TREASUREHUNT_LEVEL_CLEARED_M"), 5);

  game.Tap("Button_Next").UntilShown("TreasureRewardPopup/Button_Claim").Run(1);
  EXPECT_EQ(game.TextOf("TreasureRewardPopup/Prizes"), "x50");
  game.Tap("Button_Claim");
  UntilLobby();
  UntilOpen(Id::POPUP_TREASUREEND).PressBack().Run(3);
  EXPECT_TRUE(game.IsShown("MainMap"));
  EXPECT_FALSE(game.IsShown("Treasure"));
  // The claim adds the prize once: 100 + 50 = 150 coins, with the server in agreement.
  EXPECT_EQ(Player().coin, kCoins + kPrizeCoins);
  EXPECT_EQ(PlayerOnServer().coin, Player().coin);
  EXPECT_EQ(ToJsonText(PlayerOnServer().myItemList), ToJsonText(Player().myItemList));
  EXPECT_EQ(LifeManager::Instance()->life, 5);
  EXPECT_EQ(Player().game_level, 46);

  game.Restart(73).Boot().UntilScene("Lobby");
  ReturnToMap(game.Run(3));
  EXPECT_EQ(Player().game_level_tbox, 1);
  game.Tap("Treasure").Run(2).PressBack().Run(1);
  // The sounds so far include the clicks that led here, so they are dropped and only the next two
  // taps count.
  game.audio->played.clear();
  game.Tap("LeaveTreasure").Tap("TreasureLevel1").Run(0.5);
  // A button that reacts would click, so silence shows that both taps were ignored.
  EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::BUTTON_CLICK), 0);
  EXPECT_TRUE(game.IsShown("Island")) << "the intro of a new hunt cannot be left";
}

TEST_F(Hunt, TheStepMovesOnByOneThoughAReplyHasDoneSoAlready) {
  Begin(2, true);
  Win();
  // Copies the server's 3 into the player before the dialog moves on, as a reply would. Next must
  // then still end at 3, and not count the same win again to reach 4.
  Player().game_level_tbox = PlayerOnServer().game_level_tbox;
  Next();
  UntilOpen(Id::POPUP_TREASURELEVELINFO).PressBack().Run(1);
  EXPECT_EQ(Player().game_level_tbox, 3);
  EXPECT_TRUE(game.IsShown("TreasureLevel2/Flag"));
  // Neither the level already won nor the one not yet reached may open a dialog.
  game.Tap("TreasureLevel2").Tap("TreasureLevel4").Run(1);
  EXPECT_FALSE(Id::IsDisplayed());
  game.Tap("Island/Chest");
  UntilOpen(Id::POPUP_TREASUREREWARDINFO).Tap("Treasure_Go");
  UntilOpen(Id::POPUP_TREASURELEVELINFO).PressBack().Run(1).PressBack().Run(2);
  EXPECT_TRUE(game.IsShown("MainMap"));
}

TEST_F(Hunt, AWinSurvivesAKillWithOrWithoutAServer) {
  Begin(2, true);
  // The win is reported into a timeout, so the server's answer does not confirm it before the
  // kill.
  Wire().SetFault(ServerFault::Timeout);
  ASSERT_TRUE(PlayToTheEnd(game));
  // The kill comes one step after the client has noted the win, so whatever is to survive must be
  // stored by then.
  game.Until([] { return Client().isSuceesTreasureResult; }).Step();
  game.Crash().GoOffline().Boot().UntilScene("Lobby");
  // Without a server the level can only come from what the device kept.
  EXPECT_EQ(Player().game_level_tbox, 3);
  game.Crash().GoOnline().Boot().UntilScene("Lobby");
  // Once online, the stored win must reach the server and count once: 2 becomes 3 on both sides,
  // not 4.
  EXPECT_EQ(Player().game_level_tbox, 3);
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 3);
}

TEST_F(Hunt, SellsMovesOnlyOnTheServersWordAndALossLeadsBackToTheStart) {
  Begin(3, false);
  DeclineMoves();
  // Only the purchase is refused; other commands still get their answers. The offer must come back
  // afterwards with no moves granted.
  Wire().SetFault(ServerFault::Refusal, "item_buy");
  UntilOpen(Id::POPUP_TREASURECONTINUE).Tap("BuyMoves");
  UntilOpen(Id::POPUP_CONNECTION).PressBack();
  EXPECT_EQ(MoveManager::Instance()->moveCount, 0);

  Wire().SetFault(ServerFault::None);
  UntilOpen(Id::POPUP_TREASURECONTINUE).Tap("BuyMoves");
  // The moves arrive only with the server's consent, so the test waits for all 5 and then for the
  // board to take input. The price is 10, which leaves 90 coins.
  game.Until([] { return MoveManager::Instance()->moveCount == 5; }).Until(IsAwaitingMove);
  EXPECT_EQ(Player().coin, kCoins - 10);

  // Cutting the five bought moves down to one brings the next loss sooner.
  MoveManager::Instance()->moveCount = 1;
  DeclineMoves();
  // Without coins the same button leads to the shop. Backing out of the shop and of the offer
  // behind it must return to the question, with the match still undecided.
  Player().coin = 0;
  UntilOpen(Id::POPUP_TREASURECONTINUE).Tap("BuyMoves");
  UntilOpen(Id::POPUP_COINSHOP).PressBack();
  UntilOpen(Id::POPUP_COINSHOP_AD).PressBack();
  UntilOpen(Id::POPUP_TREASURECONTINUE).Tap("TreasureContinuePopup/Close");
  UntilOpen(Id::POPUP_TREASURELEVELFAIL).Tap("Button_Retry").UntilScene("Lobby");
  EXPECT_TRUE(game.IsShown("Island"));
  // Declining for good costs the progress and one life: the level falls from 3 to 1 and the lives
  // from 5 to 4.
  EXPECT_EQ(Player().game_level_tbox, 1);
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 1);
  EXPECT_EQ(Reported("TREASUREHUNT_LEVEL_FAILED_M"), 1);
  EXPECT_THAT(ReportedValues("LEVEL_FAILED_M_1", "DID_PLAYER_QUIT"), testing::ElementsAre("YES"));
  EXPECT_EQ(LifeManager::Instance()->life, 4);
}

TEST_F(Hunt, QuittingAsksFirst) {
  Begin(4, false);
  // Goes as far as the question and stops there, so that the test can try both answers on the same
  // match.
  const auto quit = [this]() -> Game& {
    game.PressBack();
    UntilOpen(Id::POPUP_INGAMEOPTION).Tap("Button_Quit");
    return UntilOpen(Id::POPUP_TREASURECONTINUE);
  };
  quit().Tap("Treasure_KeepPlaying").Run(1);
  EXPECT_EQ(Player().game_level_tbox, 4);
  quit().Tap("TreasureContinuePopup/Close").UntilScene("Lobby");
  // The lobby can appear before the loss has reached the server, so its record is read only after
  // it is idle.
  UntilServerIsIdle(game);
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 1);
}

TEST_F(Hunt, ThreeLossesInARowEarnAVideoWhoseBoosterCostsNoStock) {
  Begin(1, false);
  // The first two rounds start another match, while the third stays in the start dialog, where the
  // video is now on offer. Losing at level 1 leads back to level 1, so the same button serves in
  // each round.
  for (int losses = 1; losses <= 3; ++losses) {
    DeclineMoves();
    UntilOpen(Id::POPUP_TREASURELEVELFAIL).PressBack().UntilScene("Lobby");
    game.Run(1).Tap("TreasureLevel1");
    UntilOpen(Id::POPUP_TREASURELEVELINFO);
    ASSERT_EQ(game.IsShown("VideoBooster"), losses == 3);
    if (losses < 3) PressPlay();
  }
  WatchVideoToItsEnd(game.Tap("VideoBooster"));
  UntilOpen(Id::POPUP_AD_REWARD).PressBack();
  UntilOpen(Id::POPUP_TREASURELEVELINFO).Tap("TreasureBoxLevelInfoPopup/UFO");
  EXPECT_TRUE(game.IsShown("VideoBooster/Chosen"));
  // A flag left over from another mode must be cleared when a hunt's match starts.
  Globals().isChallenge = true;
  PressPlay();
  EXPECT_FALSE(Globals().isChallenge);
  // Starting the match uses up the booster noted for level 1, so it cannot be taken along twice.
  EXPECT_EQ(Globals().dicFailedBoosterID_Treasure[1], 0);
  const UserInfo_Jons player = PlayerOnServer();
  EXPECT_EQ(player.ItemCount(ItemId::kUfo), 2);
  // Adding the two stocks shows that neither was charged, whichever of them the video's booster
  // belongs to.
  EXPECT_EQ(player.ItemCount(ItemId::kTurtle) + player.ItemCount(ItemId::kThreeMoves), 6);
}

TEST_F(Hunt, TakesAVideosBoosterAlongAndMayLeaveTheRocketOfABuffBehind) {
  Arrive(2);
  SetStock(ItemId::kThreeMoves, 0);
  for (const auto buff : {LifeManager::Buff::Rocket, LifeManager::Buff::UFO})
    LifeManager::Instance()->GrantBuff(buff, 600);
  // Notes a video's booster for level 2 directly, which spares the test three losses. The report
  // below lists it as TURTLE.
  Globals().dicFailedBoosterID_Treasure[2] = static_cast<int>(AdRewardType::TNT);
  OpenStartDialog();
  // Both buttons get the same tap, but only the rocket stays behind: the report still names the
  // UFO.
  game.Tap("TreasureBoxLevelInfoPopup/Rocket").Tap("TreasureBoxLevelInfoPopup/UFO");
  EXPECT_FALSE(Globals().useRocket);
  PressPlay();
  EXPECT_THAT(ReportedValues("TREASUREHUNT_LEVEL_STARTED_M", "START_ITEM_USED_TYPE"),
              testing::ElementsAre("UFO / TURTLE"));
}

TEST_F(Hunt, TheStartDialogComesBackAfterTheShopAndTheLivesAndBearsAMissingLevel) {
  Arrive(2);
  // With no levels in the list, the dialog has to open without the data of its level.
  NetworkManager::tBoxlevelInfoList().clear();
  SetStock(ItemId::kUfo, 0);
  OpenStartDialog();
  // TNT is chosen first, to see what the detour does to it: after the shop the choice is gone. The
  // UFO leads to the shop because its stock is 0.
  game.Tap("TreasureBoxLevelInfoPopup/TNT").Tap("TreasureBoxLevelInfoPopup/UFO");
  UntilOpen(Id::POPUP_LOBBYITEMSHOP).PressBack();
  UntilOpen(Id::POPUP_TREASURELEVELINFO);
  EXPECT_FALSE(Globals().useTNT);
  // Five removals bring the lives to 0, so Play opens the dialog for lives instead of a match.
  for (int life = 0; life < 5; ++life) LifeManager::Instance()->RemoveOneLife();
  game.Tap("TreasureBoxLevelInfoPopup/Button_Play");
  UntilOpen(Id::POPUP_FREELIFE).PressBack();
  UntilOpen(Id::POPUP_TREASURELEVELINFO);
}

}  // namespace
