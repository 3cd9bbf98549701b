// Tells the player, once a day, that a treasure hunt is on, and takes them to its map.
#pragma once

#include "ui/popup_singleton.h"

class TreasureOpenPopup final : public PopupSingleton<TreasureOpenPopup> {
 public:
  TreasureOpenPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASUREOPEN) {}

  // The lobby keeps it current.
  Ref<Text> timeText;

 private:
  void Build() override;
  void OKButton();
};
