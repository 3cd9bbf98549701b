/*
 * Requests teams from the server and shows them in a recycling list under a bar that differs by
 * tab. Both tabs pass their answers from TeamDataStorage through CreateListItems, which keeps the
 * teams that the rows read. Each empties the list before it sends a request, so old rows don't
 * pass for the new answer.
 */
#include "features/teams/find/team_list_tabs.h"

#include "features/teams/find/ui_team_list_item.h"
#include "features/teams/forms/text_units.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/ui_team_alert_message_controller.h"
#include "net/network_manager.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/widgets/text_field.h"

namespace {

constexpr float kBarHeight = 84;
constexpr int kLongestSearch = 20;

}  // namespace

Widget TeamListTab::ListUnder(Widget bar) {
  // The list gets what the bar and a further 36 leave: a page height of 1000 would give 1000 - 84
  // - 36 = 880.
  return Column(bar.Height(kBarHeight),
                Well(RecyclingList(kPageHeight - kBarHeight - 36).As(dynamicScrollRect)).Pad(4, 10))
      .Gap(16);
}

void TeamListTab::CreateListItems(std::vector<TeamDetailInfo> teams) {
  // Stored before the rows are shown, because the row callback looks teams up here by index.
  // Replace the teams through this method only, or the row count and the vector drift apart.
  _teamInfos = std::move(teams);
  dynamicScrollRect->ShowRows<UITeamListItem>(
      {.maxListCount = static_cast<int>(_teamInfos.size()),
       .itemSize = UITeamListItem::kHeight,
       .itemSpacing = 10},
      {this, [this](UITeamListItem& row, int index) { row.SetData(_teamInfos[index]); }});
}

void TeamListTab::SayNoResult() { ShowTeamToast("Popup_Description_Team_Noteam_Search_Noresult"); }

Widget UITeamTabSuggest::BuildPage() {
  return ListUnder(Row(Paragraph("Team_Suggest_Hint").FontSize(26).Lines(2).Left().Grow(),
                       RoundButton("glyphs/retry", Hue::Green, &UITeamTabSuggest::ClickRefresh, 76)
                           .Named("Refresh")));
}

void UITeamTabSuggest::FillIfEmpty() {
  // An earlier request that brought no teams leaves the list empty, so the next call asks again.
  if (_teamInfos.empty()) RequestTeamList();
}

void UITeamTabSuggest::RequestTeamList() {
  CreateListItems({});
  NetworkManager::Instance()->ReqRecommendTeams(
      {this, [this] { CreateListItems(Teams().RecommendTeams); }}, {this, SayNoResult});
}

Widget UITeamTabSearch::BuildPage() {
  const Widget page = ListUnder(Row(
      Field("Team_Name_Hint", kLongestSearch).Grow().As(inputSearch),
      RoundButton("glyphs/search", Hue::Green, &UITeamTabSearch::ClickSearch, 76).Named("Find")));
  // Attached after ListUnder, which is where inputSearch gets its field.
  inputSearch->onSubmit.Add(this, &UITeamTabSearch::ClickSearch);
  return page;
}

void UITeamTabSearch::Reset() {
  inputSearch->SetText("");
  CreateListItems({});
}

void UITeamTabSearch::ClickSearch() {
  // Returns before the list is cleared, so a search that is too short leaves the previous results
  // standing.
  if (CountTextUnits(inputSearch->GetText()) < TeamStaticVariables::kShortestText) {
    return ShowTeamToast("Popup_Description_Team_Noteam_Search_Tooshort");
  }
  CreateListItems({});
  const auto found = [this] {
    CreateListItems(Teams().SearchingResults);
    // A search can succeed and still find nothing; the player then sees the same toast as after a
    // failure.
    if (_teamInfos.empty()) SayNoResult();
  };
  NetworkManager::Instance()->RequestSearchTeam(inputSearch->GetText(), {this, found},
                                                {this, SayNoResult});
}
