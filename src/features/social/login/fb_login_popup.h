// Invites a guest to sign in to the social network, and welcomes them once they have.
#pragma once

#include "ui/popup_singleton.h"

class PushButton;

class FBLoginPopup final : public PopupSingleton<FBLoginPopup> {
 public:
  FBLoginPopup() : PopupSingleton(POPUP_DEFINE::POPUP_FACEBOOKLOGIN) {}

  void LoginButton();

 private:
  void Build() override;
  void InitPopup() override;

  Ref<PushButton> FBButton;
};

class FBLoginSuccessPopup final : public PopupSingleton<FBLoginSuccessPopup> {
 public:
  FBLoginSuccessPopup() : PopupSingleton(POPUP_DEFINE::POPUP_FACEBOOKSUCCESS) {}

 private:
  void Build() override;
  void InitPopup() override;
};
