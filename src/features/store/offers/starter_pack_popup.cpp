/*
 * Shows the server's starter pack with its contents and two store prices, sells it through
 * Checkout and reports each step. The pack record is looked up again at opening and at the buy
 * press. Payment and grant come back separately: the first gives the lives and fills in the
 * purchase reports, the second marks the pack as bought and closes the popup. The event payload is
 * set before opening, used by the opening event and used up by the closing one.
 */
#include "features/store/offers/starter_pack_popup.h"

#include "analytics/app_event_manager.h"
#include "analytics/facebook_manager.h"
#include "core/game_constant.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "features/store/checkout.h"
#include "features/store/in_app_manager.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "features/store/shop_widgets.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"

namespace {

// Its price stands for what the pack would cost without the discount.
constexpr const char* kReferenceProduct = "fw_coin_230";

// The two enums pick the overload of Report: an OfferStep goes to the starter pack event, a
// FunnelStep to the purchase funnel.
enum OfferStep { kShown, kExit, kBuy, kPurchased };
enum FunnelStep { kLeft = 1, kTried, kBought };

struct OfferReport {
  EventParams appEventPayload;
};

void Report(OfferStep step, float price = 0) {
  FacebookManager::SendAppEventStarterPack(step, NetworkManager::Instance()->popupLocation, price);
}

void Report(FunnelStep step) { FacebookManager::SendAppEventPurchaseFunnel(step, true); }

// The lives do not wait for the server.
void OnIAPSuccessed(const PackageList_Json& pack, const IAPSuccess& payment) {
  Globals().productType = GameGlobalData::eProductType::STARTER_PACK_1;
  Globals().productSpecific = Products::kStarterPack;
  // The record holds the price in hundredths, so 499 is reported as 4.99.
  Report(kPurchased, pack.price * 0.01f);
  ReceiptStash::GrantLivesOnce(*payment, pack.unlimit_life_time);
  LocalDataManager::SetPurchaseReportPackage(pack.pid);
  Checkout::SetPurchaseCoinInfo(pack.coin, pack.price, 1, false);
}

}  // namespace

void StarterPackPopup::setAppEventPayload(EventParams payload) {
  RunState<OfferReport>().appEventPayload = std::move(payload);
}

void StarterPackPopup::Build() {
  const Widget prize = Shining(Glittering(Icon("store/starter_pack", 300), 300, 5), 400)
                           .With(DiscountBurst().As(saleRateText).At(Anchor::kTopRight, {50, -70}));
  Panel("Popup_Title_StarterPack", Hue::Pink,
        Column(prize, Row(Icon("icons/coin", 76), Headline({}, Hue::Orange).As(coinText)).Gap(8),
               Well(Row().Gap(26).As(contents)), Caption("Popup_Description_StarterPack"),
               Row(CrossedOut(Heading().Tint(kSoftInk).Named("PriceBefore").As(priceBeforeText)),
                   Button(Wording(), Hue::Green, &StarterPackPopup::BuyButton)
                       .Named("Buy")
                       .As(priceAfterText))
                   .Gap(28))
            .Gap(16));
}

void StarterPackPopup::ShowPopup() {
  if (NetworkManager::GetStarterPackageInfo()) {
    Open();
  } else {
    LogWarning("[StarterPack] The server lists no starter pack");
  }
}

void StarterPackPopup::InitPopup() {
  const PackageList_Json& pack = *NetworkManager::GetStarterPackageInfo();
  Report(kShown);
  // Close reads this to tell a purchase from leaving without one, so a value from an earlier
  // opening must not remain.
  isPurchased = false;
  if (!GameUtils::IsLobbyScene()) Lift({.coins = true});

  coinText->text = fmt::format("x{}", pack.coin);
  saleRateText->text = fmt::format("{}%", pack.discountrate_tag);
  StartRoutine(ShowingPrices({this, &StarterPackPopup::ShowPrices}));
  // The rows are built anew at each opening; without this the rewards of the last one would stay
  // above them.
  ClearRows(*contents);
  Reward("icons/heart_infinite", Tr("Shop_Hours", pack.unlimit_life_time / GameConstant::ONE_HOUR))
      .Named("Lives")
      .AddTo(*contents);
  for (const RewardSlot slot : FilledSlots({{pack.bundle_1_id, pack.bundle_1_cnt},
                                            {pack.bundle_2_id, pack.bundle_2_cnt},
                                            {pack.bundle_3_id, pack.bundle_3_cnt}})) {
    Reward(ImageManager::GetRewardImage(slot.id), fmt::format("x{}", slot.count)).AddTo(*contents);
  }
  // The payload is only read here, because the closing event has to carry the same one.
  AppEventManager::LogFirebaseEvent(
      GameUtils::IsLobbyScene() ? "OPEN_STARTERPACK" : "OPEN_STARTERPACK_INGAME",
      RunState<OfferReport>().appEventPayload);
}

void StarterPackPopup::ShowPrices() {
  priceBeforeText->text = InAppManager::Instance()->GetProductMoneyString(kReferenceProduct);
  priceAfterText->text = InAppManager::Instance()->GetProductMoneyString(Products::kStarterPack);
}

void StarterPackPopup::BuyButton() {
  const PackageList_Json* pack = NetworkManager::GetStarterPackageInfo();
  // The server's list can change while the popup is open. With no pack left nothing is bought, and
  // the popup closes as if without a click.
  if (!pack) return Close(false);
  Report(kBuy);
  Globals().productID = Products::kStarterPack;
  FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::UI_CLICK);
  Report(kTried);
  // The lambda holds its own copy of the pack, since the payment may arrive after the server's
  // record has been replaced.
  const auto paid = [pack = *pack](const IAPSuccess& payment) { OnIAPSuccessed(pack, payment); };
  const Action granted(this, &StarterPackPopup::OnSendBuyPackageSuccess);
  // A grant that comes in the normal course and one that is recovered later run the same action,
  // so both end in OnSendBuyPackageSuccess.
  Checkout::Pay({.kind = Checkout::Kind::Package,
                 .id = pack->pid,
                 .productID = Products::kStarterPack,
                 .onPaid = {WholeRun(), paid},
                 .onGranted = {this, granted},
                 .onRecovered = granted});
}

void StarterPackPopup::OnSendBuyPackageSuccess() {
  FacebookManager::SendAppEventPlayerCoinPurchase(true);
  Report(kBought);
  Globals().coinPurchaseInfo.reset();
  // Must be set before Close, which would otherwise report kLeft right after kBought.
  isPurchased = true;
  Close(false);
}

void StarterPackPopup::OnBackKey() {
  if (!Checkout::TakeBackKey()) Close(false);
}

void StarterPackPopup::Close(bool isClick) {
  // If the popup does not close now, nothing is reported and the payload is kept for the close
  // that succeeds.
  if (!CloseThen({})) return;
  // The close button without a purchase reports both kExit and kLeft; the back key reports kLeft
  // alone.
  if (isClick) Report(kExit);
  if (!isPurchased) Report(kLeft);
  AppEventManager::LogFirebaseEvent(
      GameUtils::IsLobbyScene() ? "CLOSE_STARTERPACK" : "CLOSE_STARTERPACK_INGAME",
      std::exchange(RunState<OfferReport>().appEventPayload, {}));
}
