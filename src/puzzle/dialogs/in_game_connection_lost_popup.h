// Tells the player, during a level, that the network cannot be reached. It only informs: whoever
// opens it decides with the close action what follows.
#pragma once

#include "ui/popup_singleton.h"

class InGameConnectionLostPopup final : public PopupSingleton<InGameConnectionLostPopup> {
 public:
  InGameConnectionLostPopup() : PopupSingleton(POPUP_DEFINE::POPUP_CONNECTION) {}

 private:
  void Build() override;
};
