// Opens the chest at the end of a treasure hunt.
#pragma once

#include "ui/popup_singleton.h"

class TreasureRewardPopup final : public PopupSingleton<TreasureRewardPopup> {
 public:
  TreasureRewardPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASUREREWARD) {}

  void InitPopup() override;
  void ShowGold();

 private:
  void Build() override;
};
