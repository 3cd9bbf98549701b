// The details and members of the team in TeamDataStorage::showingTeamInfo, and the way into it.
#pragma once

#include "features/teams/team_records.h"
#include "ui/popup_singleton.h"

class DynamicScrollRect;
class TeamSummary;

class TeamJoinInfoPopup final : public PopupSingleton<TeamJoinInfoPopup> {
 public:
  TeamJoinInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_JOIN_INFO) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ClickJoinTeam();
  void TryJoinTeam();

  Ref<TeamSummary> summary;
  Ref<DynamicScrollRect> dynamicScrollRect;
  TeamDetailInfo _teamDetailInfo;
};
