/*
 * Asks before removing the member whom a row has stored in Teams().selectedMemberInfo. InitPopup()
 * copies that record, so the name shown and the id sent belong together. Removal ends in
 * ReturnToTeamHome(), which fetches the team again; cancelling just queues the home.
 */
#include "features/teams/members/team_ban_popup.h"

#include "features/teams/members/ui_team_member_list_item.h"
#include "features/teams/team_alert.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/team_navigation.h"
#include "net/network_manager.h"
#include "ui/ui_portrait.h"

void TeamBanPopup::Build() {
  Panel("Popup_Title_TeamBan", Hue::Red,
        Column(Well(Column(Avatar(170).As(imageProfile), Heading().As(txtUserName)).Gap(8)),
               Paragraph("Popup_Description_Team_Ban"),
               Row(Button("Button_Cancel", Hue::Blue, &TeamBanPopup::ClickClose),
                   Button("Team_Button_Remove", Hue::Red, &TeamBanPopup::ClickBan))),
        {.onClose = &TeamBanPopup::ClickClose});
}

void TeamBanPopup::InitPopup() {
  bPressed = false;
  info = Teams().selectedMemberInfo;
  txtUserName->text = info.name;
  UITeamMemberListItem::ShowPicture(*imageProfile, info);
}

// bPressed drops further taps while a request is under way. A refusal or a missing answer releases
// it; after a success it stays set until InitPopup() runs again.
void TeamBanPopup::ClickBan() {
  if (std::exchange(bPressed, true)) return;
  const Action release(this, [this] { bPressed = false; });
  const auto removed = [this] {
    Close();
    ReturnToTeamHome();
  };
  NetworkManager::Instance()->RequestTeamBanish(info.br_uid, {this, removed},
                                                TeamAlert::OnRefusal(release), release);
}

void TeamBanPopup::ClickClose() {
  Close();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_REGISTERED);
}
