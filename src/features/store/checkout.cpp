/*
 * Takes a purchase from the tap to the goods. BuyListed records the purchase for the analytics and
 * wraps the shop's wishes into an Order; Pay tries to recover an earlier payment or else asks the
 * store; Verify passes a successful payment to the game server. One ServerWait spans both steps,
 * and each ending goes through its Then. The callbacks are bound to WholeRun and capture by value,
 * because the shop may be gone when they run.
 */
#include "features/store/checkout.h"

#include <fmt/format.h>

#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/in_app_manager.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "net/network_manager.h"
#include "net/server_wait.h"

namespace Checkout {
namespace {

void Verify(const Order& order, const IAPSuccess& payment, const ServerWait& wait) {
  // The step for a paid order is recorded before the server is asked, so it stands even if the
  // server then refuses.
  order.onPaid(payment);
  const Action granted =
      wait.Then(Action(WholeRun(), [order, payment] { order.onGranted(payment); }));
  const Action refused = wait.Then(Action(WholeRun(), [] { Fail(IAPFailPopup::GameServer); }));
  NetworkManager& client = *NetworkManager::Instance();
  switch (order.kind) {
    case Kind::Coins:
      return client.SendBuyCoin(payment, order.id, granted, refused);
    case Kind::SaleCoins:
      return client.SendBuyCoinSale(payment, order.id, granted, refused);
    case Kind::Package:
      return client.SendBuyPacakge(payment, order.id, granted, refused);
  }
}

struct ListedGoods {
  int coins;
  int cents;
  int infiniteLifeTime = 0;
};

// Gives nothing for an id that is not listed. Unlimited lives are found only in a package's first
// bundle slot; otherwise their time stays 0.
std::optional<ListedGoods> LookUp(Kind kind, int id) {
  if (kind != Kind::Package) {
    const CoinList_Json* pack = Products::FindCoins(id);
    return pack ? std::optional(ListedGoods{pack->coin, pack->price}) : std::nullopt;
  }
  const PackageList_Json* package = Products::FindPackage(id);
  if (!package) return std::nullopt;
  const bool hasLives = package->bundle_1_id == Products::kUnlimitedLives;
  return ListedGoods{package->coin, package->price, hasLives ? package->bundle_1_cnt : 0};
}

}  // namespace

void Pay(Order order) {
  Globals().productID = order.productID;
  const ServerWait wait = ServerWait::Full();
  const Callback<bool> recovered(WholeRun(), [order](bool isGranted) {
    isGranted ? order.onRecovered() : Fail(IAPFailPopup::GameServer);
  });
  // Recover returning true means that an earlier payment is on its way again, so the store must
  // not be asked for a second one. Orders without onRecovered skip this.
  if (order.onRecovered && ReceiptStash::Instance()->Recover(order.id, wait.Then(recovered))) {
    return;
  }
  const Callback<IAPFailure> declined(WholeRun(), [order](const IAPFailure& result) {
    FacebookManager::SendAppEventIAPFail(result->GetReason());
    order.onDeclined();
    Fail(IAPFailPopup::IAP);
  });
  InAppManager::Instance()->PurchaseItem(
      order.id, order.productID,
      {WholeRun(), [order, wait](const IAPSuccess& payment) { Verify(order, payment, wait); }},
      wait.Then(declined));
}

void Fail(IAPFailPopup::FailType type) {
  // The record is dropped with the failure, so later calls of SetStep do nothing until a new
  // purchase creates one.
  Globals().coinPurchaseInfo.reset();
  IAPFailPopup::Instance()->ShowPopup(type);
}

void SetStep(const char* step) {
  if (auto& record = Globals().coinPurchaseInfo) record->purchaseStep = step;
}

bool TakeBackKey() {
  const Ref<IAPFailPopup> failure = IAPFailPopup::Existing();
  // With no dialog open, the key is swallowed only while a request is under way.
  if (!failure || !failure->IsOpen()) return NetworkManager::Instance()->isNetWorking;
  failure->OnClose();
  return true;
}

void BuyListed(Kind kind, int id, const Listing& listing, Node& effectStartPos) {
  const bool isSale = kind == Kind::SaleCoins;
  const std::string product =
      kind == Kind::Package ? Products::Bundle(id) : Products::CoinPack(id, isSale);
  const std::optional<ListedGoods> goods = LookUp(kind, id);
  // Cleared even when the goods are unknown, so that an older purchase's record can't pass for
  // this one.
  Globals().coinPurchaseInfo.reset();
  if (goods) SetPurchaseCoinInfo(goods->coins, goods->cents, id, isSale);
  Globals().productType = listing.type;
  Globals().productSpecific = product;

  const auto paid = [=] {
    // The stored id only ever rises: after 3, buying 2 leaves it at 3 and buying 5 makes it 5.
    // Sale packs don't count.
    if (!isSale && LocalDataManager::GetPurchaseReportCoin() < id) {
      LocalDataManager::SetPurchaseReportCoin(id);
    }
    SetStep(GameConstant::PURCHASE_COIN_STORE_SUCCESS);
    if (listing.listIndex) Globals().positionList = *listing.listIndex;
  };
  const auto granted = [=, from = Ref<Node>(effectStartPos)](const IAPSuccess& payment) {
    if (!goods) return;
    ReceiptStash::GrantLivesOnce(*payment, goods->infiniteLifeTime);
    SetStep(GameConstant::PURCHASE_COIN_PURCHASE_SUCCESS);
    // The event goes out while the record still exists; the reset must come after it.
    if (listing.isReported) FacebookManager::SendAppEventPlayerCoinPurchase(false);
    Globals().coinPurchaseInfo.reset();
    // The shop's node may have been destroyed while the server was answering, and then no coins
    // fly.
    if (!from) return;
    GoodsEarnManager::Instance()->FlyToCounter(
        Goods::Type::COIN, GoodsEarnManager::PiecesForCoins(goods->coins), *from);
  };
  Pay({kind, id, product, {WholeRun(), paid}, {WholeRun(), granted}});
}

void SetPurchaseCoinInfo(int coins, int cents, int position, bool isSale) {
  Globals().coinPurchaseInfo.emplace(coins, DollarText(cents), position,
                                     GameConstant::PURCHASE_COIN_USER_CLICK, isSale);
}

std::string DollarText(int cents) {
  std::string text = fmt::format("{:.2f}", cents / 100.0);
  // Zeros are stripped only as far as the point, so 250 gives "2.50" and then "2.5", while 1000
  // gives "10." and then "10". For 99, the leading zero of "0.99" goes last.
  text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();
  return text.starts_with('0') ? text.substr(1) : text;
}

}  // namespace Checkout
