// Announces a running coin sale with the server's banner and a countdown, and leads to the shop.
#pragma once

#include "net/server_wait.h"
#include "ui/popup_singleton.h"

class CoinSaleInfoPopup final : public PopupSingleton<CoinSaleInfoPopup> {
 public:
  CoinSaleInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_COINSALEINFO) {}

  // Waits a few seconds for the banner, until one has arrived in this run.
  void ShowPopup();
  // Queues the coin shop.
  void Close() override;
  void Close_Only() { CloseThen({}); }

 private:
  void Build() override;
  void InitPopup() override;
  void OnFrame() override;
  void EndDownload();

  bool isGetImage = false;
  ServerWait download;
  Subscription patience;
  Ref<Sprite> MainImage;
  Ref<Text> timeText, SaleRateText;
};
