// The two lists of the ranking dialog. Each keeps its own copy of what it shows, and has only as
// many rows as can be seen.
#pragma once

#include <optional>
#include <vector>

#include "engine/component.h"
#include "features/leagues/ranking/rank_lists.h"
#include "ui/theme.h"

class DynamicScrollRect;
class ItemsAllRanking;

// Players. While the player's own row is out of sight, a copy of it stays at the bottom.
class ViewRankingTab final : public Component {
 public:
  static Widget Make(float height);

  void Initialize(std::vector<RankInfo> list, MainState circle, SubState measure);
  void UpdateLifeButton(const std::string& br_uid, int time);

 private:
  void OnFrame() override;

  Ref<DynamicScrollRect> dynamicScrollRect;
  Ref<ItemsAllRanking> MyBottomRankingInfo;
  std::vector<RankInfo> rankingList;
  int ownIndex = -1;
};

// Teams, of which one at a time may have its tooltip open.
class ViewTeamRankingTab final : public Component {
 public:
  static Widget Make(float height);

  void Initialize(std::vector<TeamRankInfo> list);
  bool GetActiveTooltipTab() const { return tooltipTeam.has_value(); }
  bool HasTooltipOn(int teamId) const { return tooltipTeam == teamId; }
  void ShowTooltipOn(int teamId);
  void HideAllTooltipFrame();

 private:
  Ref<DynamicScrollRect> dynamicScrollRect;
  std::vector<TeamRankInfo> rankingList;
  std::optional<int> tooltipTeam;
};
