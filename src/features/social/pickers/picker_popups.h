// The dialogs in which the player picks friends: to ask for a life, to send one, or to invite them.
#pragma once

#include "features/social/pickers/friend_picker.h"
#include "net/server_wait.h"
#include "ui/popup_singleton.h"

// Stays open for those who have not been asked yet.
class AskLifePicker : public FriendPicker {
 protected:
  void Build() override;
  bool MaySend() override;
  void CallBackAppRequest() override { DropRecipients(); }
};

class InGameAskLifePopup final : public PopupSingleton<InGameAskLifePopup, AskLifePicker> {
 public:
  InGameAskLifePopup() : PopupSingleton(POPUP_DEFINE::POPUP_ASKLIFE) {}
};

// The lobby's waits behind the network blocker.
class AskLifePopup final : public PopupSingleton<AskLifePopup, AskLifePicker> {
 public:
  AskLifePopup() : PopupSingleton(POPUP_DEFINE::POPUP_ASKLIFE) {}

 private:
  void Send() override;
  void CallBackAppRequest() override;
  void OnClosed() override;

  ServerWait asking;
};

class SendLifePopup final : public PopupSingleton<SendLifePopup, FriendPicker> {
 public:
  SendLifePopup() : PopupSingleton(POPUP_DEFINE::POPUP_SENDLIFE) {}

 private:
  void Build() override;
};

class InvitePopup final : public PopupSingleton<InvitePopup, FriendPicker> {
 public:
  InvitePopup() : PopupSingleton(POPUP_DEFINE::POPUP_INVITE) {}

 private:
  void Build() override;
};

using InGameInvitePopup = InvitePopup;

// Moves cannot be asked for or sent, so these two are empty and nothing opens them.
class AskMovePopup final : public PopupSingleton<AskMovePopup> {
 public:
  AskMovePopup() : PopupSingleton(POPUP_DEFINE::POPUP_ASKMOVE) {}

 private:
  void Build() override;
};

class SendMovePopup final : public PopupSingleton<SendMovePopup> {
 public:
  SendMovePopup() : PopupSingleton(POPUP_DEFINE::POPUP_SENDMOVE) {}

 private:
  void Build() override;
};
