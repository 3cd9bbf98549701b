// The level-start dialog's boosters: their shop, their tutorial and the videos that pay one.
#include <algorithm>
#include <ranges>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "core/version_qf.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/ads/ad_reward_table.h"
#include "features/store/item_shop_popup.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/levelstart/ui_level_info.h"
#include "lobby/levelstart/ui_level_info_ad.h"
#include "lobby/levelstart/ui_level_info_booster.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"

namespace {

using GameConstant::ADType;

constexpr int kLevelStartTutorial = 2;

const TutorialInfo_Json* DueTutorial() {
  const int level = NetworkManager::userInfo()->game_level;
  if (level != Globals().NowPlayLevel) return nullptr;
  for (const TutorialInfo_Json& step : std::views::reverse(NetworkManager::tutorialList())) {
    if (step.location == kLevelStartTutorial && step.gid == level) return &step;
  }
  return nullptr;
}

void ReportTutorialStep(std::string_view step) {
  FacebookManager::SendAppEventInitialLaunchFunnel(
      InitialLaunchFunnelManager::StepPrefix(Globals().NowPlayLevel).append(step));
}

// What a video has won for the level that is about to be played; 0 if nothing waits.
int StoredVideoReward() {
  const auto& rewards = Globals().dicFailedBoosterID;
  const auto found = rewards.find(Globals().NowPlayLevel);
  return found == rewards.end() ? 0 : found->second;
}

bool IsBooster(AdRewardType reward) {
  return reward >= AdRewardType::BOOMERANG && reward <= AdRewardType::TNT;
}

void WatchVideo(Popup& dialog, ADType type, Callback<bool> onResult) {
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return dialog.StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  ads->Watch({type, Globals().NowPlayLevel, "Level Start Popup"}, std::move(onResult));
}

// The next offer needs a new run of failures.
void SpendVideoOffer() {
  if (!Globals().ad_failBoost_unlimit) Globals().lastFailedCount = 0;
}

}  // namespace

bool LevelInfoPopup::IsMoveTutorial() const { return Teaches(ItemId::kThreeMoves); }
bool LevelInfoPopup::IsUFOTutorial() const { return Teaches(ItemId::kUfo); }
bool LevelInfoPopup::IsTurtleTutorial() const { return Teaches(ItemId::kTurtle); }

void LevelInfoPopup::ConnectSlots() {
  for (const Ref<UILevelInfoBooster>& slot : uiLevelInfo->slots) {
    slot->onChosen = {this, [this, slot] { OnBoosterChosen(*slot); }};
    slot->onOutOfStock = {this, [this, slot] { OpenItemShop(slot->booster.iid); }};
  }
}

void LevelInfoPopup::OpenItemShop(int iid) {
  AimItemShop();
  ItemShopPopup::Instance()->CurrentItem = iid;
  StepAsideFor(GameUtils::IsLobbyScene() ? POPUP_DEFINE::POPUP_LOBBYITEMSHOP
                                         : POPUP_DEFINE::POPUP_INGAMEITEMSHOP);
}

void LevelInfoPopup::AimItemShop() const {
  const Ref<ItemShopPopup> shop = ItemShopPopup::Instance();
  shop->move3Pos = uiLevelInfo->SlotOf(ItemId::kThreeMoves)->ItemMoveToPosition();
  shop->ufoPos = uiLevelInfo->SlotOf(ItemId::kUfo)->ItemMoveToPosition();
  shop->turtlePos = uiLevelInfo->SlotOf(ItemId::kTurtle)->ItemMoveToPosition();
}

void LevelInfoPopup::CheckTutorial() {
  const TutorialInfo_Json* step = DueTutorial();
  UILevelInfoBooster* slot = step ? uiLevelInfo->SlotOf(step->item_index) : nullptr;
  if (!slot || !slot->Teach()) return;
  taughtItem = step->item_index;
  Lift({});
  uiLevelInfo->SetTutorial(step->text_key, step->character_index);
  uiLevelInfo->SetActiveTutorial(true);
  ReportTutorialStep(fmt::format(". Tutorial: Level {}-1 Start", step->gid));
}

void LevelInfoPopup::OnBoosterChosen(UILevelInfoBooster& slot) {
  if (!uiLevelInfo->IsActiveTutorial()) return;
  ReportTutorialStep(fmt::format("-1. Tutorial: {} Clicked", slot.booster.name));
  uiLevelInfo->SetActiveTutorial(false);
  slot.SetSpotlight(false);
}

// Tells the analytics what became of a booster that was recommended to the player.
void LevelInfoPopup::ReportRecommendation() {
  const bool withOthers = std::ranges::count_if(StartBooster::kAll, &StartBooster::Chosen) > 1;
  const bool isBought = Globals().is_use_item_buy;
  for (const StartBooster& booster : StartBooster::kAll) {
    if (!booster.Recommended()) continue;
    const char* checked = !booster.Chosen() ? "YES" : withOthers ? "NULL" : "NO";
    const char* others = !booster.Chosen() ? "NULL" : withOthers ? "YES" : "NO";
    if (isBought) {
      FacebookManager::SendAppEventStartItem("NULL", "NULL", checked, "NULL", others, "NULL");
    } else {
      FacebookManager::SendAppEventStartItem("NULL", "NULL", "NULL", checked, "NULL", others);
    }
  }
}

void LevelInfoPopup::InitAdSlot() {
  GameGlobalData& state = Globals();
  const int stored = StoredVideoReward();
  const auto reward = static_cast<AdRewardType>(stored);
  bool isShown = stored != 0 || DeservesVideo();
  if (Version_QF::Instance()->isDevVersion) {
    isShown = std::exchange(state.isShowItemRV, false) || isShown;
    LogInfo(
        "FailedCount : {}, AdBlocked : {}, NowPlayLevel : {}, LastFailedLevel : {}, "
        "RemainADCount : {}, boosterID : {}, SinceAgo : {}",
        state.lastFailedCount, AdManager::Instance()->IsAdBlocked(), state.NowPlayLevel,
        state.lastFailedLevel, NetworkManager::ad_booster_available_cnt(), stored,
        NetworkManager::userInfo()->reg_since_ago);
  }
  state.adRewardBooster = IsBooster(reward) ? reward : AdRewardType::NONE;
  uiLevelInfo->SetActiveAdSlot(isShown);
  if (IsBooster(reward)) {
    uiLevelInfo->uiAD->ShowEarned(ImageManager::adRewardImage.at(stored));
  } else if (isShown) {
    NetworkManager::Instance()->Statistics_WatchingAD(
        ADType::R_BOOSTER, GameConstant::ADActionType::IMPRESSION, state.NowPlayLevel);
    uiLevelInfo->uiAD->ShowOffer();
  }
}

bool LevelInfoPopup::DeservesVideo() const {
  const GameGlobalData& state = Globals();
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  const bool isStuck =
      nowLevel == state.lastFailedLevel && state.lastFailedCount >= state.continueFailRewardCount;
  const bool hasVideosLeft =
      state.ad_failBoost_unlimit || NetworkManager::ad_booster_available_cnt() >= 1;
  return isStuck && hasVideosLeft && player.pay_count <= 0 &&
         player.game_level >= state.ad_failBoost_unlockLevel &&
         !AdManager::Instance()->IsAdBlocked() && AdManager::Instance()->IsAdLoaded();
}

void LevelInfoPopup::OnShowAdButtonClick() {
  WatchVideo(*this, ADType::R_BOOSTER, {this, &LevelInfoPopup::RewardVideoResult});
}

void LevelInfoPopup::RewardVideoResult(bool watched) {
  if (!watched) return;
  GameGlobalData& state = Globals();
  const int drawn = state.adRewardTableForContinueFail->GetRandomBooster();
  const auto reward = drawn < 0 ? AdRewardType::BOOMERANG : static_cast<AdRewardType>(drawn);
  SpendVideoOffer();
  state.dicFailedBoosterID[state.NowPlayLevel] = static_cast<int>(reward);
  state.adRewardBooster = AdRewardPopup::Instance()->reward = reward;
  const auto onReportFailed = [this] {
    POPUP_DEFINE::Add(popupID);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
    Close2();
  };
  NetworkManager::Instance()->WatchingAdForBooster(static_cast<int>(reward), {},
                                                   {this, onReportFailed});
  StepAsideFor(POPUP_DEFINE::POPUP_AD_REWARD);
}

void LevelInfoPopup::OnShowAd3MoveButtonClick() {
  if (isTween) return;
  WatchVideo(*this, ADType::R_MOVE_ADD_3_START, {this, &LevelInfoPopup::Reward3MoveVideoResult});
}

void LevelInfoPopup::Reward3MoveVideoResult(bool watched) {
  if (!watched) return;
  SpendVideoOffer();
  Globals().isAd3MoveStart = true;
  OnPlayClick();
}
