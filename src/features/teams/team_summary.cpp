/*
 * Lays out a team's emblem, name and numbers in a short or a full form, and fills them from a
 * TeamInfo. Header() and Full() put a TeamSummary on their outermost node, where the caller's As()
 * finds it, and let the widgets fill its fields. Show() relies on those fields, so it has to come
 * after.
 */
#include "features/teams/team_summary.h"

#include "features/teams/team_records.h"
#include "features/teams/ui_team_emblem_icon.h"
#include "ui/popup.h"

namespace {

// As() stores the number's text in the caller's field, through which Show() reaches it later.
Widget Figure(Wording name, std::string_view icon, Ref<Text>& value) {
  return Column(Caption(std::move(name)).Lines(1), Amount(icon, {}, 44).As(value)).Gap(2).Grow();
}

}  // namespace

Widget TeamSummary::Header() {
  const Widget row = Row();
  return row.With(row.GetNode().Add<TeamSummary>().Title(96).Left().Grow(),
                  RoundButton("glyphs/info", Hue::Blue, ClickInfo, 76).Named("Info"));
}

Widget TeamSummary::Full() {
  const Widget column = Column().Gap(12);
  auto& view = column.GetNode().Add<TeamSummary>();
  return column.With(view.Title(128).Stretch(false),
                     Paragraph().FontSize(27).Height(68).As(view.descText),
                     Well(Row(Figure("Team_Score", "icons/trophy_gold", view.scoreText),
                              Figure("Team_Helps", "icons/heart", view.helpsText),
                              Figure("Team_LeastLevel", "icons/lock", view.levelText))
                              .Gap(8))
                         .Pad(14, 14));
}

Widget TeamSummary::Title(float emblemSize) {
  return Row(
      UITeamEmblemIcon::Make(emblemSize).As(emblemIcon),
      Column(Heading().Height(50).As(nameText), Amount("icons/friends", {}, 40).As(memberCountText))
          .Left()
          .Gap(0));
}

void TeamSummary::Show(const TeamInfo& team) {
  emblemIcon->setIcon(team.Emblem());
  nameText->text = team.team_name;
  memberCountText->text = team.MemberCount();
  // Header() leaves descText unset together with the three figures, so this one test stands for
  // all four.
  if (!descText) return;
  descText->text = team.team_describe;
  scoreText->text = team.team_point;
  helpsText->text = team.team_help;
  levelText->text = team.team_level_min;
}

// Being static, it has no dialog of its own to ask: it closes the one on display, if there is one,
// before the information is queued.
void TeamSummary::ClickInfo() {
  if (Popup* home = Popup::Displayed()) home->Close();
  POPUP_DEFINE::Add(POPUP_DEFINE::POPUP_TEAM_INFO);
}
