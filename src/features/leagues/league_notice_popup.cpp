/*
 * Shows a short notice with one OK button, and uses up the flag that called for it.
 */
#include "features/leagues/league_notice_popup.h"

#include "core/game_global_data.h"

void LeagueNoticePopup::Build() {
  Panel(
      "League_Notice_Title", Hue::Blue,
      Column(Row(Portrait(Mascot::Wink), Icon("icons/medal", 150)), Paragraph("League_Notice_Text"),
             Button("Button_OK", Hue::Green, &LeagueNoticePopup::OnClickOK)));
}

// Cleared on showing, so the notice does not come back before the next invitation.
void LeagueNoticePopup::InitPopup() { Globals().league_reduce_target = false; }
