/*
 * Covers two offers around a level: a booster as it starts, paid with a video or coins, and three
 * more moves when the moves run out. Each fixture plays a fixed board up to the point where its
 * offer appears, and the tests then answer it in different ways. Success is measured by the moves
 * on the board and by the coins, on the client and on the server. Faults are set on the wire
 * before the tap that they are meant to hit.
 */
#include "lobby/meta_contents_manager.h"
#include "net/unanswered_play.h"
#include "support/online_game.h"
#include "support/play.h"
#include "support/videos.h"
#include "ui/popup_define.h"
#include "ui/popup_layer.h"

namespace {

// Must match the moves given in the board of BoosterOffer, as MovesGained subtracts it.
constexpr int kMoves = 20;
constexpr int kPurse = 10;

InGameBoosterAdManager& Offer() { return MetaContentsManager::Instance()->ingameAdBoosterManager; }

// Every draw is the booster that adds three moves.
void BeOldHand() {
  ChangePlayer([](UserInfo_Jons& player) {
    player.reg_since_ago = 30;
    player.coin = kPurse;
  });
  NetworkManager::adRewardTable() = {{.type = 1, .rid = "0", .count = "1", .rate = "1"}};
  // The last number is the lowest level that gets the offer. The middle one spaces the offers by
  // starts; with 0 the offer comes at the first start.
  Offer().Initialize(0, 0, 15);
}

class BoosterOffer : public testing::Test {
 protected:
  Game& UntilOffered(bool hasVideos = true) {
    StartAds(game, hasVideos);
    return game.UntilShown("InGameStartBooster").Run(0.8);
  }
  // Waits until the player could move, which also shows that the level was not left hanging. Then
  // it checks that no blocker or dialog remains and returns the moves beyond the 20 of the board.
  int MovesGained() {
    game.Run(4).Until(IsAwaitingMove, 10);
    EXPECT_FALSE(PopupLayer::IsBlockerShown());
    EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
    return game.MovesLeft() - kMoves;
  }

  // The offer comes before the first turn, so waiting for that turn here would miss it. The player
  // is prepared before the level starts, since the offer is decided then.
  PlayedLevel game = Play(Board("R R B R / G Y R G / moves 20"),
                          {.isSignedIn = true, .prepare = BeOldHand, .waitsForFirstTurn = false});
};

TEST_F(BoosterOffer, IsOnlyForOldHandsWhoHaveNeverPaid) {
  EXPECT_TRUE(Offer().IsBoosterAvailable(15));
  EXPECT_FALSE(Offer().IsBoosterAvailable(14));
  for (const auto& [field, value] : {std::pair{&UserInfo_Jons::reg_since_ago, 29},
                                     {&UserInfo_Jons::pay_count, 1},
                                     {&UserInfo_Jons::game_level, 14}}) {
    // Each field is put back before the next one, so every refusal has a single cause: 29 days
    // instead of 30, one payment, or level 14 instead of 15.
    const int before = std::exchange(Player().*field, value);
    EXPECT_FALSE(Offer().IsBoosterAvailable(15));
    Player().*field = before;
  }
}

TEST_F(BoosterOffer, ComesWithEveryFifthStart) {
  StartAds(game);
  Offer().Initialize(0, 5, 15);
  for (int start = 1; start <= 10; ++start) {
    game.Load("GamePlay").Run(2);
    // Of ten starts, the fifth and the tenth bring the offer.
    EXPECT_EQ(game.IsShown("InGameStartBooster"), start % 5 == 0) << start;
  }
}

TEST_F(BoosterOffer, AVideoHoldsTheSlideAndPays) {
  // With one ad left, the offer must be gone after this video, as the last check shows.
  Offer().SetReaminAdCount(1);
  // The video stays open for 6 seconds before it is watched to its end, so the slide has to wait
  // for it.
  UntilOffered().Tap("Button_WatchVideo").Run(6);
  WatchVideoToItsEnd(game);
  EXPECT_EQ(MovesGained(), 3);
  EXPECT_FALSE(Offer().IsBoosterAvailable(15));
}

TEST_F(BoosterOffer, CoinsAreTakenOnceAndSkipWaitsForTheAnswer) {
  UntilOffered();
  // A second of delay keeps the purchase unanswered while the second tap and the skip arrive. Both
  // must do nothing: the moves come and 3 coins are taken once, 10 - 3 = 7.
  Wire().latencySeconds = 1;
  const Vec2 buy = game.Get("BuyBooster").ScreenPosition();
  game.TapAt(buy).TapAt(buy).TapAt(game.Get("Button_Booster_Offer_Skip").ScreenPosition());
  EXPECT_EQ(MovesGained(), 3);
  EXPECT_EQ(Player().coin, kPurse - 3);
  EXPECT_EQ(PlayerOnServer().coin, kPurse - 3);
}

TEST_F(BoosterOffer, ARefusalCostsAndGivesNothing) {
  Wire().SetFault(ServerFault::Refusal, "game_booster_view_ad");
  UntilOffered().Tap("BuyBooster");
  EXPECT_EQ(MovesGained(), 0);
  EXPECT_EQ(Player().coin, kPurse);
}

TEST_F(BoosterOffer, OneThatWasPaidForButNeverCameIsFreeTheNextTime) {
  // The server takes the 3 coins, but the client does not learn of it and adds no moves.
  Wire().SetFault(ServerFault::LostReply, "game_booster_view_ad");
  UntilOffered().Tap("BuyBooster").Until([] { return !Client().isNetWorking; });
  EXPECT_EQ(MovesGained(), 0);
  EXPECT_EQ(PlayerOnServer().coin, kPurse - 3);

  Wire().SetFault(ServerFault::None);
  // With an empty purse the booster can be had only if the server still knows of the earlier
  // payment. A balance of 0 at the end shows that nothing was charged again.
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
  game.Load("GamePlay");
  UntilOffered().Tap("BuyBooster");
  EXPECT_EQ(MovesGained(), 3);
  EXPECT_EQ(Player().coin, 0);
  EXPECT_EQ(PlayerOnServer().coin, 0);
}

TEST_F(BoosterOffer, OfflineTheLevelStartsAfterTheNotice) {
  // The notice about the connection has to be closed before the level goes on.
  UntilOffered().GoOffline().Tap("BuyBooster").Run(1).PressBack();
  EXPECT_EQ(MovesGained(), 0);
}

TEST_F(BoosterOffer, ANoticeThatOutlastsTheSlideLeavesNoBlocker) {
  // After 7 seconds the slide is over while the notice is still open, so closing the notice must
  // not rely on the slide to clear the screen.
  UntilOffered(false).Run(7).Tap("AdExhaustedPopup/Button_OK");
  EXPECT_EQ(MovesGained(), 0);
}

TEST_F(BoosterOffer, CanBeSkippedAfterAVisitToTheCoinShop) {
  // Without coins, a tap on the booster leads to the shop instead of buying.
  ChangePlayer([](UserInfo_Jons& player) { player.coin = 0; });
  for (const bool isAgain : {false, true}) {
    // As after a purchase that never reached the server.
    if (isAgain) UnansweredPlay::KeptHashOf(UnansweredPlay::Purchase::StartBooster);
    game.Load("GamePlay");
    UntilOffered().Tap("BuyBooster").Run(1);
    // Two dialogs lie between the player and the offer, so Back is pressed twice.
    for (int dialogs = 0; dialogs < 2; ++dialogs) game.PressBack().Run(1.5);
    game.Tap("Button_Booster_Offer_Skip");
    EXPECT_EQ(MovesGained(), 0);
  }
}

class ThreeMoreMoves : public testing::Test {
 protected:
  // One move cannot collect 90 reds, so the swipe is sure to end in a loss. The first dialog has
  // to be turned down before the video offer appears.
  Game& UntilOffered(bool hasVideos = true) {
    StartAds(game, hasVideos);
    game.Swipe({2, 1}, Up).UntilShown("ComtinuePopup/Close").Run(1).Tap("ComtinuePopup/Close");
    return game.UntilShown("ContinueADPopup/Close").Run(1);
  }

  PlayedLevel game =
      Play(Board("R R B Y / G Y R G / B G B B / moves 1 / goals red 90"), {.isSignedIn = true});
};

TEST_F(ThreeMoreMoves, ComeWithAWholeVideoEvenIfThePlayerTapsCloseAtItsEnd) {
  UntilOffered().Tap("Button_WatchVideo");
  // A video closed early earns nothing but leaves the offer open, so the same button can be tapped
  // again.
  CloseVideoEarly(game);
  game.Tap("Button_WatchVideo")
      .UntilShown("AdCard/Button_Continue")
      .PressBack()
      .Tap("ContinueADPopup/Close");
  game.Run(1).Until(IsAwaitingMove, 10).Run(2);
  EXPECT_EQ(game.MovesLeft(), 3);
  EXPECT_FALSE(POPUP_DEFINE::IsDisplayed());
}

TEST_F(ThreeMoreMoves, WithoutVideosThePlayerIsToldAndCanGiveUp) {
  UntilOffered(false).Tap("Button_WatchVideo").Run(2).Tap("AdExhaustedPopup/Button_OK").Run(2);
  // Once the notice is closed the offer is still there, and turning it down ends in the lost
  // level.
  game.Tap("ContinueADPopup/Close").UntilShown("LevelFailPopup/Main");
}

}  // namespace
