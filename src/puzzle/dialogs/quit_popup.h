// Asks whether the player really wants to go: out of the game, or out of a level to the lobby.
#pragma once

#include "ui/popup_singleton.h"

class QuitPopup final : public PopupSingleton<QuitPopup> {
 public:
  QuitPopup() : PopupSingleton(POPUP_DEFINE::POPUP_QUIT) {}

  void OKBUTTON();

 private:
  void Build() override;
  void Leave();
};
