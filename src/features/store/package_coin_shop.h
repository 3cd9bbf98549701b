// The coin shop, in the lobby and in a level: bundles and coin packs in one list, which starts with
// a few and has a button for the rest. It stays open after a purchase.
#pragma once

#include "analytics/event_params.h"
#include "ui/popup_singleton.h"

class ScrollView;

class PackageCoinShop final : public PopupSingleton<PackageCoinShop> {
 public:
  PackageCoinShop() : PopupSingleton(POPUP_DEFINE::POPUP_COINSHOP) {}

  // `onClose` waits for the offer of a video, where that follows the shop.
  void ShowPopup(Action onClose = {});
  void Close() override;
  void OnBackKey() override;
  // Reported with the next opening and closing.
  void setAppEventPayload(EventParams payload) { appEventPayload = std::move(payload); }

  // The next opening shows every product.
  bool isShowAll = false;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void ShowTierPackageItem();
  void ShowAllPackageItem();
  void OnMoreClicked();

  EventParams appEventPayload;
  Action whenDone;
  Ref<ScrollView> list;
  Ref<Node> Content;
};
