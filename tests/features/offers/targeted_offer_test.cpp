/*
 * Plays the targeted offer popup through taps on a simulated game and checks its prices, payouts,
 * reports and whether it comes back. Most tests let a support helper bring up an offer, then buy,
 * claim or close it, let time run and compare what the player holds; tests with unusual data hand
 * a package straight to the manager through Show. A server fault is armed before the request it
 * should hit. The check for the next start restarts the game itself, so its place among the other
 * checks decides which session they look at.
 */
#include "features/store/offers/show_before_coinshop.h"
#include "lobby/meta_contents_manager.h"
#include "offer_game.h"

namespace {

constexpr const char* kDialog = "OptimoveTargetingPopup/Main";
constexpr const char* kClaim = "OptimoveTargetingPopup/Claim";
constexpr const char* kClose = "OptimoveTargetingPopup/Close";
constexpr const char* kConversion = "OPTIMOVE_OFFER_CONVERSION_RATE_M";

class TargetedOffer : public OfferGame {
 protected:
  static OptimoveTargeting::Manager& Manager() {
    return MetaContentsManager::Instance()->optimoveManager;
  }
  static bool ComesBeforeShop() {
    return Globals().showBeforeCoinshop->IsExist(Id::POPUP_OPTIMOVE_TARGETING);
  }
  // Restarts the game as a side effect. An offer that waits in the popup list behind another
  // dialog counts as coming too.
  bool ComesAtTheNextStart() {
    game.Restart();
    return BootToLobby().IsShown(kDialog) || Id::IsContain(Id::POPUP_OPTIMOVE_TARGETING);
  }
  // In place of the one that the server has sent.
  Game& Show(const PackageList_Json& package, OptimoveExposeInfo info = {}) {
    // The server and the device get the same package, so a claim finds on the server what the
    // popup shows.
    ServerCatalogue().ev_optimove_expose_list = {package};
    // Overrides what the caller passed, so an offer given here has not run out.
    info.pack_remain_time = 600;
    Manager().Initialize(info, {package});
    Manager().ShowPopup();
    return game.Run(1);
  }
};

TEST_F(TargetedOffer, EachPackageIsBoughtOnce) {
  const struct {
    Offer offer;
    const char *original, *sale;
    // Coins and guns are gains from the purchase, while lives are seconds of unlimited play: 7200
    // is two hours.
    int coins, lives, guns;
  } cases[] = {{Offer::Coins, "USD 4.98", "USD 2.99", 230, 0, 0},
               {Offer::Toolbox, "USD 19.98", "USD 9.99", 900, 0, 5},
               {Offer::CoinsAndLives, "USD 9.98", "USD 4.99", 500, 7200, 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.sale);
    StartWithOffer(game, c.offer, kPlayer);
    const int guns = Player().ItemCount(ItemId::kPunchGun);
    EXPECT_EQ(game.TextOf("OriginalPrice"), c.original);
    EXPECT_EQ(game.TextOf("SalePrice"), c.sale);
    EXPECT_EQ(game.TextOf("PackageTab/Coins"), std::to_string(c.coins));
    // Cancelling the payment and pressing back must both leave the offer open, because the
    // purchase that follows taps the same button.
    game.Tap(kClaim).Step(2).Tap("PaymentSheet/Button_Cancel").Run(1).PressBack().Run(1);
    PayFor(game, kClaim).Run(1);

    EXPECT_FALSE(game.IsShown(kDialog));
    ExpectCoins(c.coins);
    EXPECT_EQ(SecondsOfLives(), c.lives);
    EXPECT_EQ(Player().ItemCount(ItemId::kPunchGun), guns + c.guns);
    // The click is listed once although the button was tapped for the cancelled payment and again
    // for the real one.
    EXPECT_EQ(ReportedValues(kConversion, "PURCHASE_STEP_REACHED"),
              (Texts{"2. Clicked Purchase Button", "3. Purchased"}));
    EXPECT_EQ(ReportedValues("OPTIMOVE_OFFER_PURCHASED_M", "PRODUCT_CODE").size(), 1u);
    EXPECT_FALSE(ComesBeforeShop());
    // This restarts the game, so the shop is checked once in the session of the purchase and once
    // in the next.
    EXPECT_FALSE(ComesAtTheNextStart());
    EXPECT_FALSE(ComesBeforeShop());
    game.Restart();
  }
}

TEST_F(TargetedOffer, ComesBackUnlessItIsShownOnceOrHasEnded) {
  StartWithOffer(game, Offer::Coins, kPlayer).Tap(kClose).Run(1);
  EXPECT_EQ(ReportedValues(kConversion, "PURCHASE_STEP_REACHED"), Texts{"1. Popup Opened"});
  EXPECT_FALSE(ComesAtTheNextStart());

  StartWithOffer(game.Restart(), Offer::CoinsAndLives, kPlayer).PressBack().Run(1);
  EXPECT_TRUE(ComesAtTheNextStart());
  // Enough time passes here for the offer to end; until then, closing it did not stop it from
  // returning.
  game.Restart(25);
  EXPECT_FALSE(ComesAtTheNextStart());
  EXPECT_FALSE(ComesBeforeShop());
}

TEST_F(TargetedOffer, StandsBeforeTheShopInTheLobbyAndInALevel) {
  ReturnToMap(StartWithOffer(game, Offer::CoinsAndLives, kPlayer));
  game.Tap("CoinUI").Run(1).Tap(kClose).UntilShown("PackageCoinShop/Main");
  GoOnTo(game, 18);
  // Queues the shop directly, as a level would have it, and the offer must still step in front.
  Id::Add(Id::POPUP_COINSHOP);
  PayFor(game.Run(1), kClaim).UntilShown("PackageCoinShop/Main");
  ExpectCoins(500);
}

TEST_F(TargetedOffer, ABonusIsClaimedOnceWhateverIsPressed) {
  ReturnToMap(StartAsReturningPlayer(game, kPlayer));
  GoOnTo(game, 18);
  Wire().isRecording = true;
  Show({.pid = 210, .package_type = 4, .bundle_1_id = 9, .bundle_1_cnt = 3605},
       {.is_before_coinshop = 1});
  EXPECT_EQ(game.TextOf("BonusTab/Coins"), "3,605");
  // Taken while the button is in place, since the later tap lands during the closing, when the
  // path may no longer be tappable.
  const Vec2 claim = game.Get(kClaim).ScreenRect().Center();
  // Closing a bonus claims it as well, so these three presses could pay three times; one request
  // and one payout are expected.
  game.Tap(kClose).Run(0.5).TapAt(claim).PressBack();
  EXPECT_EQ(Player().coin, kCoins) << "until the coins have landed";
  game.Run(3);
  ExpectCoins(3605);
  EXPECT_EQ(Wire().Sent("set_ev_optimove_bonus").size(), 1u);
  EXPECT_EQ(ReportedValues("OPTIMOVE_REWARD_CLAIMED_M", "PRODUCT_CODE"), Texts{"210"});
  EXPECT_FALSE(game.IsShown(kDialog));
  EXPECT_FALSE(ComesBeforeShop());
}

TEST_F(TargetedOffer, AnUnansweredClaimCanBeRepeatedOrLeftAndPaysOnce) {
  StartWithOffer(game, Offer::CoinBonus, kPlayer);
  Wire().SetFault(ServerFault::LostReply, "optimove_bonus");
  game.Tap(kClaim);
  EXPECT_TRUE(UntilAnswered().IsShown("Failure"));
  Wire().SetFault(ServerFault::None);
  game.Tap(kClaim).Run(3);
  ExpectCoins(25);
  EXPECT_FALSE(ComesAtTheNextStart());

  StartWithOffer(game.Restart(), Offer::LifeBonus, kPlayer);
  EXPECT_TRUE(ComesAtTheNextStart()) << "seen, but not claimed";
  BackOutTo(game, "OptimoveTargetingPopup");
  Wire().SetFault(ServerFault::LostReply, "optimove_bonus");
  game.Tap(kClose);
  // After a failed claim the second close lets the player leave, still without the lives.
  EXPECT_FALSE(UntilAnswered().Tap(kClose).Run(1).IsShown(kDialog));
  EXPECT_EQ(SecondsOfLives(), 0);
  // The first start delivers the claim left open, and the second shows that it is not paid again:
  // 3600 both times.
  for (int start = 0; start < 2; ++start) {
    EXPECT_FALSE(ComesAtTheNextStart());
    EXPECT_EQ(SecondsOfLives(), 3600);
  }
}

TEST_F(TargetedOffer, RefusalsAfterAnUnansweredClaimDoNotEndIt) {
  StartWithOffer(game, Offer::LifeBonus, kPlayer);
  Wire().SetFault(ServerFault::LostReply, "optimove_bonus");
  game.Tap(kClaim);
  // Armed after the tap, so the refusals follow a claim whose reply was lost and which may have
  // been paid already.
  Wire().SetFault(ServerFault::Refusal, "optimove_bonus");
  EXPECT_TRUE(UntilAnswered().IsShown("Failure"));
  game.Restart();
  Wire().SetFault(ServerFault::Refusal, "optimove_bonus");
  BootToLobby();
  EXPECT_EQ(SecondsOfLives(), 0);
  // The restart inside this check brings the hour of lives: 0 before it, 3600 after.
  EXPECT_FALSE(ComesAtTheNextStart());
  EXPECT_EQ(SecondsOfLives(), 3600);
}

TEST_F(TargetedOffer, APaymentArrivesAfterTheOfferHasEnded) {
  StartWithOffer(game, Offer::CoinsAndLives, kPlayer);
  Wire().SetFault(ServerFault::Timeout, "buy_package");
  // The crash comes before the purchase is confirmed, and the game starts again when the offer is
  // over; the payment must still be delivered.
  PayFor(game, kClaim).Crash().Restart(30);
  BootToLobby();
  ExpectCoins(500);
  EXPECT_EQ(SecondsOfLives(), 7200);
}

TEST_F(TargetedOffer, OddDataOffersNothingWrong) {
  ReturnToMap(StartAsReturningPlayer(game, kPlayer));
  // With a discount tag of 100 the original price is left out, but the popup still opens and can
  // be closed.
  Show({.pid = 210, .coin = 5, .price = 199, .discountrate_tag = 100});
  EXPECT_FALSE(game.IsShown("OriginalPrice"));
  game.Tap(kClose).Run(1);
  EXPECT_FALSE(Show({.pid = 211, .coin = 5, .price = 123}).IsShown(kClaim));
  // A price that cannot be sold must leave exactly one error, which names it.
  EXPECT_THAT(TestLog().TakeErrors(), testing::ElementsAre(testing::HasSubstr("price:123")));
}

TEST_F(TargetedOffer, IsDueAgainAfterSoManyCountedPlays) {
  ReturnToMap(StartAsReturningPlayer(game, kPlayer));
  Show({.pid = 210, .coin = 5, .price = 199}, {.is_view = 1, .show_playcount = 2});
  // With a play count of 2, the first play is too early, the second is due, and the third is only
  // one play after the last showing.
  for (const bool isDue : {false, true, false}) {
    Manager().IncreasePlayCount();
    EXPECT_EQ(game.Load("Lobby").Run(1).IsShown(kDialog), isDue);
    ReturnToMap(game);
  }
}

}  // namespace
