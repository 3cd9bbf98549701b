/*
 * Runs the coin shop popup: Build lays out the widgets once by reference, and InitPopup fills them
 * from the current server data on opening. The packs come from the sale list while a sale runs and
 * from the plain list otherwise. The row with the video depends on the ad manager and on the wait
 * kept by LifeManager, which OnFrame polls. What differs between the two shops is read from
 * GetManner.
 */
#include "features/store/coin_shop_popup.h"

#include <algorithm>

#include "analytics/app_event_manager.h"
#include "core/game_utils.h"
#include "core/version_qf.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/store/coin_item.h"
#include "features/store/coin_video.h"
#include "features/store/lives/life_manager.h"
#include "features/store/shop_widgets.h"
#include "features/store/top_counters.h"
#include "net/network_manager.h"

namespace {

constexpr int kPackCount = 5;
constexpr auto kVideo = GameConstant::ADType::R_COIN_ADD_1;

bool IsListed(int cid) { return cid >= 1 && cid <= kPackCount; }

// There is one badge of each kind, and the last pack that asks for it gets it.
template <class Pack>
CoinItem::Badge BadgeOf(const Pack& pack, const std::vector<Pack>& packs) {
  // `pack` must be an element of `packs` itself, not a copy, since the search starts at the
  // address after it. With tags 1, 0, 1 the third pack gets the badge, unless its id is outside 1
  // to 5 and it is not shown. Later means later in the server's list, not a higher id.
  const bool isTakenLater =
      std::any_of(&pack + 1, packs.data() + packs.size(),
                  [&](const Pack& later) { return later.tag == pack.tag && IsListed(later.cid); });
  const bool isBadge = pack.tag == 1 || pack.tag == 2;
  // The cast relies on the order of CoinItem::Badge: 1 is Popular and 2 is BestValue.
  return isBadge && !isTakenLater ? static_cast<CoinItem::Badge>(pack.tag) : CoinItem::Badge::None;
}

}  // namespace

void PlainCoinShop::Build() {
  const Widget sale = Row(Headline("Shop_Sale", Hue::Red), Headline({}, Hue::Red).As(SaleRateText));
  const Widget video =
      Card(Hue::Purple,
           Row(Icon("icons/video", 76), Amount("icons/coin", {}, 52).As(adCoinNumText), Spring(),
               SmallButton("Common_Free", Hue::Purple, &PlainCoinShop::OnShowAdButtonClick)
                   .Width(160)
                   .As(GetAdBtnObj),
               Counter("icons/clock").As(NoAdBtnObj).As(FreeCoinTime)));
  Panel("Popup_Title_CoinShop", Hue::Purple,
        Column(sale.As(SaleObj), Column().Gap(12).Pad(0, 8, 0, 0).As(rows),
               video.Named("FreeCoins").As(FreeCoinAdObj))
            .Gap(12));
}

void PlainCoinShop::InitPopup() {
  Lift(TopCounters::Coins());
  AppEventManager::LogFirebaseEvent(
      GameUtils::IsLobbyScene() ? "OPEN_COIN_SHOP" : "OPEN_COIN_SHOP_INGAME", appEventPayload);
  // The old subscription is dropped first, so that reopening never leaves two.
  loadFailures.Cancel();
  loadFailures = AdManager::Instance()->OnAdFailedToLoad.Add(this, &PlainCoinShop::AdLoadFailed);

  const bool isAvailable = IsADAvailable();
  // The flag is read and cleared only in a development build, because the test before it stops the
  // evaluation otherwise.
  const bool isForced =
      Version_QF::Instance()->isDevVersion && std::exchange(Globals().isShowCoinRV, false);
  // Must come before ShowVideoWait, which would otherwise show the clock instead of the button.
  if (isForced) LifeManager::Instance()->isCoinADWaiting = false;
  FreeCoinAdObj->SetActive(isAvailable || isForced);
  adCoinNumText->text = std::to_string(Globals().ad_coin_reward);
  ShowVideoWait();
  if (isAvailable && !LifeManager::Instance()->isCoinADWaiting) {
    NetworkManager::Instance()->Statistics_WatchingAD(
        kVideo, GameConstant::ADActionType::IMPRESSION, Globals().NowPlayLevel);
  }

  const CoinSaleInfo_Json& sale = NetworkManager::coinSaleInfo();
  // A running sale with an empty list falls back to the plain packs rather than showing an empty
  // shop.
  const bool isSale = sale.remain_time > 0 && !NetworkManager::coinSaleList().empty();
  SaleObj->SetActive(isSale);
  SaleRateText->text = sale.content_value + "%";
  isSale ? ListPacks(NetworkManager::coinSaleList()) : ListPacks(NetworkManager::coinList());
}

template <class Pack>
void PlainCoinShop::ListPacks(const std::vector<Pack>& packs) {
  using enum GameGlobalData::eProductType;
  const Checkout::Listing listing{
      .type = std::is_same_v<Pack, CoinSaleList_Json> ? COIN_PACK_SALE : COIN_PACK,
      .isReported = GetManner().reportsPurchases};
  ClearRows(*rows);
  // Rows appear in the order of their ids, whatever the order of the list. An id that is missing
  // leaves no gap, and of duplicates only the first is shown.
  for (int cid = 1; cid <= kPackCount; ++cid) {
    const auto pack = std::ranges::find(packs, cid, &Pack::cid);
    if (pack != packs.end()) CoinItem::Make(*pack, listing, BadgeOf(*pack, packs)).AddTo(*rows);
  }
}

bool PlainCoinShop::IsADAvailable() const {
  // One shop offers the row only once a video is loaded; the other offers it to any player who is
  // allowed one.
  return GetManner().waitsForLoadedVideo ? CoinVideo::IsADAvailable() : CoinVideo::IsAllowed();
}

void PlainCoinShop::OnFrame() {
  if (FreeCoinAdObj->IsActive()) ShowVideoWait();
}

void PlainCoinShop::ShowVideoWait() {
  const LifeManager& clock = *LifeManager::Instance();
  // Exactly one of the button and the clock is visible at a time.
  GetAdBtnObj->SetActive(!clock.isCoinADWaiting);
  NoAdBtnObj->SetActive(clock.isCoinADWaiting);
  FreeCoinTime->text = LifeManager::MakeTimeString(clock.GetFreeCoinRemainTimeSec());
}

void PlainCoinShop::OnShowAdButtonClick() {
  AdManager& ads = *AdManager::Instance();
  if (ads.IsAdBlocked()) return StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  ads.Watch({kVideo, Globals().NowPlayLevel, "Coin Shop"},
            {this, &PlainCoinShop::RewardVideoResult});
}

void PlainCoinShop::AdLoadFailed() {
  const AdManager& ads = *AdManager::Instance();
  // A failure to load matters only when ads are blocked, and it must not pull the shop away during
  // a video or a request.
  if (ads.IsAdBlocked() && !ads.IsBeingWatched() && !NetworkManager::Instance()->isNetWorking) {
    StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  }
}

// The reward is shown only once the server has paid it.
void PlainCoinShop::RewardVideoResult(bool completed) {
  if (!completed) return;
  // The wait starts as soon as the video has been completed, before the server answers.
  LifeManager::Instance()->StartCoinADWaiting();
  const auto granted = [this] {
    POPUP_DEFINE::Add(popupID);
    AdRewardPopup::Instance()->QueueForCoins(AdRewardPopup::ADLocation::Store);
    Close();
  };
  const auto failed = [this] { StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION); };
  NetworkManager::Instance()->WatchingAdForCOIN({this, granted}, {this, failed});
}

void PlainCoinShop::OnBackKey() {
  if (!Checkout::TakeBackKey()) Close();
}

void PlainCoinShop::Close() {
  // Nothing closes while a video is being watched, and the follow-up popup is added only if this
  // one really closed.
  if (AdManager::Instance()->IsBeingWatched() || !CloseThen({})) return;
  if (IsADAvailable() && !LifeManager::Instance()->isCoinADWaiting) {
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_COINSHOP_AD);
  }
}

void PlainCoinShop::OnClosed() {
  loadFailures.Cancel();
  // The exchange empties the payload, so it is not reported again with the next opening.
  AppEventManager::LogFirebaseEvent(GetManner().closeEvent, std::exchange(appEventPayload, {}));
}
