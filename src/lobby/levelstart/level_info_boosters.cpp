// The level-start dialog's boosters: their shop, their tutorial and the videos that pay one.
#include <algorithm>
#include <ranges>

#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "features/ads/ad_manager.h"
#include "lobby/levelstart/booster_video.h"
#include "lobby/levelstart/level_info_popup.h"
#include "lobby/levelstart/ui_level_info.h"
#include "lobby/levelstart/ui_level_info_booster.h"
#include "net/network_manager.h"

namespace {

using GameConstant::ADType;

constexpr int kLevelStartTutorial = 2;

// Returns the step to teach now, or null. The list is searched from its end, so the last of
// several matching entries wins.
const TutorialInfo_Json* DueTutorial() {
  const int level = NetworkManager::userInfo()->game_level;
  // Nothing is taught when an earlier level is played again.
  if (level != Globals().NowPlayLevel) return nullptr;
  for (const TutorialInfo_Json& step : std::views::reverse(NetworkManager::tutorialList())) {
    if (step.location == kLevelStartTutorial && step.gid == level) return &step;
  }
  return nullptr;
}

// Nothing is put between prefix and step, so the step brings its own joint: ". " for the start,
// "-1. " for the tap.
void ReportTutorialStep(std::string_view step) {
  FacebookManager::SendAppEventInitialLaunchFunnel(
      InitialLaunchFunnelManager::StepPrefix(Globals().NowPlayLevel).append(step));
}

}  // namespace

bool LevelInfoPopup::IsMoveTutorial() const { return Teaches(ItemId::kThreeMoves); }
bool LevelInfoPopup::IsUFOTutorial() const { return Teaches(ItemId::kUfo); }
bool LevelInfoPopup::IsTurtleTutorial() const { return Teaches(ItemId::kTurtle); }

void LevelInfoPopup::ConnectSlots() {
  for (const Ref<UILevelInfoBooster>& slot : uiLevelInfo->slots) {
    // The Ref is copied into the handler, which therefore still reaches its own slot after the
    // loop.
    slot->onChosen = {this, [this, slot] { OnBoosterChosen(*slot); }};
    slot->onOutOfStock = {this, [this, slot] { OpenItemShop(slot->booster.iid); }};
  }
}

void LevelInfoPopup::OpenItemShop(int iid) { StepAsideFor(uiLevelInfo->PrepareItemShop(iid)); }

// InitPopup calls this after it has reset the slots and cleared taughtItem.
void LevelInfoPopup::CheckTutorial() {
  const TutorialInfo_Json* step = DueTutorial();
  UILevelInfoBooster* slot = step ? uiLevelInfo->SlotOf(step->item_index) : nullptr;
  // No step, no slot for its item or a refusal by Teach leaves the dialog as it is, with
  // taughtItem still 0.
  if (!slot || !slot->Teach()) return;
  taughtItem = step->item_index;
  Lift({});
  uiLevelInfo->SetTutorial(step->text_key, step->character_index);
  uiLevelInfo->SetActiveTutorial(true);
  ReportTutorialStep(fmt::format(". Tutorial: Level {}-1 Start", step->gid));
}

void LevelInfoPopup::OnBoosterChosen(UILevelInfoBooster& slot) {
  // An ordinary choice ends here; only the tap that answers the tutorial goes on.
  if (!uiLevelInfo->IsActiveTutorial()) return;
  ReportTutorialStep(fmt::format("-1. Tutorial: {} Clicked", slot.booster.name));
  // Only the layer and the spotlight go. taughtItem stays set, so IsTutorial remains true.
  uiLevelInfo->SetActiveTutorial(false);
  slot.SetSpotlight(false);
}

// Tells the analytics what became of a booster that was recommended to the player.
void LevelInfoPopup::ReportRecommendation() {
  // The count includes the recommended booster itself, so it takes two for there to be another.
  // With only the UFO chosen this is false; with UFO and turtle it is true. It is read only for a
  // recommended booster that was chosen.
  const bool withOthers = std::ranges::count_if(StartBooster::kAll, &StartBooster::Chosen) > 1;
  const bool isBought = Globals().is_use_item_buy;
  for (const StartBooster& booster : StartBooster::kAll) {
    if (!booster.Recommended()) continue;
    const char* checked = !booster.Chosen() ? "YES" : withOthers ? "NULL" : "NO";
    const char* others = !booster.Chosen() ? "NULL" : withOthers ? "YES" : "NO";
    // A purchase decides the columns: the pair goes into the third and fifth with one, the fourth
    // and sixth without.
    if (isBought) {
      FacebookManager::SendAppEventStartItem("NULL", "NULL", checked, "NULL", others, "NULL");
    } else {
      FacebookManager::SendAppEventStartItem("NULL", "NULL", "NULL", checked, "NULL", others);
    }
  }
}

// Writes the numbers behind the offer to the log in development builds, then lets ShowIn decide.
void LevelInfoPopup::InitAdSlot() {
  const BoosterVideo video = BoosterVideo::OfMapLevel();
  const bool isDevelopment = Version_QF::Instance()->isDevVersion;
  if (isDevelopment) {
    LogInfo(
        "FailedCount : {}, AdBlocked : {}, NowPlayLevel : {}, LastFailedLevel : {}, "
        "RemainADCount : {}, boosterID : {}, SinceAgo : {}",
        video.failures, AdManager::Instance()->IsAdBlocked(), video.level, video.lastFailedLevel,
        video.videosLeft, video.StoredReward(), NetworkManager::userInfo()->reg_since_ago);
  }
  // The exchange makes isShowItemRV force the slot just once. Outside development builds the flag
  // is neither read nor cleared.
  video.ShowIn(*uiLevelInfo, isDevelopment && std::exchange(Globals().isShowItemRV, false));
}

// Built anew at the tap, so the level is the one in the globals now.
void LevelInfoPopup::OnShowAdButtonClick() { BoosterVideo::OfMapLevel().Watch(*this); }

void LevelInfoPopup::OnShowAd3MoveButtonClick() {
  if (isTween) return;
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  ads->Watch({ADType::R_MOVE_ADD_3_START, Globals().NowPlayLevel, "Level Start Popup"},
             {this, &LevelInfoPopup::Reward3MoveVideoResult});
}

// A video that was broken off changes nothing: the failures stand and the dialog stays.
void LevelInfoPopup::Reward3MoveVideoResult(bool watched) {
  if (!watched) return;
  // This video uses up the same run of failures as the booster video.
  BoosterVideo::OfMapLevel().Spend();
  // Set before OnPlayClick, which may set the level going.
  Globals().isAd3MoveStart = true;
  OnPlayClick();
}
