// Thanks the player for taking the whole event sale, and hands over to the capsule machine for a
// free premium draw. The reward stays due until the server has drawn it, or refused to.
#pragma once

#include "ui/popup_singleton.h"

class EventSaleCompletePopup final : public PopupSingleton<EventSaleCompletePopup> {
 public:
  EventSaleCompletePopup() : PopupSingleton(POPUP_DEFINE::POPUP_EVENT_SALE_COMPLETE) {}

 private:
  void Build() override;
  void InitPopup() override;
  void FreePremiumGachaForReward();
  void OnSuccessGacha();
  void OnFailGacha() { Close(); }

  bool isRequested = false;
};
