// Tells the player in the lobby that what they asked for needs a connection.
#pragma once

#include "ui/popup_singleton.h"

class ConnetionPopup final : public PopupSingleton<ConnetionPopup> {
 public:
  ConnetionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_CONNECTION) {}

 private:
  void Build() override;
};
