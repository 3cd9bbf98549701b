/*
 * Shows the summary of the player's own team and leads on to editing it, leaving it or going back
 * to the home. Edit and close act at once, while leaving waits for the server's answer.
 */
#include "features/teams/members/team_info_popup.h"

#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_summary.h"
#include "net/network_manager.h"

void TeamInfoPopup::Build() {
  Panel("Popup_Title_TeamInfo", Hue::Blue,
        Column(TeamSummary::Full().As(summary),
               Row(Button("Team_Button_Leave", Hue::Red, &TeamInfoPopup::ClickLeave),
                   Button("Team_Button_Edit", Hue::Blue, &TeamInfoPopup::ClickEdit).As(editBtn))),
        {.onClose = &TeamInfoPopup::ClickClose});
}

void TeamInfoPopup::InitPopup() {
  summary->Show(Teams().myTeamInfo.team_info);
  editBtn->SetActive(Teams().myMemberInfo.MayManage());
}

void TeamInfoPopup::ClickEdit() {
  Close();
  POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_TEAM_INFO_EDIT);
}

// A refusal also closes the dialog and empties the queue, and then shows the toast. On success the
// queue has to be cleared before the teamless home is added, or that would be wiped too. `left`
// holds closeForGood by copy, since the answer can come after this method has returned.
void TeamInfoPopup::ClickLeave() {
  const Action closeForGood(this, [this] {
    Close();
    POPUP_DEFINE::Clear();
  });
  const auto left = [closeForGood] {
    closeForGood();
    POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_UNREGISTERED);
  };
  NetworkManager::Instance()->RequestTeamLeave({this, left}, TeamAlert::OnRefusal(closeForGood));
}

void TeamInfoPopup::ClickClose() {
  Close();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_REGISTERED);
}
