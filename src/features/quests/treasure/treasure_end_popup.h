// Sees the player off the map of a treasure hunt that they have finished.
#pragma once

#include "ui/popup_singleton.h"

class TreasureEndPopup final : public PopupSingleton<TreasureEndPopup> {
 public:
  TreasureEndPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASUREEND) {}

  void Close() override;

 private:
  void Build() override;
};
