// The button with which a dialog lets the player tell others of the game.
//
// A share while the share reward is unclaimed queues the displayed dialog again, and a tap without
// a network queues the connection notice. So the dialog should close on those two results.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "platform/share_sheet.h"

class Widget;

class UIShareButton final : public Component {
 public:
  // As(Ref<UIShareButton>).
  static Widget Make();
  static bool AsksDialogToClose(ShareResult result) {
    return result == ShareResult::SuccessWithReward || result == ShareResult::NotwrkNotReachable;
  }

  void SetAfterSharingAction(Callback<ShareResult> action) {
    afterSharingAction = std::move(action);
  }
  void OnClickShareButton();

 private:
  void OnShared(ShareResult result);

  Callback<ShareResult> afterSharingAction;
};
