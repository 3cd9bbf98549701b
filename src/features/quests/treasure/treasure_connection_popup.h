// Stands before a treasure box that cannot open because the server has not answered. The player may
// try again as often as they like, or leave.
#pragma once

#include "ui/popup_singleton.h"

class TreasureConnectionPopup final : public PopupSingleton<TreasureConnectionPopup> {
 public:
  static constexpr int kResultMissing = 1;

  TreasureConnectionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TREASURECONNECTION) {}

  void ShowPopup(int reason);
  // Tries again.
  void Close() override;

 private:
  void Build() override;
  void Leave();

  int idx = 0;
};
