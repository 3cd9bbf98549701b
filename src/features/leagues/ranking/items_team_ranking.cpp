/*
 * Shows one team's entry with either its score or a button for its details. ViewTeamRankingTab
 * decides which: a tap changes the tab's choice, and SetItem reads it back when the row is filled
 * again. The button asks the server for the team and opens the details once the answer is in.
 */
#include "features/leagues/ranking/items_team_ranking.h"

#include "core/game_global_data.h"
#include "features/leagues/rank_widgets.h"
#include "features/leagues/ranking/ranking_popup.h"
#include "features/leagues/ranking/ranking_tabs.h"
#include "features/teams/team_alert.h"
#include "features/teams/ui_team_emblem_icon.h"
#include "net/network_manager.h"

void ItemsTeamRanking::OnCreate() {
  Card(Row(RankMark::Make().As(rankMark), UITeamEmblemIcon::Make(74).As(emblemIcon),
           Label().FontSize(27).Left().Grow().Named("Name").As(txtName),
           Amount("icons/star", {}, 44).Named("Score").As(score).As(txtScore),
           SmallButton("Ranking_Button_ViewTeam", Hue::Blue, &ItemsTeamRanking::ClickViewTeam)
               .MaxWidth(210)
               .As(tooltip))
           .Gap(12))
      .Pad(12, 4, 16, 10)
      .OnTap(&ItemsTeamRanking::ToggleTooltip)
      .FillParent()
      .AddTo(*node);
}

void ItemsTeamRanking::SetItem(const TeamRankInfo& entry, ViewTeamRankingTab& tab) {
  teamId = entry.teamId;
  rankingTab = tab;
  bPressed = false;
  rankMark->Show(entry.rank);
  emblemIcon->setIcon(entry.emblemId);
  txtName->text = entry.name;
  txtScore->text = std::to_string(entry.score);
  tooltip->SetActive(tab.HasTooltipOn(teamId));
  score->SetActive(!tab.HasTooltipOn(teamId));
}

void ItemsTeamRanking::ToggleTooltip() {
  if (NetworkManager::userInfo()->game_level < Globals().team_unlock_level) return;
  // The tab keeps one choice for all rows, so a tap while a button is out only puts it away, even
  // if it belongs to another team.
  rankingTab->GetActiveTooltipTab() ? rankingTab->HideAllTooltipFrame()
                                    : rankingTab->ShowTooltipOn(teamId);
}

void ItemsTeamRanking::ClickViewTeam() {
  // Further taps end here while the mark is set. Both ways of failing get release, as otherwise
  // the button would stay dead after a refusal.
  if (std::exchange(bPressed, true)) return;
  const Action release(this, [this] { bPressed = false; });
  NetworkManager::Instance()->RequestTeamInfoDetail(
      teamId, {this, &ItemsTeamRanking::ReqNetworkManagerSuccess}, TeamAlert::OnRefusal(release),
      release);
}

void ItemsTeamRanking::ReqNetworkManagerSuccess() {
  bPressed = false;
  RankingPopup::Instance()->StepAsideFor(POPUP_DEFINE::POPUP_TEAM_JOIN_INFO);
}
