// Shows what a treasure box holds, before it is won, and leads on to the next level of the hunt.
#pragma once

#include "ui/popup_singleton.h"

class TreasureChest;

class TreasureRewardInfoPopup final : public PopupSingleton<TreasureRewardInfoPopup> {
 public:
  TreasureRewardInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASUREREWARDINFO) {}

  // 0 is the box of the fifth level, and anything else the royal one.
  int showIndex = 2;

 private:
  void Build() override;
  void InitPopup() override;
  void StartClose();

  Ref<TreasureChest> chest;
  Ref<Node> prizeRows;
};
