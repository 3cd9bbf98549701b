// The dialog of the targeted offer, in the lobby and in a level: a bonus that either button claims,
// or a package of coins, alone, with unlimited lives or with items.
#pragma once

#include "core/records/shop_records.h"
#include "features/store/held_back_gain.h"
#include "ui/popup_singleton.h"

class EventParams;

class OptimoveTargetingPopup final : public PopupSingleton<OptimoveTargetingPopup> {
 public:
  enum class PopupType { NONE = -1, BONUS, PACKAGE, COIN_LIFE, COIN };

  OptimoveTargetingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_OPTIMOVE_TARGETING) {}

  // Does nothing without an offer that is still to be had.
  void ShowPopup();
  // A bonus is claimed instead, unless that has just failed.
  void Close() override;
  void OnBackKey() override;

 private:
  enum class EnumPurchaseStepReached { None, PopupOpend, ClickedPurchaseButton, Purchased };

  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  Widget BonusTab();
  Widget PackageTab();
  void SetOriginalSalePrice();

  void OnClaimButton();
  void OnBonusClaim();
  void EarnBunus();
  Routine CountUpCoins(int count);
  void PurchasePackage();
  void OnSendBuyPackageSuccess();

  void SendAppEvent(const char* name, float valueToSum, const EventParams& more) const;
  void ReportStep(EnumPurchaseStepReached step) const;

  PopupType type = PopupType::NONE;
  PackageList_Json packageInfo;
  std::string productID;
  double popupOpenTime = 0;
  int nPurchaseClickCount = 0;
  bool hasClaimFailed = false;
  HeldBackGain coinsInTheAir;

  Ref<Node> tab, prize, btnClaim, goOriginalPrice, failureNote;
  Ref<Text> txtClaimButton, txtOriginalPrice, txtSalePrice;
  Ref<Node> goPriceField;
};
