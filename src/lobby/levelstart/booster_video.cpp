/*
 * Decides whether a start dialog offers a video, plays it and stores the booster it wins. Either
 * factory makes a short-lived BoosterVideo bound to its own set of globals, and the remaining code
 * serves both. ShowIn shows a stored prize or the offer; Watch leads, once the video was watched,
 * to RewardVideoResult, which spends the failures, stores a drawn booster under the level and
 * reports it.
 */
#include "lobby/levelstart/booster_video.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "features/ads/ad_reward_popup.h"
#include "features/ads/ad_reward_table.h"
#include "lobby/levelstart/ui_level_info.h"
#include "lobby/levelstart/ui_level_info_ad.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"

using GameConstant::ADType;

// failures and rewards are references into the globals, so even const methods change them. The
// numbers beside them are copies, so make a new object whenever current ones are needed.
BoosterVideo BoosterVideo::OfMapLevel() {
  GameGlobalData& state = Globals();
  return {.type = ADType::R_BOOSTER,
          .scene = "Level Start Popup",
          .dialogID = POPUP_DEFINE::POPUP_LEVELINFO,
          .level = state.NowPlayLevel,
          .unlockLevel = state.ad_failBoost_unlockLevel,
          .lastFailedLevel = state.lastFailedLevel,
          .videosLeft = NetworkManager::ad_booster_available_cnt(),
          .failures = state.lastFailedCount,
          .rewards = state.dicFailedBoosterID,
          .report = &NetworkManager::WatchingAdForBooster};
}

BoosterVideo BoosterVideo::OfTreasureLevel() {
  // Stands in when the placement list has no entry for this video.
  constexpr int kUsualUnlockLevel = 28;
  GameGlobalData& state = Globals();
  const auto& placements = NetworkManager::adList();
  const auto rule = std::ranges::find(placements, static_cast<int>(ADType::R_TREASURE_BOOSTER),
                                      &ADList_Json::ad_type);
  return {.type = ADType::R_TREASURE_BOOSTER,
          .scene = "Treasure Level Start Popup",
          .dialogID = POPUP_DEFINE::POPUP_TREASURELEVELINFO,
          .level = state.NowPlayTreasureLevel,
          .unlockLevel = rule == placements.end() ? kUsualUnlockLevel : rule->unlock_level,
          .lastFailedLevel = state.lastFailedLevel_Treasure,
          .videosLeft = NetworkManager::ad_game_fail_tbox_available_cnt(),
          .failures = state.lastFailedCount_Treasure,
          .rewards = state.dicFailedBoosterID_Treasure,
          .report = &NetworkManager::WatchingAdForBooster_Treasure};
}

int BoosterVideo::StoredReward() const {
  const auto found = rewards.find(level);
  return found == rewards.end() ? 0 : found->second;
}

bool BoosterVideo::IsDeserved() const {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // The failures count only for the level failed last; moving to another level withdraws the
  // offer.
  const bool isStuck = level == lastFailedLevel && failures >= Globals().continueFailRewardCount;
  const bool hasVideosLeft = Globals().ad_failBoost_unlimit || videosLeft >= 1;
  return isStuck && hasVideosLeft && player.pay_count <= 0 && player.game_level >= unlockLevel &&
         !AdManager::Instance()->IsAdBlocked() && AdManager::Instance()->IsAdLoaded();
}

void BoosterVideo::ShowIn(UILevelInfo& view, bool isForced) const {
  const int stored = StoredReward();
  const auto reward = static_cast<AdRewardType>(stored);
  const bool isBooster = reward >= AdRewardType::BOOMERANG && reward <= AdRewardType::TNT;
  // A prize already won is shown even if the player no longer qualifies for an offer.
  const bool isShown = isForced || stored != 0 || IsDeserved();
  // Written on each showing, so that a prize of another level does not linger.
  Globals().adRewardBooster = isBooster ? reward : AdRewardType::NONE;
  view.SetActiveAdSlot(isShown);
  if (isBooster) {
    view.uiAD->ShowEarned(ImageManager::adRewardImage.at(stored));
  } else if (isShown) {
    // Counted for an offer only, not when the slot shows a prize.
    NetworkManager::Instance()->Statistics_WatchingAD(type, GameConstant::ADActionType::IMPRESSION,
                                                      level);
    view.uiAD->ShowOffer();
  }
}

void BoosterVideo::Watch(Popup& dialog) const {
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return dialog.StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  // The copy of *this is needed because callers use a temporary, which is gone when the video
  // ends. Its references still lead to the globals.
  ads->Watch({type, level, scene}, {&dialog, [*this, &dialog](bool watched) {
                                      if (watched) RewardVideoResult(dialog);
                                    }});
}

void BoosterVideo::Spend() const {
  // With the unlimited flag the run of failures stands, so the same level can earn another offer.
  if (!Globals().ad_failBoost_unlimit) failures = 0;
}

void BoosterVideo::RewardVideoResult(Popup& dialog) const {
  const int drawn = Globals().adRewardTableForContinueFail->GetRandomBooster();
  // A negative draw still pays: it becomes a BOOMERANG.
  const auto reward = drawn < 0 ? AdRewardType::BOOMERANG : static_cast<AdRewardType>(drawn);
  Spend();
  rewards[level] = static_cast<int>(reward);
  Globals().adRewardBooster = AdRewardPopup::Instance()->reward = reward;
  // The id is copied because this object may be gone when the report fails. The prize stays stored
  // in that case, and the dialog is queued along with the connection notice.
  const Action OnReportToServerFail(&dialog, [&dialog, id = dialogID] {
    POPUP_DEFINE::Add(id);
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONNECTION);
    // The plain close, which keeps the chosen boosters.
    dialog.Popup::Close();
  });
  (*NetworkManager::Instance().*report)(static_cast<int>(reward), {}, OnReportToServerFail);
  dialog.StepAsideFor(POPUP_DEFINE::POPUP_AD_REWARD);
}
