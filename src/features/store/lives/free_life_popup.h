// The one-time gift for a player who has run out of lives for the first time: an hour of unlimited
// lives. Showing the dialog is what gives it.
#pragma once

#include "ui/popup_singleton.h"

class FreeLifePopup final : public PopupSingleton<FreeLifePopup> {
 public:
  FreeLifePopup() : PopupSingleton(POPUP_DEFINE::POPUP_FREELIFE) {}

  // Where in the play scene the lives ran out.
  static constexpr int kAtLevelStart = 1;
  static constexpr int kAtRetry = 2;
  int lifeLocation = kAtLevelStart;

 private:
  void Build() override;
  void InitPopup() override;

  Ref<Text> lengthText;
};

using InGameFreeLifePopup = FreeLifePopup;
