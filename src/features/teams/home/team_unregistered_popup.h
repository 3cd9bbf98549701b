// The team home of a player without a team: suggested teams, founding one, and the search. On the
// first visit Dulcie says what teams are for.
#pragma once

#include "ui/popup_singleton.h"

class UITeamTabCreate;
class UITeamTabSearch;
class UITeamTabSuggest;

class TeamUnregisteredPopup final : public PopupSingleton<TeamUnregisteredPopup> {
 public:
  TeamUnregisteredPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_UNREGISTERED) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ShowTutorial(int step);

  Ref<UITeamTabSuggest> tabSuggest;
  Ref<UITeamTabCreate> tabCreate;
  Ref<UITeamTabSearch> tabSearch;
  Ref<Node> tutorialObject;
  Ref<Text> txtTutoDesc;
  int tutorialState = 0;
};
