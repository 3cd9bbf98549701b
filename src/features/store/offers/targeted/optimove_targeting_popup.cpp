/*
 * Presents the targeted offer as a free bonus or as a package for sale, on a tab that is rebuilt
 * at each opening. InitPopup copies the package, picks the variant and looks up the store product
 * by price; the claim button then leads to OnBonusClaim or PurchasePackage. Both go through
 * OfferCheckout, whose callbacks report the result and close the dialog, for a coin bonus only
 * after the coins have been counted up. Closing an unclaimed bonus also claims it.
 */
#include "features/store/offers/targeted/optimove_targeting_popup.h"

#include <array>

#include "analytics/facebook_manager.h"
#include "analytics/standard_params.h"
#include "core/game_utils.h"
#include "engine/clock.h"
#include "features/store/checkout.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/in_app_manager.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/products.h"
#include "features/store/shop_widgets.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using enum OptimoveTargetingPopup::PopupType;

constexpr std::size_t kShownItems = 5;
// Both ends belong to the range that PurchasePackage tests.
constexpr int kFirstExclusivePid = 200, kLastExclusivePid = 245;
constexpr int kMostFlyingCoins = 50;
constexpr int kCoinsPerStep = 10;
constexpr float kCoinsLandAfter = 1.1f;

OptimoveTargeting::Manager& Offer() { return MetaContentsManager::Instance()->optimoveManager; }

// The bonus test must come first, because a bonus uses bundle_1_id for its gift and would
// otherwise pass for one of the paid variants.
OptimoveTargetingPopup::PopupType VariantOf(const PackageList_Json& package) {
  if (Offer().IsBonus()) return BONUS;
  if (package.bundle_1_id == 0) return COIN;
  return package.bundle_1_id == Products::kUnlimitedLives ? COIN_LIFE : PACKAGE;
}

EventParams PriceFacts(const PackageList_Json& package) {
  return {ParamType::WHERE, ParamType::NEEDED_COINS_FOR_WHAT, {"PRICE_IN_DOLLAR", package.price}};
}

Widget CoinHeadline(int coins) {
  return Headline(Verbatim(GameUtils::GetCurrencyNumberString(coins)), Hue::Orange).Named("Coins");
}

}  // namespace

void OptimoveTargetingPopup::Build() {
  const Widget prices =
      Row(CrossedOut(Label().Tint(kSoftInk).Named("OriginalPrice").As(txtOriginalPrice))
              .As(goOriginalPrice),
          Heading().Tint(BodyOf(Hue::Red)).FontSize(46).Named("SalePrice").As(txtSalePrice));
  Panel({}, Hue::Blue,
        Column(Column().As(tab), prices.Gap(24).As(goPriceField),
               Caption("Offer_ClaimFailed").Tint(BodyOf(Hue::Red)).Named("Failure").As(failureNote),
               Button(Wording(), Hue::Green, &OptimoveTargetingPopup::OnClaimButton)
                   .Named("Claim")
                   .As(btnClaim)
                   .As(txtClaimButton))
            .Gap(18));
}

void OptimoveTargetingPopup::ShowPopup() {
  if (Offer().IsInitialized() && !Offer().IsTaken()) Open();
}

void OptimoveTargetingPopup::InitPopup() {
  // The dialog works on its own copy, so an offer that arrives while it is open does not change
  // what is shown and bought.
  packageInfo = Offer().DataMgr().packageInfo;
  type = VariantOf(packageInfo);
  const bool isBonus = type == BONUS;
  // The id is empty for a bonus. Further down, an empty id is what hides the price field and keeps
  // the price routine from starting.
  productID = isBonus ? "" : MetaContentsManager::GetExclusiveBundleIDByPrice(packageInfo.price);
  popupOpenTime = RealTime();
  nPurchaseClickCount = 0;
  hasClaimFailed = false;

  SetPanelHue(isBonus ? Hue::Green : Hue::Blue);
  titleText->text =
      Tr(isBonus ? "Popup_Title_Segment_Sale_Free" : "Popup_Title_Segment_Sale_Exclusive_Offer");
  txtClaimButton->text =
      Tr(isBonus ? "Popup_Button_Segment_Sale_Free" : "Popup_Button_Segment_Sale_Exclusive_Offer");
  // Both tabs bind `prize` to the picture they build. Flying coins start from that node, so it has
  // to be renewed together with the tab.
  ClearRows(*tab);
  (isBonus ? BonusTab() : PackageTab()).AddTo(*tab);
  failureNote->SetActive(false);
  goPriceField->SetActive(!productID.empty());
  // A package without a store product cannot be bought and gets no button, while a bonus needs no
  // product.
  btnClaim->SetActive(isBonus || !productID.empty());
  if (!productID.empty()) {
    StartRoutine(ShowingPrices({this, &OptimoveTargetingPopup::SetOriginalSalePrice}));
  }
  if (!GameUtils::IsLobbyScene()) Lift({.coins = true});

  // A bonus or a show-once offer counts as seen from the moment it opens. Other packages can be
  // queued again until they are bought or run out.
  if (isBonus || Offer().IsShowOnce()) Offer().SendPopupShowed();
  isBonus ? SendAppEvent("OPTIMOVE_REWARD_POPUP_OPENED_M", 0, {})
          : SendAppEvent("OPTIMOVE_OFFER_POPUP_OPENED_M", 0, PriceFacts(packageInfo));
}

Widget OptimoveTargetingPopup::BonusTab() {
  const int count = packageInfo.bundle_1_cnt;
  const bool isCoins = packageInfo.bundle_1_id == Products::kBonusCoins;
  const Widget gift =
      Icon(isCoins ? "store/coins_3" : GameUtils::GetItemIcon(packageInfo.bundle_1_id), 240);
  return Column(Shining(Glittering(gift.As(prize), 260, 4), 420),
                isCoins ? CoinHeadline(count)
                        : Headline(Verbatim(GoodsCountText({packageInfo.bundle_1_id, count})))
                              .Named("Count"),
                Paragraph("Popup_Description_Segment_Sale_Free"))
      .Gap(8)
      .Named("BonusTab");
}

Widget OptimoveTargetingPopup::PackageTab() {
  const char* picture = type == COIN        ? "store/coins_5"
                        : type == COIN_LIFE ? "store/bundle_super"
                                            : "store/bundle_giant";
  std::vector<RewardSlot> extras = packageInfo.Contents();
  // The comparison serves as a number: up to 5 extras for PACKAGE, 1 for COIN_LIFE and 0 for COIN.
  // Taking the minimum keeps resize from adding empty slots, so 7 extras become 5 and 2 stay 2.
  extras.resize(std::min(extras.size(), type == PACKAGE ? kShownItems : type == COIN_LIFE));
  const int discount = packageInfo.discountrate_tag;
  const Widget burst = DiscountBurst(fmt::format("{}%", discount)).Hidden(discount <= 0);
  const Widget goods = Row(PackageGoods(extras, 92)).Gap(18).Named("Goods");
  if (type == COIN_LIFE) goods.With(Label("Offer_UnlimitedLives").Lines(2));
  return Column(Shining(Glittering(Icon(picture, 290).As(prize), 290, 5), 400)
                    .With(burst.At(Anchor::kTopRight, {50, -70})),
                Row(Icon("icons/coin", 76), CoinHeadline(packageInfo.coin)).Gap(8),
                Well(goods).Hidden(extras.empty()),
                Caption("Popup_Description_Segment_Sale_Exclusive_Offer"))
      .Gap(14)
      .Named("PackageTab");
}

void OptimoveTargetingPopup::SetOriginalSalePrice() {
  const auto [original, sale] = OfferCheckout::PricesOf(productID, packageInfo.discountrate_tag);
  LogInfo(">>>> BundleID:{0}  PRICE:{1}   CODE:{2}   ORIGINAL:{3}   SALE:{4}", productID,
          packageInfo.price, InAppManager::Instance()->GetProductCurrencyCode(productID), original,
          sale);
  // Without an original price the crossed-out field is hidden and the sale price stands alone.
  goOriginalPrice->SetActive(!original.empty());
  txtOriginalPrice->text = original;
  txtSalePrice->text = sale;
}

// What an earlier run paid for or claimed may have come through since the dialog opened.
void OptimoveTargetingPopup::OnClaimButton() {
  if (Offer().IsTaken()) return void(CloseThen({}));
  type == BONUS ? OnBonusClaim() : PurchasePackage();
}

void OptimoveTargetingPopup::Close() {
  // While the coins are counted up the dialog cannot be closed by hand; CountUpCoins closes it at
  // the end.
  if (isTween) return;
  // After a failed claim closing just leaves, or a player whose claims keep failing could not get
  // out. The claim button can still try again.
  type == BONUS && !hasClaimFailed ? OnClaimButton() : void(CloseThen({}));
}

void OptimoveTargetingPopup::OnBackKey() {
  if (!Checkout::TakeBackKey()) Close();
}

void OptimoveTargetingPopup::OnBonusClaim() {
  const auto failed = [this] {
    hasClaimFailed = true;
    failureNote->SetActive(true);
  };
  OfferCheckout::Claim(OfferCheckout::Gift::Bonus, packageInfo,
                       {this, &OptimoveTargetingPopup::EarnBunus}, {this, failed});
}

void OptimoveTargetingPopup::EarnBunus() {
  SendAppEvent("OPTIMOVE_REWARD_CLAIMED_M", packageInfo.price, {});
  // A retry may succeed after a failure, whose note would otherwise stay visible while the coins
  // fly.
  failureNote->SetActive(false);
  if (packageInfo.bundle_1_id == Products::kBonusCoins) {
    // A negative count from the server is treated as zero.
    StartRoutine(CountUpCoins(std::max(packageInfo.bundle_1_cnt, 0)));
  } else {
    AudioManager::PlayEffect(SoundCommon::NEW_ITEM);
    CloseThen({});
  }
}

Routine OptimoveTargetingPopup::CountUpCoins(int count) {
  isTween = true;
  coinsInTheAir.HoldBack(&UserInfo_Jons::coin, count);
  // There is one step for each flying piece: 20 coins make 20 and 1000 make 50. The lower bound of
  // 1 also keeps the division in the loop away from zero.
  const int pieces = std::clamp(count, 1, kMostFlyingCoins);
  Lift({.coins = true});
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN, pieces, *prize);
  co_await Wait(kCoinsLandAfter);
  for (int step = 1; step <= pieces; ++step) {
    // With 1000 coins the first 49 steps release only 490, so the last one passes the full count
    // instead of another 10.
    coinsInTheAir.Release(step == pieces ? count : kCoinsPerStep);
    co_await Wait(GoodsEarnManager::GetTotalEmmisionTime(pieces) / pieces);
  }
  isTween = false;
  CloseThen({});
}

void OptimoveTargetingPopup::PurchasePackage() {
  // Counted before the purchase starts, so that OnClosed no longer reports a dialog that was
  // merely opened.
  ++nPurchaseClickCount;
  const int pid = packageInfo.pid;
  const bool isExclusive = pid >= kFirstExclusivePid && pid <= kLastExclusivePid;
  OfferCheckout::Buy(
      packageInfo,
      {.productID = productID,
       .type = isExclusive ? GameGlobalData::eProductType::EXCLUSIVE_PACK : Globals().productType,
       .onGranted = {this, &OptimoveTargetingPopup::OnSendBuyPackageSuccess},
       .onDeclined = {this,
                      [this] { ReportStep(EnumPurchaseStepReached::ClickedPurchaseButton); }}});
}

void OptimoveTargetingPopup::OnSendBuyPackageSuccess() {
  SendAppEvent("OPTIMOVE_OFFER_PURCHASED_M", packageInfo.price, PriceFacts(packageInfo));
  ReportStep(EnumPurchaseStepReached::Purchased);
  GoodsEarnManager::Instance()->FlyToCounter(
      Goods::Type::COIN, GoodsEarnManager::PiecesForCoins(packageInfo.coin), *prize);
  CloseThen({});
}

void OptimoveTargetingPopup::OnClosed() {
  if (nPurchaseClickCount == 0) ReportStep(EnumPurchaseStepReached::PopupOpend);
}

void OptimoveTargetingPopup::SendAppEvent(const char* name, float valueToSum,
                                          const EventParams& more) const {
  using enum ParamType;
  FacebookManager::SendAppEvent(name, valueToSum,
                                {{"OPTIMOVE_SEGMENT", packageInfo.target_group_name},
                                 {"PRODUCT_CODE", packageInfo.pid},
                                 PLAYER_UID,
                                 PLAYER_LOGGED_IN_AS,
                                 PLATFORM,
                                 PLAYER_VIP_TIER,
                                 PLAYER_COIN_BALANCE_BEFORE_EVENT,
                                 PLAYER_DAYS_SINCE_INSTALL,
                                 DID_PLAYER_EVER_PAY,
                                 PLAYER_DAYS_SINCE_LAST_PURCHASE,
                                 PLAYER_LEVEL_HIGHEST_PLAYABLE,
                                 PLAYER_STAGE_HIGHEST_PLAYABLE,
                                 more});
}

void OptimoveTargetingPopup::ReportStep(EnumPurchaseStepReached step) const {
  // The step's enum value is the index, so the order must match EnumPurchaseStepReached; None, as
  // 0, takes the empty text.
  constexpr std::array kSteps{"", "1. Popup Opened", "2. Clicked Purchase Button", "3. Purchased"};
  // The comparison becomes the event's value: 1 for a purchase and 0 for the steps before it.
  SendAppEvent("OPTIMOVE_OFFER_CONVERSION_RATE_M", step == EnumPurchaseStepReached::Purchased,
               {{"PURCHASE_STEP_REACHED", kSteps.at(static_cast<int>(step))},
                PriceFacts(packageInfo),
                {"TIME_ELAPSED_SINCE_POPUP_OPENED", static_cast<int>(RealTime() - popupOpenTime)}});
}
