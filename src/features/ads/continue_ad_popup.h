// The last offer of a level that has run out of moves: three more for a video. Declining loses the
// level.
#pragma once

#include "ui/popup_singleton.h"

class GoalSummary;

class ContinueADPopup final : public PopupSingleton<ContinueADPopup> {
 public:
  ContinueADPopup() : PopupSingleton(POPUP_DEFINE::POPUP_CONTINUE_3MOVE_AD) {}

  // Gives up.
  void Close() override;
  // The three moves without a video. No button offers them at present.
  void ClickFreeMoveButton();

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  void ContinueButton();
  void RewardVideoResult(bool result);
  bool CloseAndPlayOn();

  Ref<GoalSummary> summary;
  Ref<Text> coinText;
};
