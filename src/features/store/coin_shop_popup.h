// The plain coin shop: five packs, with more coins in them while a sale runs, and coins for a
// video. The lobby opens CoinShopPopup when the server has switched the package shop off.
// InGameCoinShopPopup is the same shop for either scene, and opens only when called.
#pragma once

#include "analytics/event_params.h"
#include "ui/popup_singleton.h"

class PlainCoinShop : public Popup {
 public:
  void Close() override;
  void OnBackKey() override;
  // Reported with the next opening and closing.
  void setAppEventPayload(EventParams payload) { appEventPayload = std::move(payload); }

 protected:
  struct Manner {
    const char* closeEvent;
    bool reportsPurchases;
    bool waitsForLoadedVideo;
  };

  virtual Manner GetManner() const = 0;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void OnFrame() override;
  template <class Pack>
  void ListPacks(const std::vector<Pack>& packs);
  bool IsADAvailable() const;
  void ShowVideoWait();
  void OnShowAdButtonClick();
  void RewardVideoResult(bool completed);
  void AdLoadFailed();

  EventParams appEventPayload;
  Subscription loadFailures;
  Ref<Node> rows, SaleObj, FreeCoinAdObj, GetAdBtnObj, NoAdBtnObj;
  Ref<Text> SaleRateText, adCoinNumText, FreeCoinTime;
};

class CoinShopPopup final : public PopupSingleton<CoinShopPopup, PlainCoinShop> {
 public:
  CoinShopPopup() : PopupSingleton(POPUP_DEFINE::POPUP_COINSHOP) {}

 private:
  Manner GetManner() const override {
    return {
        .closeEvent = "CLOSE_COIN_SHOP", .reportsPurchases = false, .waitsForLoadedVideo = true};
  }
};

class InGameCoinShopPopup final : public PopupSingleton<InGameCoinShopPopup, PlainCoinShop> {
 public:
  InGameCoinShopPopup() : PopupSingleton(POPUP_DEFINE::POPUP_COINSHOP) {}

 private:
  Manner GetManner() const override {
    return {.closeEvent = "CLOSE_COIN_SHOP_INGAME",
            .reportsPurchases = true,
            .waitsForLoadedVideo = false};
  }
};
