// A consent dialog that needs no server. Once made, it looks the country up and shows itself where
// consent is needed, or when the lookup fails. The title uses GDPR_Popup instead.
#pragma once

#include "features/services/consent/consent_popup.h"

struct HttpResponse;

class PopupBrindlesGDPR final : public ConsentPopup<PopupBrindlesGDPR> {
 private:
  void Build() override;
  void OnStart() override;
  void OnClosed() override { node->Destroy(); }

  void OnCountry(const HttpResponse& response);
  void OnPressOK();
};
