// The three packages of the event sale. Each slides out of its slot when it has been bought or
// claimed, and after the last the dialog makes way for the reward.
#pragma once

#include <array>

#include "engine/callback.h"
#include "ui/popup_singleton.h"

class UIEventSalePackage;

class EventSalePopup final : public PopupSingleton<EventSalePopup> {
 public:
  // How many paid packages have been bought on this device.
  static constexpr const char* KEY_SALE_NAME = "BF_2018";

  EventSalePopup() : PopupSingleton(POPUP_DEFINE::POPUP_EVENT_SALE) {}

  void ShowPopup();
  void Close() override;
  void OnBackKey() override;

 private:
  struct Slot {
    Ref<Node> anchor, holder, completeMark, check, stamp;
    Ref<UIEventSalePackage> package;  // Empty once it has been taken.
  };

  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void OnEventSaleRemainTimeChange(int seconds);

  void OnBuyClick(int pid);
  void OnSendBuyPackageSuccess(int slot, int coins);
  Routine PlayPurchaseEffect(int slot);
  static void ShowCompletion(Slot& slot, Node& card);

  std::array<Slot, 3> listSlots;
  // How many purchase effects are playing; the dialog stays open for them.
  int blockedBySFX = 0;
  Subscription countdown;
  Ref<Text> txtReaminTime;
  Ref<Sprite> imgTitle, imgBG;
};
