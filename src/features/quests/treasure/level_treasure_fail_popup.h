// Ends a treasure level that is lost, and with it the run. Every way out leads to the hunt's map.
#pragma once

#include "ui/popup_singleton.h"

class TreasureStrip;

class LevelTreasureFailPopup final : public PopupSingleton<LevelTreasureFailPopup> {
 public:
  LevelTreasureFailPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASURELEVELFAIL) {}

  void Close() override;

 private:
  void Build() override;
  void InitPopup() override;
  void OnOpened() override;

  Ref<TreasureStrip> strip;
  bool counted = false;
};
