// Warns a player who is about to give up a treasure level that the hunt would start over. One who
// is out of moves is offered five more, for the second time.
#pragma once

#include "ui/popup_singleton.h"

class TreasureStrip;

class TreasureContinuePopup final : public PopupSingleton<TreasureContinuePopup> {
 public:
  enum Occasion { kQuitting, kOutOfMoves };

  TreasureContinuePopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASURECONTINUE) {}

  static void QueueFor(Occasion occasion);
  // Gives up.
  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void OnFrame() override;
  void ContinueButton();
  void BuyContinueButton();
  // After a purchase.
  void Close3();

  Occasion index = kQuitting;
  Ref<TreasureStrip> strip;
  Ref<Node> continuObj, continuCoinObj;
  Ref<Text> txtContinueCoin;
};
