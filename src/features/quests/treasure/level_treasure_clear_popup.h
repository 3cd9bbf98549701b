// Celebrates a treasure level that is won. After the last one it stays open under the box, which
// closes it.
#pragma once

#include "ui/popup_singleton.h"

class TreasureChest;
class TreasureStrip;

class LevelTreasureClearPopup final : public PopupSingleton<LevelTreasureClearPopup> {
 public:
  LevelTreasureClearPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASURELEVELCLEAR) {}

  // Both wait for the level's result to be answered. The first goes by way of the box, if one is
  // due.
  void Close() override;
  void Close1();

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;
  bool CanClose() const;

  Ref<TreasureStrip> strip;
  Ref<TreasureChest> chest;
  Ref<Text> praiseText, socreText;
  Ref<Node> confetti;
};
