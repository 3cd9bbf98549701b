// The bar under the board: the items, the pause button and the button that skips the finale.
#pragma once

#include "core/singleton.h"

class UIManager final : public Singleton<UIManager> {
 public:
  void InitPositions();
  void BotUIInit();
  void ShowPunchGunAnimation();
  void StopPunchGunAnimation();
  // Does nothing while the button is shown.
  void ShowSkipButton();
  void HideSkipButton();

  bool isShowAni = false;
};
