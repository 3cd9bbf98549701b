// Invites the player to share a remarkable clear, on the way out of the level.
#pragma once

#include "platform/share_sheet.h"
#include "ui/popup_singleton.h"

class SuccessSharePopup final : public PopupSingleton<SuccessSharePopup> {
 public:
  enum class ShareType { NONE = -1, CONTINUOUS_SUCCESS, CONTINUOUS_FAIL, NO_MORE_MOVE };

  SuccessSharePopup() : PopupSingleton(POPUP_DEFINE::POPUP_SUCCESS_SHARE) {}

  // `onClose` runs however the dialog is left.
  void ShowPopup(ShareType type, int achiveCount, const Action& onClose);
  void OnCloseClick();
  void OnShareClick();

 private:
  void Build() override;
  void OnShareCompleted(ShareResult result);

  Ref<Sprite> img;
  Ref<Text> txtDesc;
};
