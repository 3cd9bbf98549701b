/*
 * Runs the sale's dialog from filling the slots to handing over to the reward. InitPopup
 * subscribes to the countdown and builds a card for each package not yet taken. A click goes
 * through OfferCheckout as a payment or a free claim, and the granted callback leads to
 * PlayPurchaseEffect, which swaps the card for a completed mark. While blockedBySFX is above 0 the
 * dialog refuses to close, and OnClosed clears the slots so that the next showing starts afresh.
 */
#include "features/store/offers/event_sale/event_sale_popup.h"

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "engine/tween.h"
#include "features/events/celebration.h"
#include "features/store/checkout.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "features/store/offers/event_sale/event_sale_package.h"
#include "features/store/offers/offer_checkout.h"
#include "features/store/shop_widgets.h"
#include "platform/settings_store.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

constexpr int kFirstLaborPid = 17, kLastLaborPid = 32;
constexpr float kSlideTo = -800;
constexpr float kSlideSeconds = 0.2f;
constexpr float kEffectScale = 1.4f;
constexpr float kAdmireSeconds = 1.5f;
constexpr float kEmptySeconds = 1;

EventSaleManager& Sale() { return *EventSaleManager::Instance(); }

EventSaleManager::ImageSetter Showing(const Ref<Sprite>& view) {
  return {view, [view](std::shared_ptr<const Picture> picture) { view->picture = picture; }};
}

}  // namespace

void EventSalePopup::Build() {
  const Widget slots = Column().Gap(12).Pad(8, 22, 8, 12);
  for (Slot& slot : listSlots) {
    const Widget mark = Well(Row(Stack(Icon("icons/check", 84 * kEffectScale).As(slot.check)),
                                 Heading("EventSale_Taken").Tint(kSoftInk)))
                            .Named("CompleteMark")
                            .Height(168)
                            .As(slot.completeMark);
    slots.With(Stack(mark, Stack().Stretch().As(slot.holder))
                   .Named(fmt::format("Slot{}", &slot - listSlots.data() + 1))
                   .Stretch()
                   .As(slot.anchor));
  }
  const Widget banner = Stack(
      Icon("offers/sale_title").Size(600, 190).Named("Banner").As(imgTitle),
      Counter("icons/clock", 290).Named("Time").At(Anchor::kBottom, {10, 8}).As(txtReaminTime));
  Panel("Popup_Title_EventSale", Hue::Red,
        Column(banner, Stack(Icon().FillParent().Named("Backdrop").As(imgBG), slots).Stretch(),
               Row(Icon("offers/premium_draw", 96),
                   Paragraph("Popup_Description_EventSale").FontSize(26)))
            .Gap(22));
  imgBG->keepAspect = false;
}

void EventSalePopup::ShowPopup() {
  // InitPopup indexes the package list by slot, so the dialog opens only when there are exactly as
  // many packages as slots.
  if (Sale().listEventSalePackages.size() == listSlots.size()) {
    Open();
  } else {
    LogError("[EventSalePopup] Get sale dat from EventSaleManager failded");
  }
}

void EventSalePopup::InitPopup() {
  Sale().AssignTitleImage(Showing(imgTitle));
  Sale().AssignBGImage(Showing(imgBG));
  countdown =
      Sale().SubscribeRemainTimeChangeEvent({this, &EventSalePopup::OnEventSaleRemainTimeChange});
  for (int i = 0; i < std::ssize(listSlots); ++i) {
    Slot& slot = listSlots[i];
    const PackageList_Json& package = Sale().listEventSalePackages[i];
    const bool isTaken = Sale().IsPurchased(package.pid);
    // The final effect fades the anchors and ShowCompletion hides the check. Both would still be
    // invisible at the next showing without this reset.
    slot.anchor->alpha = slot.check->alpha = 1;
    slot.completeMark->SetActive(isTaken);
    // A taken slot gets no card, so its package reference stays empty and PlayPurchaseEffect
    // leaves it alone.
    if (isTaken) continue;
    // The handler keeps a copy of the pid, as the package is a reference into a list that
    // Initialize can replace while the card is up.
    UIEventSalePackage::Make(package, i, [this, pid = package.pid] { OnBuyClick(pid); })
        .As(slot.package)
        .AddTo(*slot.holder);
  }
  FacebookManager::SendAppEventSpecialPackOpen();
}

void EventSalePopup::OnEventSaleRemainTimeChange(int seconds) {
  txtReaminTime->text = GameUtils::SecToDHMS(std::max(seconds, 0));
}

void EventSalePopup::OnBuyClick(int pid) {
  const auto& packages = Sale().listEventSalePackages;
  // The pid is looked up anew at each click, because the list may have changed since the card was
  // made.
  const auto found = std::ranges::find(packages, pid, &PackageList_Json::pid);
  const int slot = static_cast<int>(found - packages.begin());
  if (found == packages.end() || slot >= std::ssize(listSlots)) {
    LogError("[EventSale] Can't find package info {}", pid);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
    return Close();
  }
  // What an earlier run paid for or claimed may have come through since the dialog opened.
  if (Sale().IsPurchased(pid)) return void(StartRoutine(PlayPurchaseEffect(slot)));

  // Both ends belong to the range, so 17 and 32 are labor packs. Any other pid keeps the product
  // type already set in the globals.
  const bool isLabor = pid >= kFirstLaborPid && pid <= kLastLaborPid;
  const OfferCheckout::Purchase purchase{
      .productID = EventSaleManager::GetIAPBundleIDByPid(pid),
      .type = isLabor ? GameGlobalData::eProductType::LABOR_PACK : Globals().productType,
      .onGranted = {this,
                    [=, this, coins = found->coin] { OnSendBuyPackageSuccess(slot, coins); }}};
  // Coins, not the slot, decide the path: a package with coins is paid for, one without is
  // claimed. Buy makes its own report, so BeginReport is called only for the claim.
  if (found->coin != 0) return OfferCheckout::Buy(*found, purchase);
  OfferCheckout::BeginReport(*found, purchase);
  OfferCheckout::Claim(OfferCheckout::Gift::SalePackage, *found, purchase.onGranted,
                       {this, [] { Checkout::Fail(IAPFailPopup::Gift); }});
}

void EventSalePopup::OnSendBuyPackageSuccess(int slot, int coins) {
  SettingsStore& settings = Service<SettingsStore>();
  // Slot 0 is the free package and adds nothing. With 3 on record, a purchase in slot 2 stores 4
  // and is reported as package 3.
  const int paidCount = settings.GetInt(KEY_SALE_NAME) + (slot == 0 ? 0 : 1);
  settings.SetInt(KEY_SALE_NAME, paidCount);
  FacebookManager::SendAppEventSpecialPackPurchased(slot + 1, paidCount);
  // Buy clears this again after the callback, but for a claim nothing else in this path does.
  Globals().coinPurchaseInfo.reset();
  // The coins start from the card's icon, so this has to come before the effect, which empties the
  // slot's package reference.
  if (const Ref<UIEventSalePackage> card = listSlots[slot].package; card && coins > 0) {
    GoodsEarnManager::Instance()->FlyToCounter(
        Goods::Type::COIN, GoodsEarnManager::PiecesForCoins(coins), *card->imgPackageIcon);
  }
  StartRoutine(PlayPurchaseEffect(slot));
}

void EventSalePopup::ShowCompletion(Slot& slot, Node& card) {
  card.alpha = 0;
  slot.completeMark->SetActive(true);
  slot.check->alpha = 0;
  Globals().showWelcomebackCompleteFX = false;
  // The stamp goes on the check's parent, since the check itself is now transparent. The slot
  // remembers it so that OnClosed can destroy it.
  slot.stamp = AddCompletedStamp(*slot.check->Parent());
  slot.stamp->SetScale(kEffectScale);
  AudioManager::PlayEffect(SoundCommon::WELCOMEBACK_COMPLETE);
}

Routine EventSalePopup::PlayPurchaseEffect(int index) {
  Slot& slot = listSlots[index];
  // Taking the reference out of the slot lets the effect play once per card. A second call finds
  // it empty and leaves before blockedBySFX is raised.
  const Ref<UIEventSalePackage> card = std::exchange(slot.package, {});
  if (!card) co_return;
  ++blockedBySFX;
  TweenLocalMoveX(*card->node, kSlideTo, kSlideSeconds).SetEase(Ease::InBack);
  co_await Wait(kSlideSeconds);
  // The dialog may have been closing when the package came.
  if (card) ShowCompletion(slot, *card->node);
  // For a claim, OfferCheckout registers the package only after its granted callback, so this
  // question has to come after the slide's wait.
  if (!Sale().IsPurchasedAll()) {
    --blockedBySFX;
    co_return;
  }
  co_await Wait(kAdmireSeconds);
  for (const Slot& each : listSlots) TweenFade(*each.anchor, 0, kSlideSeconds);
  co_await Wait(kEmptySeconds);
  // Two effects can overlap at the end. The first lowers the count from 2 to 1 and leaves; the
  // second reaches 0, queues the reward popup and can then close the dialog.
  if (--blockedBySFX > 0) co_return;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_EVENT_SALE_COMPLETE);
  Close();
}

void EventSalePopup::Close() {
  if (blockedBySFX == 0) CloseThen({});
}

void EventSalePopup::OnBackKey() {
  // An open checkout gets the back key first; the dialog closes only if it wasn't used there.
  if (!Checkout::TakeBackKey()) Close();
}

void EventSalePopup::OnClosed() {
  countdown.Cancel();
  for (Slot& slot : listSlots) {
    ClearRows(*slot.holder);
    slot.package = {};
    if (slot.stamp) slot.stamp->Destroy();
  }
}
