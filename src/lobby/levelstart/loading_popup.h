// Covers the lobby on the way into a level, while the start boosters are charged and the server
// hears of the start. It also hides the switch between the level map and the treasure map.
#pragma once

#include "ui/popup_singleton.h"

class LoadingScreen;

class LoadingPopup final : public PopupSingleton<LoadingPopup> {
 public:
  LoadingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LOADING) {}

  void ShowPopup(bool isTreasure, bool isTreasureMap);
  void Close() override;
  // Charges the chosen boosters and reports the start. The play scene loads whatever the answer.
  static void SendStart(bool isTreasure);

  // For developers: the next showing is of that picture, for a few seconds, and starts nothing.
  bool isTest = false;
  int testnum = 0;

 private:
  void Build() override;
  Routine SwitchMaps();
  static void CallBack();

  Ref<LoadingScreen> screen;
};
