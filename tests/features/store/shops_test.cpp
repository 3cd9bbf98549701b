// The shops in the real lobby and in a real level, by tapping.
#include "core/local_data_manager.h"
#include "features/store/coin_shop_popup.h"
#include "features/store/iap_fail_popup.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/show_before_coinshop.h"
#include "features/store/package_coin_shop.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "standins/store/stand_in_store.h"
#include "support/feature_test.h"
#include "support/payments.h"
#include "support/play.h"
#include "support/quiet_lobby.h"
#include "support/videos.h"

namespace {

using Id = POPUP_DEFINE;

// The popup's state is reached before it has settled, so another 0.8 passes before the caller taps
// anything.
Game& UntilOpen(Game& game, int id) {
  return game.Until([id] { return Id::GetNowPopupState() == id; }, 5).Run(0.8);
}

void SetCoins(int coins) {
  ChangePlayer([coins](UserInfo_Jons& player) { player.coin = coins; });
}

// Stands in a quiet lobby with no coins, so a balance in a test is easy to trace to what was
// bought there. At level 10 no starter pack is offered, which would otherwise come up before the
// coin shop.
class Shops : public FeatureTest {
 protected:
  static constexpr int kLevelWithoutStarterPack = 10;

  Shops() {
    OpenQuietLobby(game, kLevelWithoutStarterPack);
    SetCoins(0);
  }

  Game& Open(int id) {
    Id::Add(id);
    return UntilOpen(game, id);
  }
};

TEST_F(Shops, CoinsAndBundlesAreBoughtAndAPayerThenSeesEverything) {
  UntilOpen(game.Tap("CoinUI"), Id::POPUP_COINSHOP);
  EXPECT_FALSE(game.IsShown("Package16"));
  EXPECT_EQ(game.TextOf("Coins2/Buy"), "$2.99");
  PayFor(game, "Coins2/Buy");
  EXPECT_EQ(Player().coin, 110);
  EXPECT_EQ(LocalDataManager::GetPurchaseReportCoin(), 2);
  EXPECT_EQ(Globals().positionList, 4);

  // Package16 is behind the More button for someone who had not paid when the shop opened; at the
  // end it shows without More. It adds 6400 coins to the 110.
  PayFor(game.Tap("Shop_Button_More").Step(2), "Package16/Buy");
  EXPECT_TRUE(Globals().didCLickMoreButton);
  EXPECT_EQ(Player().coin, 6510);
  EXPECT_EQ(LifeManager::Instance()->freeFeedTime, 86400);
  EXPECT_FALSE(ReceiptStash::Instance()->IsReceiptExist());
  game.Tap("PackageCoinShop/Close");
  ExpectScreenIsFree();

  UntilOpen(game.Tap("CoinUI"), Id::POPUP_COINSHOP);
  EXPECT_TRUE(game.CanTap("Package16/Buy"));
}

TEST_F(Shops, ACancelledOrDeclinedPaymentChargesNothing) {
  Open(Id::POPUP_COINSHOP).Tap("Coins1/Buy").Step(2).PressBack().Run(0.8);
  EXPECT_EQ(game.TextOf("IAPFailPopup/Description"), Tr("Popup_Description_Payment_Failed_1"));
  game.PressBack().Run(0.8);

  Service<StandInStore>().purchaseFailure = PurchaseFailureReason::PaymentDeclined;
  game.Tap("Package12/Buy").UntilShown("IAPFailPopup/Main");
  // A close that arrives just as the popup comes up must not break it: its OK button still has to
  // work afterwards.
  IAPFailPopup::Instance()->OnClose();
  game.Run(0.8).Tap("IAPFailPopup/Button_OK").Run(0.8).PressBack();
  ExpectScreenIsFree();
  EXPECT_EQ(StandInStore::PaymentCount(), 0);
  EXPECT_EQ(PlayerOnServer().coin, 0);
}

TEST_F(Shops, RowsThatTheServerGotWrongAreLeftOut) {
  // Pack 9 and package 3 stand in the rows but in neither list, since the packages are cleared and
  // the coins cut to two. Pack 1 remains, and pack 2 is reached through More.
  NetworkManager::shopListInfo() = {{{.cid = 9}, {.cid = 1, .coin = 60}}, {{.pid = 3}}};
  NetworkManager::packageList().clear();
  NetworkManager::coinList().resize(2);
  EXPECT_TRUE(Open(Id::POPUP_COINSHOP).CanTap("Coins1/Buy"));
  EXPECT_TRUE(game.Tap("Shop_Button_More").Step(2).CanTap("Coins2/Buy"));
}

TEST_F(Shops, OffersComeBeforeTheShopEachInItsScene) {
  ShowBeforeCoinshop& offers = *Globals().showBeforeCoinshop;
  offers.AddPopup(Id::POPUP_EVENT_SALE, USE_POPUP_TYPE::LOBBY_ONLY);
  offers.AddPopup(Id::POPUP_OPTIMOVE_TARGETING, USE_POPUP_TYPE::ALL);
  offers.AddPopup(Id::POPUP_NOTICE, USE_POPUP_TYPE::INGAME_ONLY);
  // The first pass fails because offers are waiting, and it queues them ahead of the shop, not in
  // the order they were added. The notice is meant for levels and is left out in the lobby. With
  // nothing left the second pass succeeds.
  EXPECT_FALSE(PopupManager::PassCoinShopGate());
  for (const int id : {Id::POPUP_OPTIMOVE_TARGETING, Id::POPUP_EVENT_SALE, Id::POPUP_COINSHOP}) {
    EXPECT_EQ(Id::GetNextPopup(), id);
  }
  EXPECT_TRUE(PopupManager::PassCoinShopGate());
}

TEST_F(Shops, TheCallerHearsOfTheCloseOnlyAfterTheVideoOffer) {
  StartAds(game);
  Outcome closed;
  PackageCoinShop::Instance()->ShowPopup(closed.Success());
  UntilOpen(game.Run(0.8).Tap("PackageCoinShop/Close"), Id::POPUP_COINSHOP_AD);
  // The shop is closed, but the video offer follows it, and the caller must not go on underneath.
  EXPECT_EQ(closed.successes, 0);
  game.Tap("CoinShopADPopup/Close");
  ExpectScreenIsFree();
  EXPECT_EQ(closed.successes, 1);
}

TEST_F(Shops, ThePlainShopPaysForAVideoAndSellsCoins) {
  // Zero selects CoinShopPopup in place of PackageCoinShop.
  Globals().showNewCoinShop = 0;
  StartAds(game);
  WatchVideoToItsEnd(Open(Id::POPUP_COINSHOP).Tap("FreeCoins/Common_Free"));
  UntilOpen(UntilOpen(game, Id::POPUP_AD_REWARD).Tap("AdRewardPopup/Close"), Id::POPUP_COINSHOP);
  EXPECT_FALSE(game.IsShown("FreeCoins/Common_Free"));
  PayFor(game, "CoinShopPopup/Coins5/Buy").Run(2);
  EXPECT_EQ(Player().coin, Globals().ad_coin_reward + 1100);
  EXPECT_EQ(PlayerOnServer().coin, Player().coin);
}

TEST_F(Shops, ASalePackIsSoldOnlyIfTheStoreKnowsIt) {
  NetworkManager::coinSaleInfo().remain_time = 60;
  ServerCatalogue().coinSaleList =
      NetworkManager::coinSaleList() = {{.cid = 1, .coin = 90, .ori_coin = 60}};
  InGameCoinShopPopup::Instance()->ShowPopup();
  // The store does not stock the sale product yet, so this tap ends in the failure popup. Once it
  // is stocked the same button sells 90 coins, not the 60 of ori_coin.
  game.Run(0.8).Tap("Coins1/Buy").Run(0.8).Tap("IAPFailPopup/Button_OK").Run(0.8);
  Service<StandInStore>().Stock("fw_coin_60_sale", 199);
  PayFor(game, "Coins1/Buy");
  EXPECT_EQ(Player().coin, 90);
}

TEST_F(Shops, TheStarterPackIsOfferedOnceADayToThoseWhoQualify) {
  // Asking uses up the day's offer, so a second call gives false until InitOneDaySPData resets the
  // day. Level 10 is too low, 35 is enough, and a payer gets none even on a fresh day.
  const auto isOffered = [] {
    Client().CheckOneDayStarterPack();
    return Id::GetNextPopup() == Id::POPUP_STARTERPACK;
  };
  Globals().isCheckedGameStartUpPopup = true;
  EXPECT_FALSE(isOffered());
  Player().game_level = 35;
  EXPECT_TRUE(isOffered());
  EXPECT_FALSE(isOffered());
  LocalDataManager::InitOneDaySPData();
  Player().pay_count = 1;
  EXPECT_FALSE(isOffered());
}

TEST_F(Shops, AShortageLeadsThroughTheOffersAndBackToTheBooster) {
  ChangePlayer([](UserInfo_Jons& player) { player.game_level = 40; });
  SetStock(ItemId::kUfo, 0);
  // One coin short: Bundle2 costs 45. Level 40 with no payment qualifies for the starter pack, so
  // that comes first, then the coin shop, then the booster again; 44 + 160 - 45 = 159 coins
  // remain.
  SetCoins(44);
  ItemShopPopup::Instance()->CurrentItem = ItemId::kUfo;
  UntilOpen(Open(Id::POPUP_LOBBYITEMSHOP).Tap("Bundle2/Buy"), Id::POPUP_STARTERPACK);
  EXPECT_EQ(Client().popupLocation, 4);
  UntilOpen(PayFor(game, "StarterPackPopup/Buy"), Id::POPUP_COINSHOP).PressBack();
  UntilOpen(game, Id::POPUP_LOBBYITEMSHOP).Tap("Bundle2/Buy");
  ExpectScreenIsFree();
  EXPECT_EQ(Player().ItemCount(ItemId::kUfo), 5);
  EXPECT_EQ(Player().coin, 44 + 160 - 45);
}

TEST_F(Shops, ARefusedBoosterCanBeAskedForAgain) {
  SetCoins(10);
  ItemShopPopup::Instance()->CurrentItem = ItemId::kUfo;
  Wire().SetFault(ServerFault::Refusal, "item_buy");
  UntilOpen(Open(Id::POPUP_LOBBYITEMSHOP).Tap("Bundle1/Buy"), Id::POPUP_CONNECTION).PressBack();
  Wire().SetFault(ServerFault::None);
  // Bundle1 costs all 10 coins, so had the refused try been charged, this one could not be paid.
  UntilOpen(game, Id::POPUP_LOBBYITEMSHOP).Tap("Bundle1/Buy");
  ExpectScreenIsFree();
  EXPECT_EQ(Player().coin, 0);
}

TEST_F(Shops, ARecommendedBoosterIsBoughtAndChosen) {
  for (const int iid : {ItemId::kUfo, ItemId::kTurtle, ItemId::kThreeMoves}) SetStock(iid, 0);
  SetCoins(50);
  Open(Id::POPUP_ITEMRECOMMEND).Tap("InGameItemRecommedPopup/Buy");
  ExpectScreenIsFree();
  EXPECT_LT(Player().coin, 50);
  // Which of the three is recommended is left open; what matters is that one is chosen for use,
  // and no other.
  EXPECT_EQ(Globals().is_use_move_item + Globals().is_use_ufo_item + Globals().is_use_turtle_item,
            1);
}

TEST(ShopsInALevel, AnEmptyItemButtonLeadsToCoinsAndThenToTheItem) {
  const auto prepare = [] {
    ChangePlayer([](UserInfo_Jons& player) { player.game_level = 15; });
    SetStock(ItemId::kPunchGun, 0);
    SetCoins(0);
  };
  auto game = Play(Board("R R B R / G Y R G"), {.isSignedIn = true, .prepare = prepare});
  UntilOpen(game.Tap("Item2"), Id::POPUP_INGAMEITEMSHOP).Tap("Bundle2/Buy");
  PayFor(UntilOpen(game, Id::POPUP_COINSHOP), "Coins1/Buy").Tap("PackageCoinShop/Close");
  UntilOpen(game, Id::POPUP_INGAMEITEMSHOP).Tap("Bundle2/Buy").Run(1);
  EXPECT_EQ(game.TextOf("Item2/Count"), "5");
  // Coins1 brings 60 and Bundle2 costs 36.
  EXPECT_EQ(Player().coin, 24);
  EXPECT_FALSE(PopupLayer::IsBlockerShown());
}

}  // namespace
