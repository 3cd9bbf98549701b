/*
 * Draws one team as a tappable card. SetData fills the widgets that OnCreate made and keeps the
 * team, which a tap then hands to the details dialog through the storage.
 */
#include "features/teams/find/ui_team_list_item.h"

#include "core/game_utils.h"
#include "engine/strings.h"
#include "features/teams/team_data_storage.h"
#include "features/teams/ui_team_emblem_icon.h"
#include "ui/popup.h"

void UITeamListItem::OnCreate() {
  Card(Row(UITeamEmblemIcon::Make(90).As(emblemIcon),
           Column(Label().FontSize(32).Left().As(txtTeamName),
                  Amount("icons/trophy_gold", {}, 36).As(txtScore))
               .Left()
               .Gap(0)
               .Grow(),
           Amount("icons/friends", {}, 42).As(txtMemberCount),
           Icon("glyphs/right", 32).Tint(DarkOf(Hue::Cream)))
           .Gap(12))
      .OnTap(&UITeamListItem::ShowClubInfo)
      .FillParent()
      .AddTo(*node);
}

void UITeamListItem::SetData(const TeamDetailInfo& team) {
  // The row keeps its own copy for the later tap. Rows are reused for other teams, so whatever the
  // card shows has to be set again here.
  _teamDetailInfo = team;
  const TeamInfo& info = team.team_info;
  node->name = "Team" + info.team_id;
  emblemIcon->setIcon(info.Emblem());
  txtTeamName->text = info.team_name;
  // Points arrive as text; what ParseInt cannot read is shown as 0.
  txtScore->text = GameUtils::SetCommaText(ParseInt(info.team_point).value_or(0));
  txtMemberCount->text = info.MemberCount();
}

void UITeamListItem::ShowClubInfo() {
  // Must come before the dialog opens, because TeamJoinInfoPopup reads showingTeamInfo in its
  // InitPopup.
  Teams().showingTeamInfo = _teamDetailInfo;
  node->GetInParents<Popup>()->StepAsideFor(POPUP_DEFINE::POPUP_TEAM_JOIN_INFO);
}
