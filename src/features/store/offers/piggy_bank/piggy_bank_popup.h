// Shows what the piggy bank holds and plays the last clear's coins once. While there is room it
// leads to the next level; when it is full it can be bought.
#pragma once

#include "ui/popup_singleton.h"

class Animator;
class PiggyBankManager;
class ProgressBar;

class PiggyBankPopup final : public PopupSingleton<PiggyBankPopup> {
 public:
  PiggyBankPopup() : PopupSingleton(POPUP_DEFINE::POPUP_PIGGY_BANK) {}

  // Does nothing while there is no bank.
  void ShowPopup();
  void OnBackKey() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void UpdateUI();
  void ShowCoins();
  bool IsDisplayFull() const { return displayedCoin >= capacity; }

  Routine PlayEarning();
  Routine coinIncrease();
  void OnAnimFinished();

  void OnClickPlayButton();
  void OnClickBuyButton();
  void OnBuyPiggyBankSuccess(int coins);

  Ref<PiggyBankManager> piggyBank;
  // The bank moves on as soon as it is bought, while the dialog still shows the old one.
  int bankID = 0;
  int capacity = 0;
  int displayedCoin = 0;
  RoutineHandle earning;

  Ref<Node> goFullTalkBubble, goBtnBuy, goBtnPlay, coinPivot;
  Ref<Text> txtCollectedCoins, txtDesc, txtPrice, txtEarnCoin;
  Ref<ProgressBar> bar;
  Ref<Animator> animPiggy;
};
