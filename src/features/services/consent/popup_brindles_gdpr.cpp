/*
 * Looks up the player's country as soon as it starts and shows the consent form if that country
 * requires it. An answer already stored under SavePPKey ends it before any request is sent.
 * Pressing OK stores that answer, and closing destroys the node.
 */
#include "features/services/consent/popup_brindles_gdpr.h"

#include "core/game_constant.h"
#include "engine/scene.h"
#include "features/services/consent/ui_gdpr_popup.h"
#include "features/services/coppa_gdpr_checker.h"
#include "net/network_types.h"
#include "platform/http_client.h"
#include "platform/settings_store.h"

void PopupBrindlesGDPR::Build() {
  Question("Popup_Title_GDPR", Hue::Blue,
           UIGDPRPopup::Make(GameConstant::urlMakerPolicy(), &PopupBrindlesGDPR::OnPressOK));
  // The country lookup may finish after the scene has changed, so the node has to outlive the
  // scene.
  KeepAcrossScenes(*node);
  node->sortingOrder = Layer::kAbovePopups;
}

void PopupBrindlesGDPR::OnStart() {
  if (Service<SettingsStore>().GetInt(CoppaGDPRChecker::SavePPKey) != 0) return node->Destroy();
  Service<HttpClient>().Send(HttpRequest::Get(GameConstant::IP_API_URL()),
                             {this, &PopupBrindlesGDPR::OnCountry});
}

void PopupBrindlesGDPR::OnCountry(const HttpResponse& response) {
  // With no country to go by, the player is asked rather than passed over.
  if (!response.IsSuccess()) {
    LogInfo("[GDPR] {}", response.Problem());
    return Ask();
  }
  const auto location = ParseRecord<LocationData>(response.body);
  if (!location) return;
  LogInfo("CountryCode = {}", location->countryCode);
  if (CoppaGDPRChecker::IsConsentCountry(location->countryCode)) Ask();
}

void PopupBrindlesGDPR::OnPressOK() {
  // The value 1 is the one CheckAcceptPP_Local looks for, so CoppaGDPRChecker also takes this as
  // accepted.
  if (Dismiss()) Service<SettingsStore>().SetInt(CoppaGDPRChecker::SavePPKey, 1);
}
