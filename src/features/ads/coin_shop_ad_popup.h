// Offers a video for coins to a player who leaves the coin shop empty-handed.
#pragma once

#include "ui/popup_singleton.h"

class PushButton;

class CoinShopADPopup final : public PopupSingleton<CoinShopADPopup> {
 public:
  CoinShopADPopup() : PopupSingleton(POPUP_DEFINE::POPUP_COINSHOP_AD) {}

  // Keeps the OnCloseHandler that the shop has handed over, which runs once.
  void ShowPopup() { Open(); }
  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void SetADButtonActive(bool bActive);
  void OnAdLoaded();
  void OnShowAdClicked();
  void RewardVideoResult(bool result);
  void OnCoinsGranted();

  Subscription loadWait;
  Ref<PushButton> btnAD;
  Ref<Node> goText;
  Ref<Node> loadingImage;
  Ref<Text> txtDesc;
  Ref<Text> amountText;
};
