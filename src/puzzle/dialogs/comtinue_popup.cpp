/*
 * Shows either the paid or the free button and routes each answer to its outcome. Paying goes
 * through BuyMovePack to OnBought, and the free button through ClickFreeMoveButton; both end in
 * Close1, which adds the moves as its close action. Declining goes through Close, which queues a
 * further offer or else reports the loss through gotoFail. Whether moves are free is worked out
 * anew at each step from the player's level and a flag kept by the network manager.
 */
#include "puzzle/dialogs/comtinue_popup.h"

#include <utility>

#include "analytics/event_params.h"
#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/quests/quest_continue_popup.h"
#include "features/quests/treasure/treasure_continue_popup.h"
#include "features/store/offers/starter_pack_popup.h"
#include "features/store/package_coin_shop.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/goal_summary.h"
#include "puzzle/dialogs/move_purchase.h"
#include "puzzle/dialogs/slide_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"

namespace {

constexpr int kShopFromContinue = 3;
constexpr int kStarterPackFromContinue = 6;

// The limit is inclusive: with free_move_level at 10, level 10 still counts as early and level 11
// does not.
bool IsEarlyPlayer() { return NetworkManager::userInfo()->game_level <= Globals().free_move_level; }

bool IsFree() {
  return IsEarlyPlayer() || !NetworkManager::Instance()->IsEarnFreeMoveForFirstFail();
}

// True if an offer was queued, in which case the level must not be reported as lost yet. A
// treasure level returns before the advertisement check, so it leaves that flag untouched.
bool QueueNextOffer() {
  GameGlobalData& globals = Globals();
  if (globals.isTreauseLevel) {
    if (globals.NowPlayTreasureLevel <= 1) return false;
    TreasureContinuePopup::QueueFor(TreasureContinuePopup::kOutOfMoves);
    return true;
  }
  // Reading the flag also clears it, so the advertisement is not offered again until something
  // sets the flag anew.
  if (!std::exchange(globals.isPossibleGet3MoveAd, false)) return false;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_CONTINUE_3MOVE_AD);
  return true;
}

}  // namespace

void ComtinuePopup::Build() {
  const Widget struckOut =
      Row(Icon("icons/coin", 40), Outlined({}, 30).As(FreeCoinText))
          .Gap(4)
          .Stretch(false)
          .With(
              Widget("Stroke").Size(104, 6).Tint(BodyOf(Hue::Red)).Rotated(14).At(Anchor::kCenter));
  Panel("Continue_Title", Hue::Blue,
        Column(GoalSummary::Make().As(summary), Shining(ItemIcon(ItemId::kMovePack, 190), 330),
               Paragraph("Continue_Description"),
               Button(PlayOnLabel(coinText), Hue::Green, &ComtinuePopup::ContinueButton)
                   .Named("NormalButton")
                   .MinSize(440, 0)
                   .As(NormalButton),
               Button(Row(ButtonLabel("Continue_PlayOnFree", Hue::Green), struckOut), Hue::Green,
                      &ComtinuePopup::ClickFreeMoveButton)
                   .Named("FreeButton")
                   .MinSize(440, 0)
                   .As(FreeButton))
            .Pad(0, 14, 0, 0));
}

void ComtinuePopup::InitPopup() {
  coinText->text = FreeCoinText->text = std::to_string(MovePackPrice());
  // The two conditions are opposites, so exactly one of the buttons is showing.
  FreeButton->SetActive(IsFree());
  NormalButton->SetActive(!IsFree());
  SetPanelHue(Globals().hardLevelLoaderType == HardLevelLoaderType::NONE ? Hue::Blue : Hue::Red);
  summary->Fill();
}

void ComtinuePopup::OnOpened() {
  Lift({.coins = true});
  ReportFreeMovesSeen();
  summary->ShowHardLevelBubble();
}

void ComtinuePopup::ContinueButton() {
  BuyMovePack(*this, {this, &ComtinuePopup::OnBought}, {this, &ComtinuePopup::GoShopping});
}

void ComtinuePopup::GoShopping() {
  StepAsideFor(POPUP_DEFINE::POPUP_COINSHOP);
  Globals().CoinShopLocation = kShopFromContinue;
  const EventParams facts = GamePlay::ShoppingFacts("Continue Popup");
  PackageCoinShop::Instance()->setAppEventPayload(facts);
  StarterPackPopup::Instance()->setAppEventPayload(facts);
  NetworkManager::Instance()->CheckStarterPack(kStarterPackFromContinue);
}

void ComtinuePopup::OnBought() {
  ++GameManager::Instance()->addMoveCnt;
  // The flag is cleared as it is read, so one click in the quest dialog is credited with one
  // purchase at most.
  if (std::exchange(QuestContinuePopup::Instance()->isContinueButtonClick, false))
    FacebookManager::SendAppEventQuestProcessSlide_B(CLICK_INFO::Success_Use_Coin);
  Close1();
}

void ComtinuePopup::ClickFreeMoveButton() {
  // Close1 refuses while the dialog is not at rest, so a second quick tap neither adds moves nor
  // spends the free ones.
  if (IsFree() && Close1()) SpendFreeMoves();
}

void ComtinuePopup::ReportFreeMovesSeen() {
  if (IsFree()) FacebookManager::SendAppEventFreeMove(false, IsEarlyPlayer());
}

void ComtinuePopup::SpendFreeMoves() {
  if (!IsFree()) return;
  FacebookManager::SendAppEventFreeMove(true, IsEarlyPlayer());
  // An early player's free moves are reported but not marked as used, which keeps the single later
  // gift for when the early levels are over.
  if (IsEarlyPlayer()) return;
  NetworkManager::Instance()->SetEarnFreeMoveForFirstFail();
}

bool ComtinuePopup::Close1() {
  return CloseThen({this, [] { MoveManager::Instance()->Add5MoveCount(); }},
                   {.blocker = Blocker::Hide});
}

void ComtinuePopup::Close() {
  // The next offer is chosen inside the close action, so a close that is refused does not use up
  // the advertisement flag.
  const Action declined(this, [] {
    if (!QueueNextOffer()) gotoFail();
  });
  CloseThen(declined, {.blocker = Blocker::Hide});
}

void ComtinuePopup::gotoFail() {
  SlideManager::Instance()->ShowFailEffect();
  GameManager::Instance()->SendResult(ResultReason::OutOfMoves, MoveManager::Instance()->moveCount);
}
