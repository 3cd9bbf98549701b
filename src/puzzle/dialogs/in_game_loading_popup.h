// The curtain behind which the play scene is left or started again. After a clear it may first show
// an advertisement. It never closes: the next scene takes its place.
#pragma once

#include "ui/popup_singleton.h"

class LoadingScreen;

class InGameLoadingPopup final : public PopupSingleton<InGameLoadingPopup> {
 public:
  InGameLoadingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LOADING) {}

  // Starts the level in Globals(), or else returns to the lobby. Only the first call counts.
  void ShowPopup(bool isRestart, bool isTreasure, bool isChampLeague);

  // For the developer's panel: shows the picture `loadIDx`, counted from 1, and goes nowhere.
  bool isTest = false;
  int loadIDx = 1;

 private:
  void Build() override;
  void implShowPopup(bool isRestart, bool isTreasure, bool isChampLeague);
  void StartLevel(bool isTreasure);
  static void StartCallback();
  Routine GoToLobby();
  Routine Testdd();

  Ref<LoadingScreen> screen;
  bool isLeaving = false;
};
