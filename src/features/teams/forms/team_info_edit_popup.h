// Where the leader changes the team's emblem, description and least level.
#pragma once

#include "ui/popup_singleton.h"

class TeamForm;

class TeamInfoEditPopup final : public PopupSingleton<TeamInfoEditPopup> {
 public:
  TeamInfoEditPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_INFO_EDIT) {}

 private:
  void Build() override;
  void InitPopup() override;
  void CheckCanSave();
  void ClickSave();
  void ClickCreateFail();
  void ClickClose();

  Ref<TeamForm> form;
  Ref<Node> saveOnBtn, saveOffBtn;
  bool bPressed = false;
};
