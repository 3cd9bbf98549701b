/*
 * Shares without a picture and reports the outcome to the dialog through one stored action.
 * OnClickShareButton answers at once when there is no network; otherwise OnShared receives the
 * sheet's result and may change it before passing it on.
 */
#include "features/social/share/ui_share_button.h"

#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "features/social/share/native_share_manager.h"
#include "net/network_manager.h"
#include "net/server_wait.h"
#include "ui/popup_define.h"
#include "ui/theme.h"

using Id = POPUP_DEFINE;

Widget UIShareButton::Make() {
  return IconButton("glyphs/share", "Button_Share", Hue::Green, &UIShareButton::OnClickShareButton)
      .Having<UIShareButton>();
}

void UIShareButton::OnClickShareButton() {
  NetworkManager& network = *NetworkManager::Instance();
  if (!network.IsConnectedNetworkWithConnectionPopUp())
    return afterSharingAction(ShareResult::NotwrkNotReachable);
  FacebookManager::HardwareShareAppEvent("1. Share Button Click");
  const ServerWait wait = ServerWait::Full();
  NativeShareManager::Instance()->ShareText(
      wait.Then(Callback<ShareResult>(this, &UIShareButton::OnShared)));
}

void UIShareButton::OnShared(ShareResult result) {
  const bool isShared = result == ShareResult::Unknown || result == ShareResult::Success;
  if (isShared && LocalDataManager::IsAbleToClaimShareReward()) {
    FacebookManager::HardwareShareAppEvent("4. Share Completed");
    // The introduction is left out: it closes on every result and would otherwise come straight
    // back.
    if (Id::IsDisplayed() && Id::POPUP_STATE() != Id::POPUP_SHAREINTRO) Id::Add(Id::POPUP_STATE());
    // AsksDialogToClose accepts this result but not plain Success, so the dialog closes and its
    // queued showing can follow.
    result = ShareResult::SuccessWithReward;
  }
  if (!afterSharingAction) LogError("afterSharingAction == null");
  afterSharingAction(result);
}
