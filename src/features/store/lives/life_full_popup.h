// Tells the player that a friend's life must wait in the inbox, since there is no room for it.
#pragma once

#include "ui/popup_singleton.h"

class LifeFullPopup final : public PopupSingleton<LifeFullPopup> {
 public:
  LifeFullPopup() : PopupSingleton(POPUP_DEFINE::POPUP_FULLLIFE) {}

 private:
  void Build() override;
};

using InGameLifeFullPopup = LifeFullPopup;
