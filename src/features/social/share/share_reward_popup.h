// The coins for a player's first share, which the server pays once. Nothing offers it at present.
#pragma once

#include "ui/popup_singleton.h"

class ShareRewardPopup final : public PopupSingleton<ShareRewardPopup> {
 public:
  ShareRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_SHAREREWARD) {}

  void OnClickClaimButton();

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void OnClaimed(int status);
  void OnClaimFailed(int status);

  Ref<Text> textRewardCoinCount;
  Subscription closing;
};
