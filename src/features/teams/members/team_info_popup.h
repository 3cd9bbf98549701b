// The figures of the player's team, with the ways to edit it and to leave it.
#pragma once

#include "ui/popup_singleton.h"

class TeamSummary;

class TeamInfoPopup final : public PopupSingleton<TeamInfoPopup> {
 public:
  TeamInfoPopup() : PopupSingleton(POPUP_DEFINE::POPUP_TEAM_INFO) {}

 private:
  void Build() override;
  void InitPopup() override;
  void ClickEdit();
  void ClickLeave();
  void ClickClose();

  Ref<TeamSummary> summary;
  Ref<Node> editBtn;
};
