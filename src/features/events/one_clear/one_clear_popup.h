// Explains the one-clear booster: the three hats, what each brings, which one the player wears and
// how long the event still runs. A hat that was just won is celebrated once.
#pragma once

#include <array>

#include "ui/popup_singleton.h"

class ProgressBar;
class UIOneClearSlot;

class OneClearPopup final : public PopupSingleton<OneClearPopup> {
 public:
  OneClearPopup() : PopupSingleton(POPUP_DEFINE::POPUP_ONE_CLEAR) {}

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void SetRemainTime(int seconds);
  void ShowStepUpFX(int step);
  void GoToCurrentLevel();

  Ref<ProgressBar> slider;
  std::array<Ref<UIOneClearSlot>, 3> stepSlots;
  Ref<Text> txtRemain;
};
