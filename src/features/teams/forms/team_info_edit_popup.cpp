/*
 * Loads the player's team into a TeamForm with a fixed name and sends the changes to the server.
 * The form's onChanged picks which of two save buttons shows: the green one sends, the grey one
 * says what is wrong. Saving and closing both end in the team home.
 */
#include "features/teams/forms/team_info_edit_popup.h"

#include <nlohmann/json.hpp>

#include "engine/strings.h"
#include "features/teams/forms/team_form.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_navigation.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"

void TeamInfoEditPopup::Build() {
  const Widget save =
      Stack(Button("Team_Button_Save", Hue::Green, &TeamInfoEditPopup::ClickSave).As(saveOnBtn),
            Button("Team_Button_Save", Hue::Grey, &TeamInfoEditPopup::ClickCreateFail)
                .Named("CannotSave")
                .As(saveOffBtn));
  Panel("Popup_Title_TeamEdit", Hue::Blue, TeamForm::Make(TeamForm::Name::Fixed, save).As(form),
        {.onClose = &TeamInfoEditPopup::ClickClose});
  // Subscribed while building, so that the Fill in InitPopup already sets the buttons.
  form->onChanged.Add(this, &TeamInfoEditPopup::CheckCanSave);
}

void TeamInfoEditPopup::InitPopup() {
  // A successful save leaves the flag set, so it is cleared here for the next opening.
  bPressed = false;
  const TeamInfo& team = Teams().myTeamInfo.team_info;
  form->Fill(team.team_name, team.team_describe, team.Emblem(),
             ParseInt(team.team_level_min).value_or(0));
}

void TeamInfoEditPopup::CheckCanSave() {
  saveOnBtn->SetActive(form->IsComplete());
  saveOffBtn->SetActive(!form->IsComplete());
}

void TeamInfoEditPopup::ClickSave() {
  // A second tap while a request is running finds the flag already true and sends nothing.
  if (std::exchange(bPressed, true)) return;
  Json fields = form->Fields();
  fields["team_id"] = Teams().myCid();
  const Action release(this, [this] { bPressed = false; });
  NetworkManager::Instance()->RequestTeamEdit(fields, {this, &TeamInfoEditPopup::ClickClose},
                                              TeamAlert::OnRefusal(release), release);
}

void TeamInfoEditPopup::ClickCreateFail() {
  if (const char* complaint = form->Complaint()) ShowTeamToast(complaint);
}

void TeamInfoEditPopup::ClickClose() {
  Close();
  ReturnToTeamHome();
}
