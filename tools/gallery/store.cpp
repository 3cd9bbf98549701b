#include "features/ads/ad_manager.h"
#include "features/store/coin_shop_popup.h"
#include "features/store/iap_fail_popup.h"
#include "features/store/item_shop_popup.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/package_coin_shop.h"
#include "features/store/products.h"
#include "gallery.h"
#include "net/network_manager.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "standins/store/stand_in_store.h"
#include "support/quiet_lobby.h"
#include "ui/widgets/scroll_view.h"

namespace {

void EnterStore(Game& game) {
  OpenQuietLobby(game, 40);
  AdManager::Instance()->InitAdMobMediation();
  // Waiting here keeps the pictures steady: a dialog opened next finds the ad loaded, however long
  // loading takes.
  game.Until([] { return AdManager::Instance()->IsAdLoaded(); });
}

template <class Dialog>
void InStore(Game& game) {
  EnterStore(game);
  Show<Dialog>(game);
}

void ShowEverything(Game& game) {
  InStore<PackageCoinShop>(game);
  game.Run(1).Tap("Shop_Button_More");
}

void ShowEndOfList(Game& game) {
  // The list is opened out first, so that the jump goes to the end of the full list and not of the
  // short one.
  ShowEverything(game);
  game.Step(2).Get("PackageCoinShop").GetInChildren<ScrollView>()->JumpToEnd();
}

void ShowSale(Game& game) {
  EnterStore(game);
  NetworkManager::coinSaleInfo() = {.content_value = "50", .remain_time = 3600};
  for (const CoinList_Json& pack : NetworkManager::coinList()) {
    // On sale a pack gives half as many coins again, in whole numbers: 100 becomes 150 and 25
    // becomes 37. Pack 1 keeps its amount, and pack 5 gets tag 2 whatever its own tag is.
    NetworkManager::coinSaleList().push_back({.cid = pack.cid,
                                              .coin = pack.cid == 1 ? pack.coin : pack.coin * 3 / 2,
                                              .ori_coin = pack.coin,
                                              .tag = pack.cid == 5 ? 2 : pack.tag});
    // The product made for the sale costs what the ordinary pack does, so the sale shows as more
    // coins and not as a lower price.
    Service<StandInStore>().Stock(Products::CoinPack(pack.cid, true), pack.price);
  }
  LifeManager::Instance()->StartCoinADWaiting();
  Show<InGameCoinShopPopup>(game);
}

void ShowPaymentSheet(Game& game) {
  InStore<PackageCoinShop>(game);
  game.Run(1).Tap("Coins1/Buy");
}

void ShowCancelledPayment(Game& game) {
  // Cancelling on the sheet is what leads to the failure dialog.
  ShowPaymentSheet(game);
  game.Run(0.5).Tap("PaymentSheet/Button_Cancel");
}

void ShowBoughtCoins(Game& game) {
  ShowPaymentSheet(game);
  game.Step(2).Tap("PaymentSheet/Button_Buy");
}

template <int kItem>
void ShowItemShop(Game& game) {
  EnterStore(game);
  // The choice is stored on the singleton before Show, which takes no item.
  ItemShopPopup::Instance()->CurrentItem = kItem;
  Show<ItemShopPopup>(game);
}

const GalleryRoom kRoom{
    {"PackageCoinShop", InStore<PackageCoinShop>},
    {"PackageCoinShop_All", ShowEverything},
    {"PackageCoinShop_End", ShowEndOfList},
    {"PackageCoinShop_Bought", ShowBoughtCoins, 0.6},
    {"CoinShopPopup", InStore<CoinShopPopup>},
    {"InGameCoinShopPopup_Sale", ShowSale},
    {"StarterPackPopup", InStore<StarterPackPopup>},
    {"ItemShopPopup", ShowItemShop<ItemId::kSandShovel>},
    {"LobbyItemShopPopup", ShowItemShop<ItemId::kUfo>},
    {"LobbyItemRecommedPopup", InStore<LobbyItemRecommedPopup>, 2},
    {"PaymentSheet", ShowPaymentSheet},
    {"IAPFailPopup", ShowCancelledPayment},
    {"IAPFailPopup_Server",
     [](Game&) { IAPFailPopup::Instance()->ShowPopup(IAPFailPopup::GameServer); }},
};

}  // namespace
