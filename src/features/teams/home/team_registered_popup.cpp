/*
 * Frames chat, members and search as tabs of one dialog and ties the chat's listening to its life.
 * Opening starts the socket, chooses the chat and resets the three tabs.
 */
#include "features/teams/home/team_registered_popup.h"

#include "features/teams/chat/team_chat_data.h"
#include "features/teams/chat/ui_team_tab_chat.h"
#include "features/teams/find/team_list_tabs.h"
#include "features/teams/members/ui_team_tab_member.h"

void TeamRegisteredPopup::Build() {
  Panel("Popup_Title_MyTeam", Hue::Blue,
        UITeamTabBase::Frame({UITeamTabBase::Make(tabChat, "Team_Tab_Chat"),
                              UITeamTabBase::Make(tabMember, "Team_Tab_Members"),
                              UITeamTabBase::Make(tabSearch, "Team_Tab_Search")}));
}

void TeamRegisteredPopup::InitPopup() {
  TeamChatData::Instance()->InitSocket();
  tabChat->Choose();
  tabChat->Reset();
  tabMember->Reset();
  tabSearch->Reset();
}

void TeamRegisteredPopup::OnOpened() { tabChat->SetChatInit(); }

void TeamRegisteredPopup::Close() {
  // The chat stops listening only if CloseThen accepts the closing.
  if (CloseThen({})) tabChat->StopListening();
}

// Also when it has only stepped aside for another dialog.
void TeamRegisteredPopup::OnClosed() { tabChat->StopListening(); }

void TeamRegisteredPopup::OnBackKey() {
  // CloseKeyboard returns false when it had nothing to cancel, and only then does the key close
  // the home.
  if (!tabChat->CloseKeyboard()) Close();
}
