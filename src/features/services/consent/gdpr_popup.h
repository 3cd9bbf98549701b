// Asks a player in a consent country to accept the privacy policy.
#pragma once

#include "features/services/consent/consent_popup.h"

class UIGDPRPopup;

class GDPR_Popup final : public ConsentPopup<GDPR_Popup> {
 public:
  void ShowPopup(Action onAccept);

 private:
  void Build() override;
  void InitPopup() override;
  void Accept();

  Ref<UIGDPRPopup> ui;
  Action OnAcceptHandler;
};
