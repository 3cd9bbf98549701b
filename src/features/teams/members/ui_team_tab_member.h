// The members of the player's team, by level.
#pragma once

#include "features/teams/home/ui_team_tab_base.h"

class DynamicScrollRect;
class TeamSummary;

class UITeamTabMember final : public UITeamTabBase {
 public:
  void Reset() override;
  void HideAllBanFrame();
  // Whether a row shows its button for removal.
  void ActiveBanTab(bool isActive) { isBanTabActive = isActive; }
  bool GetActiveBanTab() const { return isBanTabActive; }

 private:
  Widget BuildPage() override;
  void OnFrame() override;

  Ref<TeamSummary> header;
  Ref<DynamicScrollRect> dynamicScrollRect;
  bool isBanTabActive = false;
  bool needsRows = false;
};
