/*
 * Shows the member's present team beside the one on display and lets them stay or switch. Both
 * sides come from TeamDataStorage, so myTeamInfo and showingTeamInfo must be filled before the
 * dialog opens; the switch itself is left to JoinShownTeam.
 */
#include "features/teams/find/team_change_popup.h"

#include "features/teams/team_data_storage.h"
#include "features/teams/team_navigation.h"
#include "features/teams/ui_team_emblem_icon.h"

void TeamChangePopup::Build() {
  const auto side = [](Ref<UITeamEmblemIcon>& emblem, Ref<Text>& name) {
    return Column(UITeamEmblemIcon::Make(150).As(emblem), Label().As(name)).Gap(6).Width(220);
  };
  Panel("Popup_Title_TeamChange", Hue::Blue,
        Column(Well(Row(side(currentTeamEmblem, currentTeamName),
                        Icon("glyphs/right", 60).Tint(BodyOf(Hue::Orange)),
                        side(newTeamEmblem, newTeamName))),
               Paragraph("Popup_Description_Team_Change"),
               Row(Button("Button_Stay", Hue::Blue, &Popup::Close),
                   Button("Team_Button_Change", Hue::Green, &TeamChangePopup::ClickChangeTeam))));
}

// Reads both teams afresh from the storage, because Build only lays out empty emblems and labels
// that hold no team yet.
void TeamChangePopup::InitPopup() {
  const TeamInfo& current = Teams().myTeamInfo.team_info;
  const TeamInfo& shown = Teams().showingTeamInfo.team_info;
  currentTeamEmblem->setIcon(current.Emblem());
  currentTeamName->text = current.team_name;
  newTeamEmblem->setIcon(shown.Emblem());
  newTeamName->text = shown.team_name;
}

void TeamChangePopup::ClickChangeTeam() { JoinShownTeam(*this); }
