// Offers five more moves to a player who has run out: free on the early levels and once after them,
// and otherwise for coins. Declining leads to the next offer, if there is one, or loses the level.
#pragma once

#include "ui/popup_singleton.h"

class GoalSummary;

class ComtinuePopup final : public PopupSingleton<ComtinuePopup> {
 public:
  ComtinuePopup() : PopupSingleton(POPUP_DEFINE::POPUP_CONTINUE) {}

  void ContinueButton();
  void ClickFreeMoveButton();
  // Declines.
  void Close() override;
  // Ends the level as lost for want of moves.
  static void gotoFail();
  // Both do nothing for a player to whom no free moves are due.
  static void ReportFreeMovesSeen();
  static void SpendFreeMoves();

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void GoShopping();
  void OnBought();
  // Closes, and adds the moves. False if the dialog is not at rest.
  bool Close1();

  Ref<GoalSummary> summary;
  Ref<Node> NormalButton;
  Ref<Node> FreeButton;
  Ref<Text> coinText;
  Ref<Text> FreeCoinText;
};
