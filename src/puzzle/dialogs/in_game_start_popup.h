// Tells the player what the level asks for before play begins. It has no button: the start slide
// opens it and closes it again.
#pragma once

#include "ui/popup_singleton.h"

class InGameStartPopup final : public PopupSingleton<InGameStartPopup> {
 public:
  InGameStartPopup() : PopupSingleton(POPUP_DEFINE::POPUP_INGAMESTART) {}

  void ShowPopup() { Open({.blocker = false}); }
  // The offer below the goals dims the level and shows the coins.
  void HostOffer();

  // The middle of the room below the goals, 690 x 400, where a booster may be offered.
  Ref<Node> pivotBoosterAD;

 private:
  void Build() override;
  void InitPopup() override;

  Ref<Node> goalRow;
};
