// Tells the player that no video can be shown just now.
#pragma once

#include "ui/popup_singleton.h"

class AdExhaustedPopup final : public PopupSingleton<AdExhaustedPopup> {
 public:
  AdExhaustedPopup() : PopupSingleton(POPUP_DEFINE::POPUP_AD_EXHAUSTED) {}

 private:
  void Build() override;
};
