// The tab in which a player without a team founds one.
#pragma once

#include "features/teams/home/ui_team_tab_base.h"

class TeamForm;

class UITeamTabCreate final : public UITeamTabBase {
 public:
  void Reset() override;

 private:
  Widget BuildPage() override;
  void CheckCanCreate();
  void ClickCreate();
  void ClickCreateFail();

  Ref<TeamForm> form;
  Ref<Node> createOnBtn, createOffBtn;
  bool bPressed = false;
};
