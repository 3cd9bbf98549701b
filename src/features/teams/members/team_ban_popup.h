// Asks whether TeamDataStorage::selectedMemberInfo is really to be removed from the team.
#pragma once

#include "features/teams/team_records.h"
#include "ui/popup_singleton.h"

class UIPortrait;

class TeamBanPopup final : public PopupSingleton<TeamBanPopup> {
 public:
  TeamBanPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_BAN) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ClickBan();
  void ClickClose();

  Ref<UIPortrait> imageProfile;
  Ref<Text> txtUserName;
  TeamMemberInfo info;
  bool bPressed = false;
};
