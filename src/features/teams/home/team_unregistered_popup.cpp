/*
 * Builds three tabs in one panel and lays a shade with the lesson over them. Build() must run
 * first, since it creates the tabs that InitPopup() then prepares. Until the lesson is stored as
 * done, taps on the shade drive ShowTutorial().
 */
#include "features/teams/home/team_unregistered_popup.h"

#include "core/local_data_manager.h"
#include "engine/input/touchable.h"
#include "features/teams/find/team_list_tabs.h"
#include "features/teams/forms/ui_team_tab_create.h"

void TeamUnregisteredPopup::Build() {
  Panel("Popup_Title_Teams", Hue::Blue,
        UITeamTabBase::Frame({UITeamTabBase::Make(tabSuggest, "Team_Tab_Suggest"),
                              UITeamTabBase::Make(tabCreate, "Team_Tab_Create"),
                              UITeamTabBase::Make(tabSearch, "Team_Tab_Search")}));

  tutorialObject = PopupLayer::AddShade(*Switch);
  tutorialObject->name = "Lesson";
  tutorialObject->Get<Touchable>()->onClick = {this, [this] { ShowTutorial(++tutorialState); }};
  Column(Bubble(Paragraph().Width(480).As(txtTutoDesc)), Portrait(Mascot::Cheer),
         Outlined("Team_TapToContinue", 30))
      .At(Anchor::kCenter, {0, -60})
      .AddTo(*tutorialObject);
}

void TeamUnregisteredPopup::InitPopup() {
  tabCreate->Reset();
  tabSearch->Reset();
  tabSuggest->Choose();
  tabSuggest->FillIfEmpty();
  tutorialObject->SetActive(!LocalDataManager::IsTeamTutorialDone());
  ShowTutorial(0);
}

// With the counter at 0, the first tap passes 1 and brings the second text; the next passes 2,
// which hides the shade and stores the lesson as done.
void TeamUnregisteredPopup::ShowTutorial(int step) {
  txtTutoDesc->text = Tr(step == 0 ? "Tutorial_Description_Team_2" : "Tutorial_Description_Team_3");
  if (step < 2) return;
  tutorialObject->SetActive(false);
  LocalDataManager::SetTeamTutorialDone();
}
