/*
 * Shows the reward of a watched video and, for coins, keeps the counter back until the coins have
 * landed. The caller sets `reward` or goes through QueueForCoins, and InitPopup then picks the
 * coin view or the life and booster view. A further video runs from ShowAdRe through
 * RewardVideoResult and the server's answer to CompleteCoinReward, which fills the same open
 * dialog again. HoldBackCoins sets areCoinsNew and ShowCoins clears it, so one grant is reported
 * and flown once.
 */
#include "features/ads/ad_reward_popup.h"

#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "engine/timer.h"
#include "features/ads/ad_manager.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/top_counters.h"
#include "net/network_manager.h"
#include "ui/audio_manager.h"
#include "ui/sound_common.h"

namespace {

using GameConstant::ADActionType;
using GameConstant::ADType;

// On top of the flight, before the counter rises.
constexpr float kCountDelay = 0.8f;

// nameKey may be null, as it is for the life, whose description has a key of its own in
// ShowLifeOrBooster.
struct Prize {
  AdRewardType type;
  const char* icon;
  const char* nameKey;
  const char* reportedFrom;
  const char* reportedAs;
};

// clang-format off
constexpr Prize kPrizes[] = {
    {AdRewardType::HEART, "icons/heart", nullptr, "Life Store", "Life"},
    {AdRewardType::BOOMERANG, "items/booster_boomerang", "Popup_Description_CM_Reward_Boomerang",
     "Level Start", "Boomerang"},
    {AdRewardType::ROCKET, "items/booster_rocket", "Popup_Description_CM_Reward_Rocket",
     "Level Start", "rocket"},
    {AdRewardType::TNT, "items/booster_tnt", "Popup_Description_CM_Reward_TNT",
     "Level Start", "TNT"},
};
// clang-format on

void Report(const char* from, const char* as, int amount, const char* location = "") {
  const bool isInLobby = GameUtils::IsLobbyScene();
  if (!isInLobby && !NetworkManager::IsPlayScene()) return;
  // A life shown in the lobby gives "Life Store from Lobby". A scene that is neither the lobby nor
  // a play scene has returned above and sends nothing.
  const std::string access = fmt::format("{} from {}", from, isInLobby ? "Lobby" : "InGame");
  FacebookManager::SendAppEventADRewardComplete(access, as, amount, location);
}

const char* NameOf(AdRewardPopup::ADLocation location) {
  using enum AdRewardPopup::ADLocation;
  return location == Store ? "Store" : location == Popup ? "Popup" : "NONE";
}

bool MayWatchAnother() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // Both comparisons are strict: with an unlock level of 20, a player at level 20 gets no offer
  // and one at level 21 may.
  return player.reg_since_ago > Globals().AD_For_Coin_SinceAgo &&
         player.game_level > Globals().AD_For_Coin_UnlockLV &&
         NetworkManager::ad_coin_available_cnt() >= 1;
}

}  // namespace

void AdRewardPopup::Build() {
  const Widget amount = Outlined({}, 64).As(AdCoinRewardText).At(Anchor::kBottom, {0, 10});
  Panel(
      "Popup_Title_Ad_Reward", Hue::Purple,
      Column(Shining(Icon({}, 200).As(rewardIcon).With(amount)), Paragraph().As(desc),
             Button("Button_OK", Hue::Green, &AdRewardPopup::Close).As(OneObj),
             IconButton("icons/video", "Button_WatchAnother", Hue::Purple, &AdRewardPopup::ShowAdRe)
                 .As(ReShowObj)));
}

void AdRewardPopup::QueueForCoins(ADLocation location, Action onClose) {
  // InitPopup chooses its view by this field, so it has to be set before the dialog can open.
  reward = RewardType::COIN;
  coinADLocation = location;
  whenDone = std::move(onClose);
  HoldBackCoins();
  POPUP_DEFINE::Add(popupID);
}

void AdRewardPopup::HoldBackCoins() {
  // Stops the timer of an earlier flight, which would otherwise release the coins held back below
  // before their own flight has ended.
  landing.Cancel();
  areCoinsNew = true;
  coinsInTheAir.HoldBack(&UserInfo_Jons::coin, Globals().ad_coin_reward);
}

void AdRewardPopup::InitPopup() {
  AudioManager::PlayEffect(SoundCommon::NEW_ITEM);
  reward == RewardType::COIN ? ShowCoins() : ShowLifeOrBooster();
}

void AdRewardPopup::ShowLifeOrBooster() {
  OfferAnotherVideo(false);
  // A reward that is not in the table gives the end iterator. The dialog then shows no icon and no
  // name, and nothing is reported.
  const Prize* prize = std::ranges::find(kPrizes, reward, &Prize::type);
  const bool isKnown = prize != std::end(kPrizes);
  const bool isLife = reward == RewardType::HEART;
  rewardIcon->name = isKnown ? prize->icon : "";
  AdCoinRewardText->text = isLife ? "+1" : "";
  // Only the chosen branch is evaluated, so the null nameKey of the life never reaches Tr.
  desc->text = isLife ? Tr("Popup_Description_Ad_Reward_Heart")
                      : Tr("Popup_Description_Ad_Reward_Item", isKnown ? Tr(prize->nameKey) : "");
  if (isKnown) Report(prize->reportedFrom, prize->reportedAs, 1);
}

void AdRewardPopup::ShowCoins() {
  const int coins = Globals().ad_coin_reward;
  rewardIcon->name = "icons/coins";
  desc->text = Tr("Popup_Description_Ad_Reward_Coin");
  AdCoinRewardText->text = fmt::format("+{}", coins);
  // CompleteCoinReward sets isAdditionalAdForCoin before it comes here again, so the second reward
  // is not followed by a third offer.
  OfferAnotherVideo(!isAdditionalAdForCoin && MayWatchAnother());
  Lift(TopCounters::Coins());
  // Reads the flag and clears it in one step. A second pass for the same coins has refreshed the
  // texts and the button by now and stops here, while the timer of the running flight is left
  // alone.
  if (!std::exchange(areCoinsNew, false)) return;

  if (isAdditionalAdForCoin) {
    Report("Coin Store", "Again Coin", coins);
  } else {
    Report("Coin Store", "Coin", coins, NameOf(coinADLocation));
  }
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::COIN, 1, *rewardIcon->node);
  // With a move time of 1.0 the counter is released after 1.8. The timer is kept in `landing` so
  // that HoldBackCoins can cancel it.
  landing = After(this, LocalDataManager::var.EarnMoveToTime + kCountDelay,
                  [this] { coinsInTheAir.Release(); });
}

// Shows either the OK button or the offer, which share one place in the column. The impression is
// logged only when the offer is put up.
void AdRewardPopup::OfferAnotherVideo(bool isOffered) {
  OneObj->SetActive(!isOffered);
  ReShowObj->SetActive(isOffered);
  if (!isOffered) return;
  NetworkManager::Instance()->Statistics_WatchingAD(ADType::R_COIN_ADD_1, ADActionType::IMPRESSION,
                                                    Globals().NowPlayLevel);
}

void AdRewardPopup::ShowAdRe() {
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  ads->Watch({ADType::R_COIN_ADD_1, Globals().NowPlayLevel},
             {this, &AdRewardPopup::RewardVideoResult});
}

void AdRewardPopup::RewardVideoResult(bool result) {
  // Without a reward the dialog stays as it was, with the offer still there to be tapped again.
  if (!result) return;
  NetworkManager::Instance()->WatchingAdForCOIN(
      {this, &AdRewardPopup::CompleteCoinReward},
      {this, [this] { StepAsideFor(POPUP_DEFINE::POPUP_CONNECTION); }});
}

void AdRewardPopup::CompleteCoinReward() {
  // The answer can come when the dialog is closed or still moving. Nothing is held back then, so
  // no coins wait for a flight that would not start.
  if (!IsOpen() || isTween) return;
  // Must be set before InitPopup, which leads to ShowCoins: it makes the report say "Again Coin"
  // and withdraws the offer.
  isAdditionalAdForCoin = true;
  HoldBackCoins();
  InitPopup();
}

void AdRewardPopup::Close() {
  if (AdManager::Instance()->IsBeingWatched()) return;
  // whenDone is emptied before it is called, so it runs once, and a handler that queues this
  // dialog again does not have its new whenDone wiped. If CloseThen refuses, the state below is
  // kept for the dialog that stays open.
  if (!CloseThen({this, [this] { std::exchange(whenDone, nullptr)(); }})) return;
  reward = RewardType::NONE;
  isAdditionalAdForCoin = false;
  areCoinsNew = true;
}
