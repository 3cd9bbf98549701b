/*
 * Takes the offer of a video for coins from loading to payment. InitPopup enables the button at
 * once if a video is loaded, and otherwise shows a spinner until OnAdLoaded. A rewarded video is
 * claimed from the server, and the grant is passed to AdRewardPopup before this dialog closes.
 * loadWait holds the subscription to the loading and is cancelled on arrival and on closing.
 */
#include "features/ads/coin_shop_ad_popup.h"

#include <utility>

#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "ui/simple_spin.h"
#include "ui/widgets/push_button.h"

using GameConstant::ADActionType;
using GameConstant::ADType;

void CoinShopADPopup::Build() {
  const Widget amount = Outlined({}, 64).As(amountText).At(Anchor::kBottom, {0, 10});
  const Widget watch = Row(Icon("icons/video", 58), ButtonLabel("Button_WatchVideo", Hue::Purple));
  Panel("Popup_Title_CoinShop_Ad", Hue::Purple,
        Column(Shining(Icon("icons/coins", 200).With(amount)), Paragraph().As(txtDesc),
               Button(Stack(watch.Gap(8).As(goText), Spinner(60).As(loadingImage)), Hue::Purple,
                      &CoinShopADPopup::OnShowAdClicked)
                   .Named("Button_WatchVideo")
                   .As(btnAD)));
  loadingImage->Get<SimpleSpin>()->speed = -90;
}

void CoinShopADPopup::InitPopup() {
  txtDesc->text = Tr("Popup_Description_RewardAd_Quest_Medal", Globals().ad_coin_reward);
  amountText->text = fmt::format("+{}", Globals().ad_coin_reward);
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdLoaded()) return OnAdLoaded();
  SetADButtonActive(false);
  // Subscribed before the request is made, so a video that is ready at once is not missed.
  loadWait = ads->OnAdLoaded.Add(this, &CoinShopADPopup::OnAdLoaded);
  ads->RequestRewardBasedVideo();
}

void CoinShopADPopup::OnAdLoaded() {
  // Ends the wait first, so later loads do not log another impression for the same offer.
  loadWait.Cancel();
  NetworkManager::Instance()->Statistics_WatchingAD(ADType::R_COIN_ADD_1, ADActionType::IMPRESSION,
                                                    Globals().NowPlayLevel);
  SetADButtonActive(true);
}

void CoinShopADPopup::SetADButtonActive(bool bActive) {
  btnAD->SetInteractable(bActive);
  goText->SetActive(bActive);
  loadingImage->SetActive(!bActive);
}

void CoinShopADPopup::OnShowAdClicked() {
  AdManager::Instance()->Watch({ADType::R_COIN_ADD_1, Globals().NowPlayLevel, "Coin Shop"},
                               {this, &CoinShopADPopup::RewardVideoResult});
}

void CoinShopADPopup::RewardVideoResult(bool result) {
  // Starts the offer over: the button comes back if another video is loaded, or the spinner if one
  // has to be requested.
  if (!result) return InitPopup();
  LifeManager::Instance()->StartCoinADWaiting();
  NetworkManager::Instance()->WatchingAdForCOIN({this, &CoinShopADPopup::OnCoinsGranted},
                                                {this, &CoinShopADPopup::Close});
}

void CoinShopADPopup::OnCoinsGranted() {
  // The handler moves on to the reward dialog and is emptied here. Closing this dialog therefore
  // does not run it, and it waits until the player is done with the coins.
  AdRewardPopup::Instance()->QueueForCoins(AdRewardPopup::ADLocation::Popup,
                                           std::exchange(OnCloseHandler, nullptr));
  Close();
}

void CoinShopADPopup::Close() {
  // loadWait is kept when the close is refused, so a dialog that stays open still hears of its
  // video.
  if (!AdManager::Instance()->IsBeingWatched() && CloseThen({})) loadWait.Cancel();
}

// The base has taken its copy by now, so the handler still runs this once.
void CoinShopADPopup::OnClosed() { OnCloseHandler = nullptr; }
