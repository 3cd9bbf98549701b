#include "gallery.h"
#include "net/title/log_in_connection_lost_popup.h"
#include "net/title/login.h"
#include "services/consent/coppa_popup2.h"
#include "services/consent/gdpr_popup.h"
#include "services/consent/popup_brindles_gdpr.h"
#include "services/force_update_popup.h"
#include "support/start.h"

namespace {

void ShowTitle(Game& game) {
  AnswerTitleQuestions();
  game.Boot().UntilShown("Button_Play");
}

const GalleryRoom kRoom{
    {"Title", ShowTitle},
    {"TitleLoading",
     [](Game& game) {
       ShowTitle(game);
       Login::Instance()->SetActiveButton(false);
     }},
    {"GoogleFamilyPolicyPopup", [](Game& game) { game.Boot(); }, 1.5},
    {"CoppaPopup2", [](Game&) { CoppaPopup2::Instance()->ShowPopup({}); }},
    {"GDPR_Popup", [](Game&) { GDPR_Popup::Instance()->ShowPopup({}); }},
    {"PopupBrindlesGDPR",
     [](Game& game) {
       game.GoOffline();
       PopupBrindlesGDPR::Instance();
     }},
    {"ForceUpdatePopup", Show<ForceUpdatePopup>},
    {"LogInConnectionLostPopup", Show<LogInConnectionLostPopup>},
};

}  // namespace
