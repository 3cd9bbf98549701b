// A list of friends with tick boxes, all ticked at first, and a button that sends one request to
// the first fifty who are ticked. The dialogs in picker_popups.h say whom it lists and what it
// sends.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "features/social/app_requests.h"
#include "features/social/pickers/invite_list_item.h"
#include "ui/popup.h"

class DynamicScrollRect;
class Pulse;
class PushButton;
class ToggleButton;

class FriendPicker : public Popup {
 public:
  void LoadInviteFriensList(const FB_Friends& friendsList);
  void OnToggleChanged(const std::string& userID, bool toggle);
  void OnToggleSelectAll(bool toggle);
  void OnPressButtonInvite();
  void OnClickPermissionOK();

 protected:
  struct Purpose {
    const char* title;
    Hue hue;
    const char* icon;
    const char* description;
    const char* button;
    InviteListItem::Type rows;
    AppRequestKind request;
    // For the analytics of the permission request.
    const char* labelInLobby;
    const char* labelInGame;
  };

  void BuildPicker(const Purpose& newPurpose);
  void InitPopup() override;
  void OnClosed() override;
  // False keeps the request from being sent.
  virtual bool MaySend() { return true; }
  virtual void Send();
  // The network's dialog has closed, whether or not it has sent the request.
  virtual void CallBackAppRequest() { Close(); }
  // Takes the recipients of the last request off the list, and closes if nobody is left.
  void DropRecipients();

 private:
  void OnFrame() override;
  bool IsInviting() const { return purpose.rows == InviteListItem::Type::Invite; }
  void Clear();
  void FetchIfPermitted();
  void ShowRows();
  void ShowSelection();

  Purpose purpose{};
  // As shown, which is shuffled.
  std::vector<FB_Friends_Data> invitableFriends;
  // In the order of the network's reply, which decides who the first fifty are.
  std::vector<std::pair<std::string, bool>> toggleInvitableFriends;
  std::vector<std::string> invitableFriendsUID;

  Ref<DynamicScrollRect> dynamicScrollRect;
  Ref<Node> controls;
  Ref<Node> goPermisson;
  Ref<Node> nobody;
  Ref<ToggleButton> toggleCheckAll;
  Ref<PushButton> buttonInvite;
  Ref<Pulse> ButtonAni;
};
