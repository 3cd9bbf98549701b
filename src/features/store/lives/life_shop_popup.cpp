/*
 * Runs the life shop, from choosing its layout to queueing the dialogs that follow it. InitPopup
 * reads the price and the level, ChooseLayout decides whether a refill, a video or neither is put
 * forward, and OnFrame keeps lives and friends up to date while the shop is open. A purchase or a
 * video ends in Close, while a detour to another dialog goes through StepAsideFor, which queues
 * the shop as well so that the player can come back. The flag nolifeAction gathers on the way
 * whether the player got help, and OnClosed reads it last.
 */
#include "features/store/lives/life_shop_popup.h"

#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/game_variables.h"
#include "core/local_data_manager.h"
#include "core/stock_refreshes.h"
#include "core/version_qf.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/services/consent/google_family_policy_manager.h"
#include "features/services/notifications/ask_push_popup.h"
#include "features/services/notifications/ios_push_manager.h"
#include "features/social/social_widgets.h"
#include "features/store/goods_earn_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"
#include "puzzle/dialogs/in_game_item_recommed_popup.h"
#include "ui/widgets/push_button.h"

namespace {

using GameConstant::ADActionType;
using GameConstant::ADType;
using Id = POPUP_DEFINE;

constexpr int kRefillOffer = 1;
constexpr int kCoinShopForLives = 4;
constexpr int kStarterPackFromLives = 2;
constexpr int kStarterPackBeforeLevel = 3;
constexpr float kButtonWidth = 460;

bool IsInLevel() { return NetworkManager::IsPlayScene(); }

void FlyHearts(int count, const Node& from) {
  GoodsEarnManager::Instance()->FlyToCounter(Goods::Type::HEART, count, from,
                                             LocalDataManager::var.EarnHeartShop.time);
}

}  // namespace

void LifeShopPopup::Build() {
  const Widget refill = Row(ButtonLabel("Button_RefillLives", Hue::Green), Space(4),
                            Icon("icons/coin", 56), ButtonLabel({}, Hue::Green).As(lifePriceText));
  Panel("Popup_Title_Life_Shop", Hue::Pink,
        Column(LivesView(),
               Button(refill.Gap(8), Hue::Green, &LifeShopPopup::BuyLife)
                   .Named("Button_RefillLives")
                   .Width(kButtonWidth)
                   .As(goButtonBuy),
               IconButton("icons/video", "Button_VideoForLife", Hue::Purple, &LifeShopPopup::ShowAD)
                   .Width(kButtonWidth)
                   .As(videoButton),
               Column(Divider(), FriendsView())));
}

Widget LifeShopPopup::LivesView() {
  const Widget count = Outlined({}, 96).As(lifeText).Named("LifeCount").At(Anchor::kCenter, {0, 8});
  // Lies on the same spot as the number; ShowLives shows exactly one of the two.
  const Widget endless =
      Icon("icons/infinity", 120).As(infiniteLifeObj).At(Anchor::kCenter, {0, 8});
  return Column(Shining(Icon("icons/heart", 220).With(count, endless), 280),
                Well(Column(Label().As(timeDescritionText),
                            Amount("icons/clock", {}, 64).As(lifeTimeText).Named("LifeTime"))
                         .Gap(2)))
      .Gap(0);
}

Widget LifeShopPopup::FriendsView() {
  const Widget ask =
      Row(Icon("glyphs/people", 52), ButtonLabel({}, Hue::Blue).FontSize(36).As(AskText));
  return Row(Button(ask.Gap(10), Hue::Blue, &LifeShopPopup::AskLifeButton)
                 .Named("Button_AskFriends")
                 .Width(420)
                 .As(FBButton)
                 .With(SignInReward().As(presentObj)),
             SquareButton("glyphs/mail", Hue::Blue, &LifeShopPopup::MessageButton)
                 .Named("Button_Inbox")
                 .With(Badge().As(messageCountText)));
}

void LifeShopPopup::InitPopup() {
  Lift({.coins = true, .lives = true});
  // Drops the subscription of an earlier opening before a new one is made. Close cancels it too,
  // so a failed load is heard only while the shop is in use.
  loadFailures.Cancel();
  loadFailures = AdManager::Instance()->OnAdFailedToLoad.Add(this, &LifeShopPopup::AdLoadFailed);
  level = Globals().NowPlayLevel;
  for (const LifList_json& offer : NetworkManager::lifeList()) {
    // Without a matching offer the price stays as it was, which is 0 on the first opening.
    if (offer.iid == kRefillOffer) lifePrice = offer.price;
  }
  lifePriceText->text = std::to_string(lifePrice);
  // The layout must be chosen before anything calls ShowLives, which reads it to decide on the buy
  // button.
  ShowLayout(ChooseLayout());
  ShowFriends();
  if (!FacebookManager::Instance()->isFBLogin)
    FacebookManager::SendAppEventFBLOGIN("Life_Store", 0);
}

LifeShopPopup::Layout LifeShopPopup::ChooseLayout() {
  // The order matters: the flag is taken and cleared only outside a level and in a development
  // version. Elsewhere the exchange is not reached and the flag stays set.
  if (!IsInLevel() && Version_QF::Instance()->isDevVersion &&
      std::exchange(Globals().isShowLifeRV, false)) {
    return Layout::VideoOnly;
  }
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // Paying players, and those who can still play, get no video offer. Neither does anyone whose
  // user data has not arrived.
  if (!player || player->pay_count > 0 || LifeManager::Instance()->HasLifeToPlay())
    return Layout::Plain;

  const ADList_Json* placement = GameDataManager::GameData()->FindAdPlacement(ADType::R_LIFE_ADD_1);
  // Stands in when the game data has no such placement: level 1 is then enough, and an old hand is
  // one whose GetRegSinceAgo is 28 or more.
  const ADList_Json rule =
      placement ? *placement : ADList_Json{.unlock_level = 1, .reg_since_ago = 28};
  const Ref<AdManager> ads = AdManager::Instance();
  // In a level a video counts as on offer even if none is loaded yet; in the lobby it must be
  // loaded.
  const bool hasVideo = NetworkManager::ad_life_available_cnt() >= 1 && !ads->IsAdBlocked() &&
                        (IsInLevel() || ads->IsAdLoaded());
  if (player->game_level < rule.unlock_level || !hasVideo) return Layout::Plain;
  const bool isOldHand = LocalDataManager::GetRegSinceAgo() >= rule.reg_since_ago;
  return Globals().useLifeShopFrame2 && isOldHand ? Layout::VideoOnly : Layout::RefillOrVideo;
}

void LifeShopPopup::ShowLayout(Layout chosen) {
  layout = chosen;
  videoButton->SetActive(layout != Layout::Plain);
  ShowLives();
  // An impression is reported only when the video button is really shown, so the plain layout
  // stops here.
  if (layout == Layout::Plain) return;
  NetworkManager::Instance()->Statistics_WatchingAD(ADType::R_LIFE_ADD_1, ADActionType::IMPRESSION,
                                                    level);
}

void LifeShopPopup::OnFrame() {
  if (!IsOpen()) return;
  // Repeated each frame because a life may come back, an unlimited period may end, or a login may
  // finish while the shop is open.
  ShowLives();
  ShowFriends();
}

void LifeShopPopup::ShowLives() {
  const Ref<LifeManager> lives = LifeManager::Instance();
  // Must come first: it credits due lives and may end the unlimited period, and the lines below
  // read the result.
  lifeTimeText->text = lives->RefreshLifeTime();
  const bool isUnlimited = lives->isFreeLife == 1;
  lifeText->text = std::to_string(lives->life);
  lifeText->node->SetActive(!isUnlimited);
  infiniteLifeObj->SetActive(isUnlimited);
  timeDescritionText->text =
      Tr(isUnlimited ? "Popup_Description_Expire_Life_Shop" : "Popup_Description_NextLife");
  timeDescritionText->node->SetActive(isUnlimited || !lives->IsLifeFull());
  // The plain layout sells a refill only to a player who cannot play. RefillOrVideo shows the
  // button in any case, VideoOnly never.
  goButtonBuy->SetActive(layout == Layout::RefillOrVideo ||
                         (layout == Layout::Plain && !lives->HasLifeToPlay()));
}

void LifeShopPopup::ShowFriends() {
  const bool isLoggedIn = FacebookManager::Instance()->isFBLogin;
  AskText->text = Tr(isLoggedIn ? "Button_AskFriends" : "Button_ConnectForLives");
  presentObj->SetActive(!isLoggedIn && IsSignInRewarded());
  // The age limit holds back only the login; whoever is logged in already may ask friends.
  FBButton->SetInteractable(isLoggedIn || GoogleFamilyPolicyManager::IsOver13Age());
  const std::size_t messages = isLoggedIn ? NetworkManager::messageList().size() : 0;
  messageCountText->text = std::to_string(messages);
  // Hides the parent, so that the whole badge goes and not just its number.
  messageCountText->node->Parent()->SetActive(messages > 0);
}

bool LifeShopPopup::IsShortOfCoins() const { return NetworkManager::userInfo()->coin < lifePrice; }

void LifeShopPopup::BuyLife() {
  // While a purchase of lives is kept as unanswered, too few coins do not divert the player to the
  // coin shop, and the request is sent.
  const bool isShort = IsShortOfCoins() && !UnansweredPlay::IsKept(UnansweredPlay::Purchase::Lives);
  // In the lobby a player who is short of coins goes on to the coin shop even when offline. All
  // others need the connection first.
  if (NetworkManager::IsOffLine() && (IsInLevel() || !isShort))
    return StepAsideFor(Id::POPUP_CONNECTION);
  if (isShort) return GoToCoinShop();
  // A refusal brings the balance that the server knows.
  const auto failed = [this, refreshes = StockRefreshes::SoFar().coins] {
    // A changed count means that new coin figures have come in since the request was sent, which
    // is taken as the sign of a refusal.
    OnPurchaseFailed(StockRefreshes::SoFar().coins != refreshes);
  };
  NetworkManager::Instance()->SendLifeBuy({this, &LifeShopPopup::OnPurchaseSuccessed},
                                          {this, failed});
}

void LifeShopPopup::GoToCoinShop() {
  Globals().CoinShopLocation = kCoinShopForLives;
  StepAsideFor(Id::POPUP_COINSHOP);
  // A level dialog waiting in the queue shows that the player wanted lives in order to play, which
  // selects the other starter pack place.
  const bool wantsToPlay = Id::IsContain(Id::POPUP_LEVELINFO) || Id::IsContain(Id::POPUP_LEVELFAIL);
  NetworkManager::Instance()->CheckStarterPack(wantsToPlay ? kStarterPackBeforeLevel
                                                           : kStarterPackFromLives);
}

void LifeShopPopup::OnPurchaseSuccessed() {
  // The hearts start from the buy button, so this comes before ShowLayout, which may hide it.
  FlyHearts(LocalDataManager::var.EarnHeartShop.count, *goButtonBuy);
  nolifeAction |= Globals().lifeshopBecauseNoLife;
  ShowLayout(Layout::Plain);
  // With nothing waiting in the queue the shop stays open, now in its plain layout.
  if (Id::IsEmpty()) return;
  // Whoever buys lives to retry goes straight on to the start of the level.
  if (Id::IsContain(Id::POPUP_LEVELFAIL)) {
    Id::Remove(Id::POPUP_LEVELFAIL);
    Id::Add(Id::POPUP_LEVELINFO);
  }
  Close();
}

void LifeShopPopup::OnPurchaseFailed(bool isRefused) {
  if (NetworkManager::IsOffLine()) return StepAsideFor(Id::POPUP_CONNECTION);
  // A failure without a refusal, or a refusal with enough coins, leaves the shop open for another
  // try.
  if (isRefused && IsShortOfCoins()) GoToCoinShop();
}

void LifeShopPopup::ShowAD() {
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return StepAsideFor(Id::POPUP_AD_EXHAUSTED);
  if (ads->Watch({ADType::R_LIFE_ADD_1, level, "Life Popup"},
                 {this, &LifeShopPopup::RewardVideoResult})) {
    // Set once Watch has answered true, whatever RewardVideoResult says later.
    nolifeAction |= Globals().lifeshopBecauseNoLife;
  }
}

// The life is the player's whatever the server says. Only in a level does the shop wait for it.
void LifeShopPopup::RewardVideoResult(bool result) {
  if (!result) return;
  AdRewardPopup::Instance()->reward = AdRewardType::HEART;
  // Changes nothing while lives are unlimited.
  LifeManager::Instance()->AddLife1();
  Action onReported;
  if (IsInLevel()) {
    // In a level the shop closes only once the report has gone through. In the lobby onReported
    // stays empty, since the same steps are taken at once.
    onReported = {this, &LifeShopPopup::LeaveWithVideoReward};
  } else {
    FlyHearts(1, *videoButton);
    LeaveWithVideoReward();
  }
  NetworkManager::Instance()->WatchingAdForLife(onReported,
                                                {this, &LifeShopPopup::OnReportToServerFail});
}

void LifeShopPopup::LeaveWithVideoReward() {
  if (Globals().NowPlayLevel != 0) InGameItemRecommedPopup::QueueRetry();
  Id::Add(Id::POPUP_AD_REWARD);
  Close();
}

// In the lobby the shop has closed already, so it cannot step aside.
void LifeShopPopup::OnReportToServerFail() {
  Id::Add(popupID);
  Id::Add(Id::POPUP_CONNECTION);
  Close();
}

void LifeShopPopup::AdLoadFailed() {
  // Other load failures are ignored, as only a block on ads rules out the video.
  if (AdManager::Instance()->IsAdBlocked()) StepAsideFor(Id::POPUP_AD_EXHAUSTED);
}

void LifeShopPopup::MessageButton() { StepAsideFor(Id::POPUP_MESSAGE); }

void LifeShopPopup::AskLifeButton() {
  if (NetworkManager::IsOffLine()) return StepAsideFor(Id::POPUP_CONNECTION);
  if (FacebookManager::Instance()->isFBLogin) return StepAsideFor(Id::POPUP_ASKLIFE);
  FacebookManager::SendAppEventFBLOGIN("Life_Store", 1);
  FacebookManager::Instance()->CallFBLogin();
}

void LifeShopPopup::StepAsideFor(int otherPopupID) {
  // A second press during the closing animation would otherwise queue both dialogs again.
  if (isTween || !IsOpen()) return;
  // Close may queue the push question, which then stands ahead of the two entries added here.
  Close();
  Id::Add(popupID);
  Id::Add(otherPopupID);
}

void LifeShopPopup::Close() {
  // Everything below runs only for a close that was accepted, so repeated presses do not ask about
  // push messages twice.
  if (!CloseThen({})) return;
  loadFailures.Cancel();
  if (!LifeManager::Instance()->HasLifeToPlay() && IosPushManager::CheckNoMoreHeartPushAsking()) {
    AskPushPopup::Instance()->popupType = AskPushPopup::Type::NO_MORE_LIFE;
    Id::Add(Id::POPUP_IOS_PUSH_ASK);
  }
}

void LifeShopPopup::OnClosed() {
  // The exchange clears the flag on every close, so it speaks for one visit only. The promotion is
  // queued just for a player who was sent here without a life and neither bought nor watched.
  if (std::exchange(Globals().lifeshopBecauseNoLife, false) && !nolifeAction) {
    Id::Add(Id::POPUP_STUDIO_CROSSPROMOTION);
  }
}
