/*
 * Shows the policy and carries the acceptance on: ShowPopup keeps the handler and reports the
 * showing, and Accept saves, reports and then runs the handler.
 */
#include "features/services/consent/gdpr_popup.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "features/services/consent/ui_gdpr_popup.h"
#include "features/services/coppa_gdpr_checker.h"

namespace {

enum PopupAction { kShown, kAccepted };

void Report(PopupAction action) {
  FacebookManager::SendAppEventGDPR(Globals().gdprLocale, Globals().gdprNRU, action);
}

}  // namespace

void GDPR_Popup::ShowPopup(Action onAccept) {
  OnAcceptHandler = std::move(onAccept);
  Report(kShown);
  Ask();
}

void GDPR_Popup::Build() {
  Question("Popup_Title_GDPR", Hue::Blue,
           UIGDPRPopup::Make(GameConstant::urlPolicy(), &GDPR_Popup::Accept).As(ui));
}

void GDPR_Popup::InitPopup() {
  const auto& rules = CoppaGDPRChecker::Instance()->gdprData;
  // Both the rules and their text block may be absent, and the texts from UIGDPRPopup::Make then
  // stay as they are.
  if (rules && rules->gdpr_brindles) {
    ui->SetDesc(rules->gdpr_brindles->text_1, rules->gdpr_brindles->text_2);
  }
}

void GDPR_Popup::Accept() {
  // Only the first tap passes, so one acceptance is not saved or reported twice.
  if (!Dismiss()) return;
  CoppaGDPRChecker::SaveAcceptPP();
  Report(kAccepted);
  OnAcceptHandler();
}
