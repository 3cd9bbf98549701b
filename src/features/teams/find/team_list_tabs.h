// The two tabs that list teams: those that the server suggests, and those found by name.
#pragma once

#include <vector>

#include "features/teams/home/ui_team_tab_base.h"
#include "features/teams/team_records.h"

class DynamicScrollRect;
class TextField;

class TeamListTab : public UITeamTabBase {
 protected:
  // The page: that bar above the list.
  Widget ListUnder(Widget bar);
  void CreateListItems(std::vector<TeamDetailInfo> teams);
  static void SayNoResult();

  std::vector<TeamDetailInfo> _teamInfos;

 private:
  Ref<DynamicScrollRect> dynamicScrollRect;
};

class UITeamTabSuggest final : public TeamListTab {
 public:
  // The list stays from one opening to the next, until the player refreshes it.
  void FillIfEmpty();
  void Reset() override { RequestTeamList(); }

 private:
  Widget BuildPage() override;
  void ClickRefresh() { RequestTeamList(); }
  void RequestTeamList();
};

class UITeamTabSearch final : public TeamListTab {
 public:
  void Reset() override;

 private:
  Widget BuildPage() override;
  void ClickSearch();

  Ref<TextField> inputSearch;
};
