/*
 * Shows the chosen team and its members, then decides what a tap on the join button leads to. The
 * tap first asks the server for the player's own team, since the answer depends on whether they
 * have one by now.
 */
#include "features/teams/find/team_join_info_popup.h"

#include "features/teams/members/ui_team_member_list_item.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_navigation.h"
#include "features/teams/team_summary.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "ui/dynamic_scroll_rect.h"

void TeamJoinInfoPopup::Build() {
  Panel("Popup_Title_TeamInfo", Hue::Blue,
        Column(TeamSummary::Full().As(summary),
               Well(RecyclingList(470).As(dynamicScrollRect)).Pad(4, 10),
               Button("Team_Button_Join", Hue::Green, &TeamJoinInfoPopup::ClickJoinTeam))
            .Gap(16));
}

void TeamJoinInfoPopup::InitPopup() {
  // A copy, so that the id compared in TryJoinTeam is that of the team drawn here.
  _teamDetailInfo = Teams().showingTeamInfo;
  summary->Show(_teamDetailInfo.team_info);
  UITeamMemberListItem::Fill(*dynamicScrollRect, _teamDetailInfo.member_info, false);
}

void TeamJoinInfoPopup::ClickJoinTeam() {
  // Both outcomes lead to TryJoinTeam, which goes by what the storage then holds.
  NetworkManager::Instance()->RequestMyTeamInfo({this, &TeamJoinInfoPopup::TryJoinTeam},
                                                {this, &TeamJoinInfoPopup::TryJoinTeam});
}

void TeamJoinInfoPopup::TryJoinTeam() {
  if (Teams().noMyTeamData()) {
    JoinShownTeam(*this);
  } else if (Teams().myCid() == _teamDetailInfo.team_info.team_id) {
    ShowTeamToast("Popup_Description_Team_Already_Member");
  } else {
    Close();
    // The later AddFirst goes in front, so the change dialog comes before this one.
    POPUP_DEFINE::AddFirst(popupID);
    POPUP_DEFINE::AddFirst(POPUP_DEFINE::POPUP_TEAM_CHANGE);
  }
}
