/*
 * Fills one scrolling list with bundles and coin packs, either a short selection from the server's
 * shop list or all known products. InitPopup chooses between the two, and the More button switches
 * to the full list in place. The caller's callback is kept from ShowPopup until the shop has
 * closed, or is handed on to the video popup if that follows.
 */
#include "features/store/package_coin_shop.h"

#include "analytics/app_event_manager.h"
#include "core/game_utils.h"
#include "features/ads/coin_shop_ad_popup.h"
#include "features/store/coin_video.h"
#include "features/store/package_item.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"
#include "features/store/top_counters.h"
#include "net/network_manager.h"
#include "ui/widgets/scroll_view.h"

namespace {

constexpr int kFirstPackages = 2;
constexpr int kFirstCoinPacks = 3;
constexpr int kBundleCount = Products::kBundles.size();

void AddPackage(Node& list, const PackageList_Json* item, CoinItem::Badge badge, int position) {
  // A missing record or a product without a store id adds no row. The positions of the other rows
  // do not move up.
  if (!item || Products::Bundle(item->pid).empty()) return;
  PackageItem::Make(*item, badge, position).AddTo(list);
}

void AddCoins(Node& list, const CoinList_Json* pack, int position) {
  if (!pack || Products::CoinPack(pack->cid).empty()) return;
  CoinItem::Make(*pack, {.listIndex = position}, CoinItem::Badge::None).AddTo(list);
}

}  // namespace

void PackageCoinShop::Build() {
  Panel("Popup_Title_CoinShop", Hue::Purple,
        Scroll(924, Column().Gap(10).Pad(0, 22, 0, 0).As(Content)).As(list), {.width = 710});
}

void PackageCoinShop::ShowPopup(Action onClose) {
  // Checked before the callback is stored, so a refused call does not replace the one already
  // waiting.
  if (isTween) return;
  whenDone = std::move(onClose);
  Open();
}

void PackageCoinShop::InitPopup() {
  Lift(TopCounters::Coins());
  AppEventManager::LogFirebaseEvent(
      GameUtils::IsLobbyScene() ? "OPEN_COIN_SHOP" : "OPEN_COIN_SHOP_INGAME", appEventPayload);
  Globals().didCLickMoreButton = false;
  Globals().isShowAllPackageItem = isShowAll;
  // The exchange makes isShowAll count for one opening only. The line above has to copy it first.
  std::exchange(isShowAll, false) ? ShowAllPackageItem() : ShowTierPackageItem();
}

void PackageCoinShop::ShowTierPackageItem() {
  ClearRows(*Content);
  const auto& [coinPacks, packages] = NetworkManager::shopListInfo();
  for (int i = 0; i < kFirstPackages && i < std::ssize(packages); ++i) {
    AddPackage(*Content, &packages[i], i == 0 ? CoinItem::Badge::Popular : CoinItem::Badge::None,
               i + 1);
  }
  for (int i = 0; i < kFirstCoinPacks && i < std::ssize(coinPacks); ++i) {
    // Coin packs start at position 3 even if fewer than two packages were listed.
    AddCoins(*Content, &coinPacks[i], kFirstPackages + i + 1);
  }
  SmallButton("Shop_Button_More", Hue::Blue, &PackageCoinShop::OnMoreClicked)
      .Width(340)
      .AddTo(*Content);
  list->JumpToStart();
}

void PackageCoinShop::ShowAllPackageItem() {
  ClearRows(*Content);
  for (int position = 1; position <= kBundleCount; ++position) {
    // Runs from the highest bundle id down: position 1 is kFirstBundleId + kBundleCount - 1, the
    // last position kFirstBundleId.
    AddPackage(*Content, Products::FindPackage(Products::kFirstBundleId + kBundleCount - position),
               position == 1 ? CoinItem::Badge::BestValue : CoinItem::Badge::None, position);
  }
  for (int cid = 1; cid <= std::ssize(Products::kCoinPacks); ++cid) {
    AddCoins(*Content, Products::FindCoins(cid), kBundleCount + cid);
  }
  list->JumpToStart();
}

void PackageCoinShop::OnMoreClicked() {
  Globals().didCLickMoreButton = true;
  ShowAllPackageItem();
}

void PackageCoinShop::OnBackKey() {
  if (!Checkout::TakeBackKey()) Close();
}

void PackageCoinShop::Close() {
  if (!CloseThen({})) return;
  AppEventManager::LogFirebaseEvent("CLOSE_COIN_SHOP", std::exchange(appEventPayload, {}));
  if (CoinVideo::FollowsShop()) {
    // Moving the callback out leaves whenDone empty, so a later OnClosed does not run it ahead of
    // the video popup.
    CoinShopADPopup::Instance()->OnCloseHandler = std::exchange(whenDone, {});
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_COINSHOP_AD);
  }
}

void PackageCoinShop::OnClosed() {
  ClearRows(*Content);
  // whenDone is emptied before the call, so a callback that opens the shop again can store a new
  // one.
  std::exchange(whenDone, {})();
}
