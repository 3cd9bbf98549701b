// The event sale's button in the lobby.
#include "core/game_global_data.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "lobby/feature_button.h"
#include "lobby/lobby.h"
#include "ui/popup_define.h"

void Lobby::CheckEventSale() {
  EventSaleManager& sale = *EventSaleManager::Instance();
  uiSaleBtn->SetShown(sale.IsEventOn());
  if (!sale.IsEventOn()) return;
  // The picture may still be loading, in which case the manager keeps this setter and calls it on
  // arrival.
  sale.AssignButtonImage({uiSaleBtn, &FeatureButton::SetPicture});
  sale.SubscribeRemainTimeChangeEvent({this, &Lobby::OnEventSaleRemainTimeChange});
}

// The countdown's last word may well be 0.
void Lobby::OnEventSaleRemainTimeChange(int seconds) {
  // The countdown can pass below 0 in one tick, so the test isn't for 0 alone.
  seconds <= 0 ? uiSaleBtn->SetShown(false) : uiSaleBtn->ShowTime(seconds);
}

void Lobby::OnClickEventSaleButton() {
  // The sale can end after the button was last updated, so a click asks again.
  if (!EventSaleManager::Instance()->IsEventOn()) return;
  Globals().specialPkgWhere = GameGlobalData::eSpecialPkgWhere::LOBBY_ICON;
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_EVENT_SALE);
}
