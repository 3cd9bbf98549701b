/*
 * Sells three more moves for a video, or lets the level end. ContinueButton starts the video, and
 * a rewarded result goes through CloseAndPlayOn, which hands control to MoveManager. Close leads
 * to ComtinuePopup::gotoFail instead. Both ways out give their next step to CloseThen, so it
 * belongs to the closing and is not called here directly.
 */
#include "features/ads/continue_ad_popup.h"

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "features/ads/ad_manager.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/comtinue_popup.h"
#include "puzzle/dialogs/goal_summary.h"

void ContinueADPopup::Build() {
  Panel("Popup_Title_Continue_Ad", Hue::Purple,
        Column(GoalSummary::Make().As(summary), Shining(Icon("items/booster_move3", 170), 260),
               Paragraph("Popup_Description_Continue_Ad"),
               IconButton("icons/video", "Button_WatchVideo", Hue::Purple,
                          &ContinueADPopup::ContinueButton)
                   .MinSize(440, 0),
               Row(Caption("Popup_Description_Continue_Ad_Price"),
                   Amount("icons/coin", {}, 36).As(coinText))
                   .Gap(8))
            .Pad(0, 14, 0, 0));
}

void ContinueADPopup::InitPopup() {
  const ItemList_Json* movePack = GameDataManager::GameData()->FindCatalogueItem(ItemId::kMovePack);
  // If the catalogue has no move pack, the price stays blank.
  coinText->text = movePack ? std::to_string(movePack->bundle_1_price) : "";
  SetPanelHue(Globals().hardLevelLoaderType == HardLevelLoaderType::NONE ? Hue::Purple : Hue::Red);
  summary->Fill();
}

void ContinueADPopup::OnOpened() {
  ComtinuePopup::ReportFreeMovesSeen();
  summary->ShowHardLevelBubble();
}

void ContinueADPopup::ContinueButton() {
  const Ref<AdManager> ads = AdManager::Instance();
  if (ads->IsAdBlocked()) return StepAsideFor(POPUP_DEFINE::POPUP_AD_EXHAUSTED);
  ads->Watch({.type = GameConstant::ADType::R_MOVE_ADD_3_START,
              .level = Globals().NowPlayLevel,
              .scene = "Level Start Popup",
              .reportsOutcome = false},
             {this, &ContinueADPopup::RewardVideoResult});
}

void ContinueADPopup::RewardVideoResult(bool result) {
  // A video without a reward leaves the dialog open, so the player can try again or give up.
  if (result) CloseAndPlayOn();
}

void ContinueADPopup::ClickFreeMoveButton() {
  // The free moves are spent only when the close has been accepted, so a tap that CloseThen
  // refuses costs nothing.
  if (CloseAndPlayOn()) ComtinuePopup::SpendFreeMoves();
}

// Returns whether the close was accepted, which ClickFreeMoveButton relies on before it spends
// anything.
bool ContinueADPopup::CloseAndPlayOn() {
  return CloseThen({MoveManager::Instance(), &MoveManager::Add3MoveADCount},
                   {.blocker = Blocker::Hide});
}

// A tap in the moment between a video and its result must not throw the moves away.
void ContinueADPopup::Close() {
  if (AdManager::Instance()->IsBeingWatched()) return;
  CloseThen({this, [] { ComtinuePopup::gotoFail(); }}, {.blocker = Blocker::Hide});
}
