/*
 * Turns the shared friend picker into separate dialogs by handing BuildPicker the texts, the kind
 * of row and the request for each. The dialogs for asking also check the connection before they
 * send. The lobby's version holds a wait from Send until the network's dialog answers or the
 * picker closes.
 */
#include "features/social/pickers/picker_popups.h"

#include "net/network_manager.h"

void AskLifePicker::Build() {
  BuildPicker({.title = "Popup_Title_Ask_Life",
               .hue = Hue::Pink,
               .icon = "icons/heart",
               .description = "Popup_Description_Ask_Life",
               .button = "Button_Ask",
               .rows = InviteListItem::Type::AskLife,
               .request = AppRequests::kAskForLife,
               .labelInLobby = "AskLife_Lobby",
               .labelInGame = "AskLife_InGame"});
}

bool AskLifePicker::MaySend() {
  if (NetworkManager::Instance()->IsConnectedNetworkWithConnectionPopUp()) return true;
  // The picker gives up altogether without a connection. Returning false stops OnPressButtonInvite
  // before it collects any recipients.
  Close();
  return false;
}

void AskLifePopup::Send() {
  // Begun before the request goes out, so that even an immediate answer finds a wait to end.
  asking = ServerWait::Full();
  AskLifePicker::Send();
}

void AskLifePopup::CallBackAppRequest() {
  // Ended before the base class drops the recipients, since that may close the dialog.
  asking.End();
  AskLifePicker::CallBackAppRequest();
}

void AskLifePopup::OnClosed() {
  // Closing without an answer would otherwise leave the wait running. This also runs when nothing
  // was sent or the answer has already ended the wait.
  asking.End();
  AskLifePicker::OnClosed();
}

void SendLifePopup::Build() {
  BuildPicker({.title = "Popup_Title_Send_Life",
               .hue = Hue::Pink,
               .icon = "icons/gift",
               .description = "Popup_Description_Send_Life",
               .button = "Button_Send",
               .rows = InviteListItem::Type::SendLife,
               .request = AppRequests::kSendLife,
               .labelInLobby = "SendLifePopup",
               .labelInGame = "SendLifePopup"});
}

void InvitePopup::Build() {
  BuildPicker({.title = "Popup_Title_Invite_Friends",
               .hue = Hue::Blue,
               .icon = "icons/friends",
               .description = "Popup_Description_Invite_Friends",
               .button = "Popup_Button_Invite_Friends",
               .rows = InviteListItem::Type::Invite,
               .request = AppRequests::kInvite,
               .labelInLobby = "InviteButton_Lobby",
               .labelInGame = "InviteButton_InGame"});
}

void AskMovePopup::Build() { Panel({}, Hue::Blue, Portrait(Mascot::Bored)); }
void SendMovePopup::Build() { Panel({}, Hue::Blue, Portrait(Mascot::Wink)); }
