/*
 * Asks for confirmation before a treasure level is given up. The occasion in index drives
 * everything: which button shows, whether coins are lifted into view, and what giving up does.
 * ContinueButton closes with no further action, Close3 plays on with bought moves, and Close ends
 * the level through GameManager.
 */
#include "features/quests/treasure/treasure_continue_popup.h"

#include "analytics/event_params.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "features/quests/treasure/treasure_strip.h"
#include "features/store/package_coin_shop.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/in_game_loading_popup.h"
#include "puzzle/dialogs/move_purchase.h"
#include "puzzle/dialogs/slide_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"

// The occasion is stored before the dialog is queued, since InitPopup and OnOpened read it when
// its turn comes.
void TreasureContinuePopup::QueueFor(Occasion occasion) {
  Instance()->index = occasion;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TREASURECONTINUE);
}

void TreasureContinuePopup::Build() {
  const Widget price = Row(ItemIcon(ItemId::kMovePack, 68), PlayOnLabel(txtContinueCoin));
  Panel("Treasure_Warning_Title", Hue::Orange,
        Column(Portrait(Mascot::Surprised, 240), TreasureStrip::Make().As(strip),
               Paragraph("Treasure_Warning"),
               Button("Treasure_KeepPlaying", Hue::Green, &TreasureContinuePopup::ContinueButton)
                   .MinSize(440, 0)
                   .As(continuObj),
               Button(price.Gap(10), Hue::Green, &TreasureContinuePopup::BuyContinueButton)
                   .Named("BuyMoves")
                   .MinSize(440, 0)
                   .As(continuCoinObj),
               Button("Treasure_GiveUp", Hue::Red, &Popup::Close).Named("Close")),
        {.closeButton = false});
}

void TreasureContinuePopup::InitPopup() {
  // Exactly one of the two green buttons shows: playing on is free when the player was quitting
  // and costs coins when the moves ran out.
  continuObj->SetActive(index == kQuitting);
  continuCoinObj->SetActive(index == kOutOfMoves);
  txtContinueCoin->text = std::to_string(MovePackPrice());
  strip->SetCheckUI(Globals().NowPlayTreasureLevel, TreasureStrip::Ticks::None);
}

void TreasureContinuePopup::OnOpened() {
  Lift({.coins = index == kOutOfMoves});
  strip->ShowIconAnimation(1, Globals().NowPlayTreasureLevel, "icons/warning");
}

// The board runs on behind the question, and its last cascade may end the level.
void TreasureContinuePopup::OnFrame() {
  // Once the level is decided there is nothing left to give up, so the question withdraws by
  // itself. When out of moves it stays, as the player must choose.
  if (IsOpen() && index == kQuitting && GamePlay::IsLevelDecided()) ContinueButton();
}

void TreasureContinuePopup::ContinueButton() { CloseThen({}); }

void TreasureContinuePopup::BuyContinueButton() {
  // The facts for the shop are set before stepping aside, so that they are in place when the coin
  // shop opens.
  const Action goShopping(this, [this] {
    PackageCoinShop::Instance()->setAppEventPayload(
        GamePlay::ShoppingFacts("Treausure Continue Popup"));
    StepAsideFor(POPUP_DEFINE::POPUP_COINSHOP);
  });
  BuyMovePack(*this, {this, &TreasureContinuePopup::Close3}, goShopping);
}

// Runs as the purchase's success step; the moves are added in the closing action.
void TreasureContinuePopup::Close3() {
  const Action playOn(this, [] {
    FacebookManager::SendAppEventQuestProcessSlide_B(CLICK_INFO::Success_Use_Coin);
    MoveManager::Instance()->Add5MoveCount();
  });
  CloseThen(playOn, {.blocker = Blocker::Hide});
}

void TreasureContinuePopup::Close() {
  CloseThen({this, [this] {
               // Checked again here because the board can still decide the level between the tap
               // and this action. Giving up then would clash with a result that already stands.
               if (index == kQuitting && GamePlay::IsLevelDecided()) return;
               // Out of moves, the fail effect plays on the board; a player who quits goes
               // straight to the loading dialog. Both then give up the level.
               if (index == kOutOfMoves) {
                 SlideManager::Instance()->ShowFailEffect();
               } else {
                 InGameLoadingPopup::Instance()->ShowPopup(false, true, false);
               }
               GameManager::Instance()->GiveUp(true);
             }});
}
