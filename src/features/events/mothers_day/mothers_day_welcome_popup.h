// The welcome-back gift in its Mother's Day dress, paid in coins. Nothing opens it yet.
#pragma once

#include "ui/popup_singleton.h"

class UIWelcomebackPopup;

class MothersDayWelcomePopup final : public PopupSingleton<MothersDayWelcomePopup> {
 public:
  MothersDayWelcomePopup() : PopupSingleton(POPUP_DEFINE::POPUP_WELCOMEBACK) {}

 private:
  void Build() override;
  void InitPopup() override;
  void OnClickClaim();

  Ref<UIWelcomebackPopup> ui;
};
