// The curtain behind which the play scene is left or started again.
#pragma once

#include "ui/popup_singleton.h"

class InGameLoadingPopup final : public PopupSingleton<InGameLoadingPopup> {
 public:
  InGameLoadingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LOADING) {}

  void ShowPopup(bool isRestart, bool isTreasure, bool isChampLeague);

 private:
  void Build() override {}
};
