/*
 * Shows the title screen and the dialogs that may come up around it. The title rooms answer its
 * questions in advance and boot the game until the play button appears; the family policy room
 * boots without answering, so that the question stays on screen. The others open their dialogs
 * without booting.
 */
#include "features/services/consent/coppa_popup2.h"
#include "features/services/consent/gdpr_popup.h"
#include "features/services/consent/popup_brindles_gdpr.h"
#include "features/services/force_update_popup.h"
#include "gallery.h"
#include "support/start.h"
#include "title/log_in_connection_lost_popup.h"
#include "title/login.h"

namespace {

void ShowTitle(Game& game) {
  // The answers have to be there before the boot, or a question would stand in the way of the play
  // button.
  AnswerTitleQuestions();
  game.Boot().UntilShown("Button_Play");
}

const GalleryRoom kRoom{
    {"Title", ShowTitle},
    {"TitleLoading",
     [](Game& game) {
       ShowTitle(game);
       // Hiding the button again brings back the look of a title that is still loading.
       Login::Instance()->SetActiveButton(false);
     }},
    {"GoogleFamilyPolicyPopup", [](Game& game) { game.Boot(); }, 1.5},
    {"CoppaPopup2", [](Game&) { CoppaPopup2::Instance()->ShowPopup({}); }},
    {"GDPR_Popup", [](Game&) { GDPR_Popup::Instance()->ShowPopup({}); }},
    {"PopupBrindlesGDPR",
     [](Game& game) {
       // The connection goes first, so that the dialog is created offline.
       game.GoOffline();
       PopupBrindlesGDPR::Instance();
     }},
    {"ForceUpdatePopup", Show<ForceUpdatePopup>},
    {"LogInConnectionLostPopup", Show<LogInConnectionLostPopup>},
};

}  // namespace
