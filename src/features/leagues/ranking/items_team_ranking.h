// A team's row in the ranking dialog. A tap brings out a button that leads to the team's details.
#pragma once

#include "engine/component.h"

class RankMark;
class Text;
class UITeamEmblemIcon;
class ViewTeamRankingTab;
struct TeamRankInfo;

class ItemsTeamRanking final : public Component {
 public:
  void SetItem(const TeamRankInfo& entry, ViewTeamRankingTab& tab);

 private:
  void OnCreate() override;
  void ToggleTooltip();
  void ClickViewTeam();
  void ReqNetworkManagerSuccess();

  Ref<RankMark> rankMark;
  Ref<UITeamEmblemIcon> emblemIcon;
  Ref<Text> txtName, txtScore;
  Ref<Node> score, tooltip;
  Ref<ViewTeamRankingTab> rankingTab;
  int teamId = 0;
  bool bPressed = false;  // The details are on their way.
};
