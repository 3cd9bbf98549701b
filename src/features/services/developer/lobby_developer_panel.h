// The testers' panel of the lobby: it starts levels, switches buffs, lives and the game's speed,
// plays advertisements, opens dialogs and resets the account.
#pragma once

#include "features/services/developer/developer_panel.h"

class LobbyDeveloperPanel final : public DeveloperPanel {
 private:
  Widget CheatPage() override;
  Widget PopupTestPage() override;

  Controls AdControls();
  void testLevel();
  void ClickUpSpeed();
  void ClickDownSpeed();
  void SetSpeed(float speed);
  void ClickTestVideo();
  void RewardVideoResult(bool result);
  void refreshButton();
  void pureButton();
  void TestClickLoading();

  Ref<Text> timeScaleText;
};
