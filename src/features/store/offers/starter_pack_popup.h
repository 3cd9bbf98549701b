// The one cheap pack of coins, items and unlimited lives that is offered to a player who has never
// paid, in the lobby and in a level. NetworkManager decides when.
#pragma once

#include "analytics/event_params.h"
#include "features/store/iap_module.h"
#include "ui/popup_singleton.h"

class StarterPackPopup final : public PopupSingleton<StarterPackPopup> {
 public:
  StarterPackPopup() : PopupSingleton(POPUP_DEFINE::POPUP_STARTERPACK) {}

  // Does nothing when the server lists no starter pack.
  void ShowPopup();
  void Close() override { Close(true); }
  // `isClick` is true for the close button.
  void Close(bool isClick);
  void OnBackKey() override;
  // Reported with the next opening and closing.
  static void setAppEventPayload(EventParams payload);

 private:
  void Build() override;
  void InitPopup() override;
  void ShowPrices();
  void BuyButton();
  void OnSendBuyPackageSuccess();

  bool isPurchased = false;
  Ref<Node> contents;
  Ref<Text> coinText, priceBeforeText, priceAfterText, saleRateText;
};

using InGameStarterPackPopup = StarterPackPopup;
