/*
 * Plays levels to a win, a loss or an early exit and follows the dialogs from there to the lobby,
 * the next level or another try. The tests keep account of lives, coins, moves, medals and
 * reported results, which must come out right even when a button is hit repeatedly or the server
 * fails. Free offers are switched on or off through the player's data and the globals, which
 * decides the route through the dialogs. A Ref to the old GameManager turns empty once its level
 * is gone, and that is how a new start is recognised.
 */
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "level_under_way.h"
#include "puzzle/dialogs/goal_summary.h"
#include "puzzle/dialogs/quit_popup.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/score_manager.h"
#include "support/reported.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Runs each test three times: with a server that answers, one that refuses and one that is absent.
// The fault is set before the test body begins.
class WithAnyServer : public LevelUnderWay, public testing::WithParamInterface<ServerFault> {
 protected:
  WithAnyServer() { Wire().SetFault(GetParam()); }
  ~WithAnyServer() override {
    // Errors are expected when the server fails, so they are taken off the log here.
    if (!Answers()) TestLog().TakeErrors();
  }
  static bool Answers() { return GetParam() == ServerFault::None; }
};

INSTANTIATE_TEST_SUITE_P(Servers, WithAnyServer,
                         testing::Values(ServerFault::None, ServerFault::Refusal,
                                         ServerFault::Absent));

TEST_P(WithAnyServer, AWinIsReportedOnceAndLeadsToTheLobby) {
  const int lives = Lives();
  PlayUntil(kWins, "LevelClearPopup");
  game.Run(2);
  EXPECT_EQ(game.TextOf("LevelClearPopup/Score"),
            GameUtils::GetCurrencyNumberString(ScoreManager::Instance()->currentScore));
  EXPECT_TRUE(game.IsShown("LevelClearPopup/Star3"));
  EXPECT_FALSE(game.IsShown("LevelClear_Challenge"));
  Hammer("Button_Next");
  game.UntilShown("LoadingScreen").UntilScene("Lobby");
  EXPECT_THAT(Results(), ElementsAre("success 0"));
  EXPECT_EQ(Lives(), lives);
  EXPECT_EQ(GameDataManager::Instance()->GetStarPoint(kLevel), 3);
  // The player moves on to the next level even if the server never confirmed the win.
  game.Until([] { return Player().game_level == kLevel + 1; });
}

TEST_P(WithAnyServer, NextMayStartTheNextLevelForOneLife) {
  // With this option Next goes straight to the following level instead of the lobby.
  NetworkManager::gameOptionList().push_back(
      {.option_id = "skip_lobby_level", .option_value = "2"});
  const int lives = Lives();
  PlayUntil(kWins, "LevelClearPopup");
  const Ref<GameManager> oldPlay = GameManager::Instance();
  Hammer("Button_Next");
  game.Until([&] { return !oldPlay; });
  EXPECT_EQ(Globals().NowPlayLevel, kLevel + 1);
  EXPECT_EQ(Player().game_level, kLevel + 1);
  EXPECT_EQ(Lives(), lives - 1);
  // However often Next was hit, one request goes out and one life is spent.
  EXPECT_EQ(Wire().Sent("game_start").size(), 1);
  WaitForRest(game);
}

TEST_P(WithAnyServer, DecliningToPlayOnLosesTheLevelOnce) {
  const int lives = Lives();
  PlayUntil(kRunsOut, "ComtinuePopup");
  // Puts the offer of moves for an ad between closing this dialog and the loss.
  Globals().isPossibleGet3MoveAd = true;
  game.PressBack().Run(0.5);
  Hammer("ComtinuePopup/Close");
  UntilOpen("ContinueADPopup");
  Hammer("ContinueADPopup/Close");
  game.UntilShown("FailSkip");
  // The blocker is up at this point, but the skip button has to stay within reach.
  EXPECT_TRUE(PopupLayer::IsBlockerShown() && game.CanTap("FailSkip"));
  UntilOpen("LevelFailPopup").PressBack().PressBack().UntilScene("Lobby");
  EXPECT_THAT(Results(), ElementsAre("fail 1"));
  EXPECT_EQ(Lives(), lives - 1);
  EXPECT_EQ(Globals().lastFailedCount, 1);
}

TEST_P(WithAnyServer, QuittingFromThePauseLosesTheLevelOnce) {
  Enter(kGoesOn);
  game.PressBack();
  UntilOpen("InGameOptionPopup");
  Hammer("Button_Quit");
  game.UntilScene("Lobby");
  // A level that is abandoned reports 3, one that ran out of moves reports 1. QuitIdx tells
  // quitting, 1, from restarting, 2.
  EXPECT_THAT(Results(), ElementsAre("fail 3"));
  EXPECT_EQ(Globals().QuitIdx, 1);
}

TEST_P(WithAnyServer, MovesAreGivenOnlyForCoinsThatWereTaken) {
  // Rules out both gifts, the one for early levels and the one given once, so that the moves have
  // to be bought.
  Globals().free_move_level = 0;
  Player().move_once_received = 1;
  const int price =
      GameDataManager::GameData()->FindCatalogueItem(ItemId::kMovePack)->bundle_1_price;
  Wire().latencySeconds = 0.5;
  PlayUntil(kRunsOut, "ComtinuePopup");
  Hammer("NormalButton");
  // A failed purchase must change nothing and lead back to the same dialog. The second try then
  // has to end where the run with a working server does: five moves for one price.
  if (!Answers()) {
    UntilOpen("InGameConnectionLostPopup").PressBack();
    UntilOpen("ComtinuePopup");
    EXPECT_EQ(MovesLeft(), 0);
    EXPECT_EQ(Player().coin, kCoins);
    Wire().SetFault(ServerFault::None);
    Hammer("NormalButton");
  }
  game.Run(4);
  EXPECT_EQ(MovesLeft(), 5);
  EXPECT_EQ(Player().coin, kCoins - price);
  EXPECT_EQ(PlayerOnServer().coin, kCoins - price);
  EXPECT_EQ(GameManager::Instance()->addMoveCnt, 1);
  EXPECT_TRUE(IsAwaitingMove());
}

using Continue = LevelUnderWay;

TEST_F(Continue, IsFreeOnEarlyLevelsAndOnceAfterThem) {
  // The first round is free because the level is within the limit. The second, with the limit one
  // lower, is free because the single gift is still unused. The third time, after the loop, the
  // player has to pay.
  for (const int lastFreeLevel : {kLevel, kLevel - 1}) {
    Globals().free_move_level = lastFreeLevel;
    PlayUntil(kRunsOut, "ComtinuePopup");
    EXPECT_FALSE(game.IsShown("NormalButton"));
    // The second tap lands where the button was and must not add another five moves.
    game.Tap("FreeButton").TapAt(game.Get("FreeButton").ScreenRect().Center()).Run(2);
    EXPECT_EQ(MovesLeft(), 5);
  }
  PlayUntil(kRunsOut, "ComtinuePopup");
  EXPECT_FALSE(game.IsShown("FreeButton"));
  EXPECT_EQ(Player().coin, kCoins);

  game.GoOffline().Tap("NormalButton");
  UntilOpen("InGameConnectionLostPopup").PressBack();
  UntilOpen("ComtinuePopup").GoOnline();
  Player().coin = 0;
  game.Tap("NormalButton");
  EXPECT_TRUE(POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_COINSHOP));
  // Neither the try without a connection nor the one without coins may send a purchase.
  EXPECT_THAT(Wire().Sent("item_buy"), IsEmpty());
}

TEST_F(Continue, UnansweredMovesAskForCoinsOnlyIfTheyWereNotPaid) {
  Globals().free_move_level = 0;
  Player().move_once_received = 1;
  // With Absent the purchase never got through; with LostReply it was paid and the answer was
  // lost.
  for (const ServerFault fault : {ServerFault::Absent, ServerFault::LostReply}) {
    SCOPED_TRACE(static_cast<int>(fault));
    ChangePlayer([](UserInfo_Jons& player) {
      player.coin =
          GameDataManager::GameData()->FindCatalogueItem(ItemId::kMovePack)->bundle_1_price;
    });
    PlayUntil(kRunsOut, "ComtinuePopup");
    Wire().SetFault(fault, "item_buy");
    game.Tap("NormalButton");
    Settle();
    UntilOpen("InGameConnectionLostPopup").PressBack();
    // With no coins left, the second tap can give moves only if the first payment is recognised.
    // In the unpaid round the dialog must stay and the moves remain at 0.
    ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
    Wire().SetFault(ServerFault::None);
    UntilOpen("ComtinuePopup").Tap("NormalButton").Run(2);
    const bool wasPaid = fault == ServerFault::LostReply;
    EXPECT_EQ(MovesLeft(), wasPaid ? 5 : 0);
    EXPECT_EQ(POPUP_DEFINE::IsContain(POPUP_DEFINE::POPUP_CONTINUE), !wasPaid);
    // The unpaid round leaves its dialog behind, which must not reach into the next round.
    POPUP_DEFINE::Clear();
  }
}

TEST_F(Continue, TheGoalsMakeWayForTheCoinCounterAndComeBack) {
  PlayUntil(kRunsOut, "ComtinuePopup");
  EXPECT_EQ(GamePlay::Instance()->TopUIObject->alpha, 0);
  game.Tap("FreeButton").Run(2);
  EXPECT_EQ(GamePlay::Instance()->TopUIObject->alpha, 1);
}

TEST_F(Continue, ComesBackFromTheCoinShopReadyToSpendWhatWasBought) {
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
  Globals().free_move_level = 0;
  Player().move_once_received = 1;
  PlayUntil(kRunsOut, "ComtinuePopup");
  Hammer("NormalButton");
  game.Run(1.5);
  // A starter pack may be offered first; Back leads past it to the coin shop.
  if (game.IsShown("StarterPackPopup/Switch")) game.PressBack();
  UntilOpen("PackageCoinShop")
      .Tap("Coins1/Buy")
      .Step(2)
      .Tap("PaymentSheet/Button_Buy")
      .Run(4)
      .PressBack();
  EXPECT_TRUE(UntilOpen("ComtinuePopup").IsShown("CoinUI"));
  game.Tap("NormalButton").Run(2);
  EXPECT_EQ(MovesLeft(), 5);
  EXPECT_EQ(Player().coin, PlayerOnServer().coin);
  EXPECT_FALSE(game.IsShown("CoinUI"));
  EXPECT_TRUE(game.CanTap("Item2"));
}

TEST(GoalSummary, AlmostThereIsATenthRoundedToEven) {
  // 25 / 10 = 2.5 rounds down to 2 and 35 / 10 = 3.5 rounds up to 4, both to the even neighbour. A
  // goal of 3 would round to 0 but still allows 1.
  for (const auto [required, mostMissing] : {std::pair{10, 1}, {3, 1}, {25, 2}, {35, 4}}) {
    EXPECT_TRUE(GoalSummary::IsAlmostThere(required, mostMissing)) << required;
    EXPECT_FALSE(GoalSummary::IsAlmostThere(required, mostMissing + 1)) << required;
  }
}

using LevelClear = LevelUnderWay;

TEST_F(LevelClear, GoldOnAnOldLevelOffersTheChallengeWhichEarnsCrystal) {
  // Moves the player on so that kLevel counts as an old level. A win on the player's current level
  // shows no challenge button.
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = Globals().challengeLevel; });
  PlayUntil(kWins, "LevelClearPopup");
  const int lives = Lives();
  const Ref<GameManager> oldPlay = GameManager::Instance();
  Hammer("LevelClear_Challenge");
  WaitForRest(game.Until([&] { return !oldPlay; }));
  EXPECT_TRUE(Globals().isChallenge);
  EXPECT_EQ(Lives(), lives - 1);

  MakeMove();
  UntilOpen("LevelClearPopup");
  EXPECT_FALSE(game.IsShown("LevelClear_Challenge"));
  // An ordinary win with gold stores 3; the challenge raises it to 4.
  EXPECT_EQ(GameDataManager::Instance()->GetStarPoint(kLevel), 4);
}

TEST_F(LevelClear, AnUnreadableOptionLeadsToTheLobby) {
  NetworkManager::gameOptionList().push_back(
      {.option_id = "skip_lobby_level", .option_value = "x"});
  PlayUntil(kWins, "LevelClearPopup");
  game.Tap("Button_Next").UntilScene("Lobby");
}

class LevelFail : public LevelUnderWay {
 protected:
  void Lose() {
    UntilOpen("ComtinuePopup").Tap("ComtinuePopup/Close");
    UntilOpen("LevelFailPopup");
  }

  // For 3 medals and 1 more of the buff, which are still flying when it returns.
  void LoseInLeague(int medals) {
    PlayUntil(kRunsOut, "ComtinuePopup");
    Player().game_level = Globals().NowPlayLevel = std::max(20, Globals().leagueStartLevel);
    // Marks the one free life as used, so that Retry without lives leads to the shop.
    Player().life_once_received = 1;
    Player().league_honor_point = medals;
    Client().noLeague = false;
    NetworkManager::leagueHonorPointInfo() = {{.clear_type = 0, .honor_point = 3}};
    LifeManager::Instance()->GrantBuff(LifeManager::Buff::Medal, 600);
    while (Lives() > 0) LifeManager::Instance()->RemoveOneLife();
    Lose();
  }
};

TEST_F(LevelFail, RetryStartsTheLevelAgainForOneLife) {
  const int lives = Lives();
  PlayUntil(kRunsOut, "ComtinuePopup");
  Lose();
  Hammer("Button_Retry");
  const Ref<GameManager> oldPlay = GameManager::Instance();
  UntilOpen("LevelInfoPopup");
  Hammer("LevelInfoPopup/Button_Play");
  WaitForRest(game.Until([&] { return !oldPlay; }));
  // The fresh level starts with its single move again. Two lives are gone by now, one for the loss
  // and one for the new start.
  EXPECT_EQ(MovesLeft(), 1);
  EXPECT_EQ(Lives(), lives - 2);
  EXPECT_THAT(Results(), ElementsAre("fail 1"));
}

TEST_F(LevelFail, TheFirstRetryWithoutLivesIsOnTheHouse) {
  PlayUntil(kRunsOut, "ComtinuePopup");
  while (Lives() > 0) LifeManager::Instance()->RemoveOneLife();
  Lose();
  const Ref<GameManager> oldPlay = GameManager::Instance();
  Hammer("Button_Retry");
  // The one free life has not been used here, unlike in the next test, so Retry brings a gift and
  // not the shop.
  UntilOpen("FreeLifePopup").Tap("Button_OK");
  UntilOpen("LevelInfoPopup").Tap("LevelInfoPopup/Button_Play");
  WaitForRest(game.Until([&] { return !oldPlay; }));
  EXPECT_EQ(LifeManager::Instance()->isFreeLife, 1);
  EXPECT_THAT(Results(), ElementsAre("fail 1"));
}

TEST_F(LevelFail, LivesBoughtForARetryLeadOnToTheLevel) {
  PlayUntil(kRunsOut, "ComtinuePopup");
  Player().life_once_received = 1;
  while (Lives() > 0) LifeManager::Instance()->RemoveOneLife();
  Lose();
  const Ref<GameManager> oldPlay = GameManager::Instance();
  Hammer("Button_Retry");
  UntilOpen("LifeShopPopup").Tap("Button_RefillLives").Run(4);
  UntilOpen("LevelInfoPopup").Tap("LevelInfoPopup/Button_Play");
  WaitForRest(game.Until([&] { return !oldPlay; }));
  // The shop fills the lives up to five and the new start takes one.
  EXPECT_EQ(Lives(), 4);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

TEST_F(LevelFail, MedalsAreCreditedOnceAcrossAVisitToTheLivesShop) {
  LoseInLeague(10);
  // The medals are still in flight, so neither the balance nor the report includes them.
  EXPECT_EQ(Player().league_honor_point, 10);
  EXPECT_THAT(ReportedValues("MEDAL_POINT_EARNED_M", "PLAYER_MEDAL_BALANCE_BEFORE_EVENT"),
              ElementsAre("10"));
  game.Tap("Button_Retry");
  UntilOpen("LifeShopPopup").PressBack();
  UntilOpen("LevelFailPopup").Run(3);
  // 10 + 3 + 1 = 14. The visit to the shop must neither lose the medals nor credit them again.
  EXPECT_EQ(Player().league_honor_point, 14);
}

TEST_F(LevelFail, MedalsThatThePlayersRecordBringsBeforeTheyLandAreCountedOnce) {
  LoseInLeague(10);
  // This balance already includes the four medals in flight; adding them on landing would give 18.
  Client().SetUserInfo({{"league_honor_point", "14"}});
  game.Run(3);
  EXPECT_EQ(Player().league_honor_point, 14);
}

using Pausing = LevelUnderWay;

TEST_F(Pausing, LosingFocusStopsTimeUntilThePlayerResumes) {
  Enter(kGoesOn);
  // The comma makes the loss of focus come first, so the time is read with the game already
  // stopped. Regaining focus does not set it going again; that takes Resume.
  const double stopped = (game.LoseFocus(), GameTime());
  game.Run(1).RegainFocus().Run(1).Tap("Hints");
  EXPECT_EQ(GameTime(), stopped);
  // The switch for hints has to work while time stands still.
  EXPECT_FALSE(Globals().isHint);
  EXPECT_EQ(LocalDataManager::GetHintData(), 1);
  game.Tap("Pause_Resume").Run(0.5);
  MakeMove();
  WaitForRest(game);
  EXPECT_EQ(MovesLeft(), 8);
}

TEST_F(Pausing, RestartingInMidCascadeIsALossAndNothingElse) {
  Enter(kWins);
  MakeMove();
  // Ten steps after the winning move its cascade is still running when the game pauses. It must
  // not go on to a win behind the restart, so the 15 seconds below give one time to show up.
  game.Step(10).LoseFocus().RegainFocus().Step();
  Hammer("Pause_Restart");
  UntilOpen("LevelInfoPopup").LoseFocus().RegainFocus().Run(15);
  EXPECT_FALSE(game.IsShown("LevelClearPopup/Switch"));
  EXPECT_FALSE(game.IsShown("InGameOptionPopup/Switch"));
  EXPECT_THAT(Results(), ElementsAre("fail 3"));
  EXPECT_EQ(Globals().QuitIdx, 2);
}

TEST_F(Pausing, TheQuitConfirmationLeadsFromALevelToTheLobby) {
  Enter(kGoesOn);
  QuitPopup::Instance()->ShowPopup();
  UntilOpen("QuitPopup");
  Hammer("Button_Quit");
  game.UntilScene("Lobby");
}

}  // namespace
