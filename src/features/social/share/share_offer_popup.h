// The two dialogs that offer to share the game and to sign in: once to every player who has come
// far enough, and to a guest who wants to invite friends.
#pragma once

#include "platform/share_sheet.h"
#include "ui/popup_singleton.h"

class PushButton;
class UIShareButton;

class ShareOfferPopup : public Popup {
 public:
  void LoginButton();

 protected:
  void BuildOffer(Wording title, Widget picture, Wording description);
  void ShowOffer(std::string_view funnelStep);
  virtual void OnAfterSharingAction(ShareResult result) = 0;

 private:
  Ref<UIShareButton> shareButtonScript;
  Ref<PushButton> FBButton;
};

class ShareIntroPopup final : public PopupSingleton<ShareIntroPopup, ShareOfferPopup> {
 public:
  ShareIntroPopup() : PopupSingleton(POPUP_DEFINE::POPUP_SHAREINTRO) {}

 private:
  void Build() override;
  void InitPopup() override { ShowOffer("0-0. Share Introduce Popup Opened"); }
  void OnAfterSharingAction(ShareResult /*result*/) override { Close(); }
};

class InviteFriendsPopup final : public PopupSingleton<InviteFriendsPopup, ShareOfferPopup> {
 public:
  InviteFriendsPopup() : PopupSingleton(POPUP_DEFINE::POPUP_INVITEFRIENDS) {}

 private:
  void Build() override;
  void InitPopup() override { ShowOffer("0-2. Invite Friends Popup Opened"); }
  void OnAfterSharingAction(ShareResult result) override;
};
