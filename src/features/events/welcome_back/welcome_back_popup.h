// Greets a player who has been away for a few days with a gift. Claiming it is the only way out.
#pragma once

#include "ui/popup_singleton.h"

class UIWelcomebackPopup;

class WelcomeBackPopup final : public PopupSingleton<WelcomeBackPopup> {
 public:
  WelcomeBackPopup() : PopupSingleton(POPUP_DEFINE::POPUP_WELCOMEBACK) {}

 private:
  void Build() override;
  void InitPopup() override;
  void OnClickClaim();

  Ref<UIWelcomebackPopup> ui;
};
