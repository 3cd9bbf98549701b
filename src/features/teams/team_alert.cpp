/*
 * Turns the code of a refused team command into a toast. OnRefusal() makes the callback for a
 * request: it runs the caller's own step, then looks the code up in kToasts.
 */
#include "features/teams/team_alert.h"

#include "engine/strings.h"
#include "features/teams/ui_team_alert_message_controller.h"

namespace {

// These numbers do not follow TEAM_SERVER_EXCEPTION_CODE: a full team is 114 here and 108 there.
constexpr std::pair<int, const char*> kToasts[] = {
    {104, "Popup_Description_Team_Noteam_Search_Tooshort"},
    {106, "Popup_Description_Team_Disappeared"},
    {107, "Popup_Description_Team_Kickedout_message"},
    {110, "Popup_Description_Team_Kickedout_message"},
    {112, "Popup_Description_Team_Already_Kickedout"},
    {113, "Popup_Description_Team_Member_Kicked_Cannotjoin"},
    {114, "Popup_Description_Team_Join_Full"},
    {122, "Popup_Description_Team_Join_Lowlevel"},
};

}  // namespace

void TeamAlert::ShowAlert(const std::string& code) {
  LogWarning("TEAM ERROR CODE: {}", code);
  for (const auto& [number, key] : kToasts) {
    // A code that is no number yields an empty optional, which equals none of the entries.
    if (ParseInt(code) == number) ShowTeamToast(key);
  }
}

Callback<std::string> TeamAlert::OnRefusal(Action first) {
  return {WholeRun(), [first](const std::string& code) {
            first();
            ShowAlert(code);
          }};
}
