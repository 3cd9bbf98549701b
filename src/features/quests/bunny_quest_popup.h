// Nibs challenges the player to the first quest. Closing it unlocks the lobby's quest button and
// leads to the board.
#pragma once

#include "ui/popup_singleton.h"

class BunnyQuestPopup final : public PopupSingleton<BunnyQuestPopup> {
 public:
  BunnyQuestPopup() : PopupSingleton(POPUP_DEFINE::POPUP_BUNNYQUEST) {}

 private:
  void Build() override;
  void OnClosed() override;
};
