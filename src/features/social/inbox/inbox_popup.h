// The inbox: the lives that friends and team mates have sent, and their requests for one. A row
// slides out when it is dealt with, and the last one closes the dialog.
//
// The lobby's inbox lists the messages of any player. That of a level wants a social login and the
// friends permission first.
#pragma once

#include <vector>

#include "core/records/user_records.h"
#include "net/server_wait.h"
#include "platform/share_sheet.h"
#include "ui/popup_singleton.h"

class DynamicScrollRect;
class PolicyNotice;
class PushButton;
class UIShareButton;

class InboxPopup : public Popup {
 public:
  // For the rows. Confirm tells the server that the message is used, and then slides it out.
  void Confirm(int mid);
  void SlideOut(int mid);
  void ShowAlertMessage() { StepAsideFor(POPUP_DEFINE::POPUP_FULLLIFE); }

  void ClearAllMessageObjects();
  void FBLoginButton();
  void OnPermissionOkClick();

 protected:
  void Build() override;
  void OnClosed() override { fetching.End(); }
  // Shows neither messages nor anything in their place.
  void Reset(bool isPolicyNoticeDue);
  void GetMessageFromServer();
  virtual void OnAfterSharingAction(ShareResult result) = 0;

  Ref<Node> GuestLoginObject;
  Ref<PushButton> FBButton;
  Ref<Node> goPermission;

 private:
  void LoadMessageList();
  void Remove(int mid);

  // The poll may replace the player's list while the rows are scrolling through this one.
  std::vector<MessageInfo_Json> messages;
  ServerWait fetching;
  Ref<DynamicScrollRect> dynamicScrollRect;
  Ref<Node> NoMessageText;
  Ref<PolicyNotice> policyNotice;
  Ref<UIShareButton> shareButtonScript;
};

class MessagePopup final : public PopupSingleton<MessagePopup, InboxPopup> {
 public:
  MessagePopup() : PopupSingleton(POPUP_DEFINE::POPUP_MESSAGE) {}

 private:
  void InitPopup() override;
  void OnAfterSharingAction(ShareResult result) override;
};

class InGameMessagePopup final : public PopupSingleton<InGameMessagePopup, InboxPopup> {
 public:
  InGameMessagePopup() : PopupSingleton(POPUP_DEFINE::POPUP_MESSAGE) {}

 private:
  void InitPopup() override;
  void OnAfterSharingAction(ShareResult /*result*/) override { Close(); }
};
