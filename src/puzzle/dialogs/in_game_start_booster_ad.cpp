/*
 * Offers a random booster at the start of a level, in return for a watched video or for coins. A
 * tap on either first passes TakeOverSlide, then a booster is drawn and RequestBooster asks the
 * server for it; OnSendResult ends the offer through OnClickSkip, which hands control back to
 * SlideManager. Two flags steer this: isNetworking while a request is out, and otherPopupShow
 * while another dialog is in front. Initialize has to run before the panel is used, and Terminate
 * takes the ad callbacks off again.
 */
#include "puzzle/dialogs/in_game_start_booster_ad.h"

#include <iterator>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/event_types.h"
#include "features/ads/ad_exhausted_popup.h"
#include "features/ads/ad_manager.h"
#include "features/store/package_coin_shop.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "net/unanswered_play.h"
#include "puzzle/dialogs/in_game_connection_lost_popup.h"
#include "puzzle/dialogs/slide_manager.h"
#include "ui/theme.h"
#include "ui/widgets/push_button.h"

namespace {

// The icon goes into the row of prizes, while reportedAs is the name that analytics receives. The
// place in kPrizes is the id, so a changed order would report wrong names.
struct Prize {
  const char* icon;
  const char* reportedAs;
};

// By booster id.
constexpr Prize kPrizes[] = {{"items/booster_move3", "Ingame Move3"},
                             {"items/booster_boomerang", "Ingame Boomerang"},
                             {"items/booster_rocket", "Ingame rocket"},
                             {"items/booster_tnt", "Ingame TNT"},
                             {"items/booster_move1", "Ingame Move1"}};

InGameBoosterAdManager& Offer() { return MetaContentsManager::Instance()->ingameAdBoosterManager; }

// Exactly the price is enough: at a price of 100, a player with 100 coins can pay and one with 99
// is short.
bool IsShortOfCoins() { return NetworkManager::userInfo()->coin < Offer().coinPrice; }

}  // namespace

void InGameStartBoosterAD::OnCreate() {
  using Self = InGameStartBoosterAD;
  Widget prizes = Row().Gap(22);
  for (const Prize& prize : kPrizes) prizes.With(Icon(prize.icon, 76));
  const Widget watch = Row(Icon("icons/video", 58), ButtonLabel("Button_WatchVideo", Hue::Purple));
  const Widget price = Row(Icon("icons/coin", 56), ButtonLabel({}, Hue::Green).As(txtCoinPrice));
  const Widget buttons =
      Row(Button(Stack(watch.Gap(8).As(goViewFrame), Spinner(60).As(goLoadingFrame)), Hue::Purple,
                 &Self::OnClickWactchAD)
              .Named("Button_WatchVideo")
              .As(goADButton),
          Button(price.Gap(8), Hue::Green, &Self::OnClickCoin).Named("BuyBooster"));
  const Widget smallPrint = Row(Caption().As(txtRemainCount).Named("RemainCount"), Spring(),
                                Link("Button_Booster_Offer_Skip", &Self::OnClickSkip));
  Card(Column(Heading("Ingame_Title_Booster_Offer"), prizes, buttons, smallPrint.Pad(24, 0))
           .Gap(10)
           .Pad(0, 8))
      .Width(660)
      .At(Anchor::kCenter)
      .AddTo(*node);
}

// Drops what an earlier offer left behind before anything is drawn. The watch button is usable at
// once if an ad is ready; otherwise it shows the spinner until LoadAD gets an answer.
void InGameStartBoosterAD::Initialize() {
  otherPopupShow = false;
  Offer().ClearBooster();
  Offer().ResetPlayCount();
  txtCoinPrice->text = std::to_string(Offer().coinPrice);
  ShowRemainCount();
  AdManager::Instance()->IsRewardedAdsAvailable() ? ShowAdFrame(true) : LoadAD();
}

// LoadAD may still be waiting, and its callbacks must not reach this panel once it is done.
void InGameStartBoosterAD::Terminate() {
  AdManager::Instance()->OnAdLoaded.Remove(this);
  AdManager::Instance()->OnAdFailedToLoad.Remove(this);
}

void InGameStartBoosterAD::ShowRemainCount() {
  txtRemainCount->text = Tr("Ingame_Description_Booster_Offer_Count", Offer().RemainAdCount());
}

// The label and the spinner exclude each other, and the remaining count goes with the label.
void InGameStartBoosterAD::ShowAdFrame(bool show) {
  goADButton->SetInteractable(show);
  goViewFrame->SetActive(show);
  txtRemainCount->node->SetActive(show);
  goLoadingFrame->SetActive(!show);
}

// Both callbacks are in place before the request goes out, so that even an immediate answer is
// heard.
void InGameStartBoosterAD::LoadAD() {
  ShowAdFrame(false);
  const Ref<AdManager> ads = AdManager::Instance();
  ads->OnAdLoaded.Add(this, [this, ads] {
    ads->OnAdLoaded.Remove(this);
    ads->OnAdFailedToLoad.Remove(this);
    ShowAdFrame(true);
  });
  ads->OnAdFailedToLoad.Add(this, &InGameStartBoosterAD::OnAdFailedToLoad);
  ads->RequestRewardBasedVideo();
}

// Takes away the whole watch button, so that coins and skipping remain. The dialog about it is
// left out when offline, during a request or behind another dialog.
void InGameStartBoosterAD::OnAdFailedToLoad() {
  AdManager::Instance()->OnAdFailedToLoad.Remove(this);
  goADButton->node->SetActive(false);
  if (NetworkManager::IsOffLine() || isNetworking || otherPopupShow) return;
  otherPopupShow = true;
  AdExhaustedPopup::Instance()->ShowPopup({this, &InGameStartBoosterAD::OnOtherPopupClosed});
}

void InGameStartBoosterAD::OnOtherPopupClosed() { otherPopupShow = false; }

// Stops the slide from ending by itself, and answers whether the tap may go on.
bool InGameStartBoosterAD::TakeOverSlide() {
  // A tap during a request or a video is dropped before the slide is touched.
  if (isNetworking || AdManager::Instance()->IsBeingWatched()) return false;
  SlideManager::Instance()->StopSlideWating();
  if (!NetworkManager::IsOffLine()) return true;
  OnConnectionLost();
  return false;
}

// The panel hides itself, and the dialog answers straight to SlideManager. Going through
// OnClickSkip would fail here, because that refuses while otherPopupShow is set.
void InGameStartBoosterAD::OnConnectionLost() {
  otherPopupShow = true;
  node->SetActive(false);
  InGameConnectionLostPopup::Instance()->ShowPopup(
      {SlideManager::Instance(), &SlideManager::OnClickSkipBooster});
}

void InGameStartBoosterAD::OnClickWactchAD() {
  if (TakeOverSlide()) AdManager::Instance()->Watch({}, {this, &InGameStartBoosterAD::OnAdResult});
}

// A video without a reward ends like a failed request: no booster, and on to the level.
void InGameStartBoosterAD::OnAdResult(bool result) {
  if (!result) return OnSendResult(false);
  Offer().DecreaseRemainAdCount();
  ShowRemainCount();
  const int id = Offer().GetRandomBooster();
  // Ids 0 to 4 have a name. Any other id, such as -1 or 5, is reported with an empty one but still
  // requested.
  const bool isKnown = id >= 0 && id < std::ssize(kPrizes);
  FacebookManager::SendAppEventADRewardComplete("Ingame slide",
                                                isKnown ? kPrizes[id].reportedAs : "", 1, "");
  RequestBooster(EarnBoosterBy::AD);
}

void InGameStartBoosterAD::OnClickCoin() {
  if (!TakeOverSlide()) return;
  // If an earlier try went unanswered, its coins may be gone already, so a low balance must not
  // stop the player from asking again.
  mayBePaid = UnansweredPlay::IsKept(UnansweredPlay::Purchase::StartBooster);
  if (!mayBePaid && IsShortOfCoins()) return OpenCoinShop();
  // The result is not needed here, since RequestBooster reads the draw from EarnedBoosterID.
  Offer().GetRandomBooster();
  RequestBooster(EarnBoosterBy::COIN);
}

// Closing the shop only clears the flag. The slide stays stopped, so the player has to tap again
// or skip.
void InGameStartBoosterAD::OpenCoinShop() {
  otherPopupShow = true;
  PackageCoinShop::Instance()->ShowPopup({this, &InGameStartBoosterAD::OnOtherPopupClosed});
}

void InGameStartBoosterAD::RequestBooster(EarnBoosterBy by) {
  earnBoosterBy = by;
  // Set before sending, so that further taps are refused until OnSendResult.
  isNetworking = true;
  const ServerWait wait = ServerWait::BehindDialogs();
  NetworkManager::Instance()->SendEarnIngameBoosterByAD(
      Offer().EarnedBoosterID, static_cast<int>(by),
      wait.Then(Callback<bool>(this, &InGameStartBoosterAD::OnSendResult)));
}

void InGameStartBoosterAD::OnSendResult(bool ok) {
  // Must be cleared first, or OnClickSkip below would refuse to go on.
  isNetworking = false;
  if (!ok) {
    Offer().ClearBooster();
    // The earlier try was not paid for after all.
    if (std::exchange(mayBePaid, false) && IsShortOfCoins()) return OpenCoinShop();
  } else if (earnBoosterBy == EarnBoosterBy::COIN) {
    // At a price of 100, a balance of 500 becomes 400. After an unanswered try it is left alone,
    // so that the price is not taken off twice.
    if (!mayBePaid) NetworkManager::userInfo()->coin -= Offer().coinPrice;
    FacebookManager::SendAppEventConsumeCoin(Offer().coinPrice, "Level AD Booster",
                                             "Level AD Booster",
                                             COIN_CONSUME_SUBCATEGORY::LEVEL_AD_BOOSTER);
  }
  OnClickSkip();
}

void InGameStartBoosterAD::OnClickSkip() {
  if (isNetworking || AdManager::Instance()->IsBeingWatched()) return;
  if (otherPopupShow) return LogError("OnClickSkip Cancel : otherpopups show");
  SlideManager::Instance()->OnClickSkipBooster();
}
