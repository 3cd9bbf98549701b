// Asks a member whether to leave their team for the one that they are looking at.
#pragma once

#include "ui/popup_singleton.h"

class UITeamEmblemIcon;

class TeamChangePopup final : public PopupSingleton<TeamChangePopup> {
 public:
  TeamChangePopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_CHANGE) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ClickChangeTeam();

  Ref<UITeamEmblemIcon> currentTeamEmblem, newTeamEmblem;
  Ref<Text> currentTeamName, newTeamName;
};
