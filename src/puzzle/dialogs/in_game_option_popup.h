// The pause dialog. It switches hints on and off and lets the player give the level up, to start it
// again or to leave; either counts as a loss.
#pragma once

#include "ui/popup_singleton.h"

class ToggleButton;

class InGameOptionPopup final : public PopupSingleton<InGameOptionPopup> {
 public:
  InGameOptionPopup() : PopupSingleton(POPUP_DEFINE::POPUP_INGAMEOPTION) {}

  void ShowPopup();
  // For when the player looks away. Game time stands still until it closes.
  void ShowPopupImmediate();
  void Close() override;
  void ReStart();
  void GameQuit();

 private:
  void Build() override;
  void InitPopup() override;
  void OnFrame() override;
  void SwitchHints(bool on);
  bool CanGiveUp() const;

  Ref<Node> RestartObject;
  Ref<Node> TreasureObject;
  Ref<ToggleButton> hintSwitch;
};
