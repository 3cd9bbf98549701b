/*
 * Holds the dialog's two scrolling lists, players and teams, and fills their rows on demand. Each
 * tab keeps its own copy of the entries, and rows fetch theirs by index, so the entries are
 * replaced before ShowRows is called. The players' tab also has a pinned copy of the player's own
 * row, which is placed anew in each frame.
 */
#include "features/leagues/ranking/ranking_tabs.h"

#include <algorithm>

#include "core/player_state.h"
#include "engine/input/touchable.h"
#include "features/leagues/rank_widgets.h"
#include "features/leagues/ranking/items_all_ranking.h"
#include "features/leagues/ranking/items_team_ranking.h"
#include "ui/dynamic_scroll_rect.h"

namespace {

// The list's plan and the pinning must agree on these two: rows are 104 apart, so entry 10 starts
// at 1040.
constexpr float kItemSize = 98;
constexpr float kItemSpacing = 6;

DynamicScrollRect::Plan PlanFor(std::size_t count) {
  return {
      .maxListCount = static_cast<int>(count), .itemSize = kItemSize, .itemSpacing = kItemSpacing};
}

}  // namespace

Widget ViewRankingTab::Make(float height) {
  const Widget tab = Stack().Named("Players").Stretch();
  ViewRankingTab& view = tab.GetNode().Add<ViewRankingTab>();
  tab.With(RecyclingList(height).As(view.dynamicScrollRect));
  Node& pinned = tab.GetNode().AddChild("MyRank");
  pinned.SetActive(false);
  pinned.Add<Touchable>();  // It covers a row with a button.
  view.MyBottomRankingInfo = pinned.Add<ItemsAllRanking>();
  return tab;
}

void ViewRankingTab::Initialize(std::vector<RankInfo> list, MainState circle, SubState measure) {
  rankingList = std::move(list);
  const auto own =
      std::ranges::find(rankingList, PlayerState::userInfo()->br_uid, &RankInfo::br_uid);
  ownIndex = own == rankingList.end() ? -1 : static_cast<int>(own - rankingList.begin());
  if (ownIndex >= 0) MyBottomRankingInfo->SetItem(circle, measure, *own);
  dynamicScrollRect->ShowRows<ItemsAllRanking>(
      PlanFor(rankingList.size()), {this, [=, this](ItemsAllRanking& row, int index) {
                                      row.SetItem(circle, measure, rankingList.at(index));
                                    }});
  // The pinned row must not hide the last one.
  const float lastView = dynamicScrollRect->MaxOffset();
  // One more step of 104 moves the end of scrolling to lastView + 104, and room is needed if the
  // own row has left the view there. With lastView at 520, index 5 gives 416 and adds the step,
  // while index 6 gives 520 and does not.
  if (ownIndex >= 0 && static_cast<float>(ownIndex - 1) * (kItemSize + kItemSpacing) < lastView)
    dynamicScrollRect->content->size.y += kItemSize + kItemSpacing;
}

void ViewRankingTab::UpdateLifeButton(const std::string& br_uid, int time) {
  const auto entry = std::ranges::find(rankingList, br_uid, &RankInfo::br_uid);
  // By the time a life is sent, the tab may show another list without that friend.
  if (entry == rankingList.end()) return;
  entry->life_remain_time = time;
  dynamicScrollRect->RefreshRows();
}

void ViewRankingTab::OnFrame() {
  Node& pinned = *MyBottomRankingInfo->node;
  PinToEdge(pinned, *dynamicScrollRect, ownIndex, kItemSize, kItemSpacing);
  // PinToEdge puts the copy at the top for a row scrolled past; forcing the sign keeps it at the
  // bottom in both cases.
  pinned.position.y = -std::abs(pinned.position.y);
}

Widget ViewTeamRankingTab::Make(float height) {
  const Widget tab = Stack().Named("TeamList").Stretch();
  return tab.With(
      RecyclingList(height).As(tab.GetNode().Add<ViewTeamRankingTab>().dynamicScrollRect));
}

void ViewTeamRankingTab::Initialize(std::vector<TeamRankInfo> list) {
  rankingList = std::move(list);
  // Cleared before the rows are filled, because they ask the tab whether their button is out.
  tooltipTeam.reset();
  dynamicScrollRect->ShowRows<ItemsTeamRanking>(PlanFor(rankingList.size()),
                                                {this, [this](ItemsTeamRanking& row, int index) {
                                                   row.SetItem(rankingList.at(index), *this);
                                                 }});
}

void ViewTeamRankingTab::ShowTooltipOn(int teamId) {
  // Keeping the team's id instead of a row lets the choice survive recycling, and a new id
  // replaces the old one. The refresh makes the visible rows follow.
  tooltipTeam = teamId;
  dynamicScrollRect->RefreshRows();
}

void ViewTeamRankingTab::HideAllTooltipFrame() {
  tooltipTeam.reset();
  dynamicScrollRect->RefreshRows();
}
