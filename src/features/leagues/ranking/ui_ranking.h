// What the ranking dialog holds: two strips of tabs, and under them a list or the reason why there
// is none. The tabs only report taps; which of them are on is the dialog's to say.
#pragma once

#include <array>

#include "engine/callback.h"
#include "engine/component.h"
#include "features/leagues/ranking/rank_lists.h"
#include "ui/theme.h"

class PushButton;
class ToggleButton;
class ViewRankingTab;
class ViewTeamRankingTab;

class UIRanking final : public Component {
 public:
  enum class Page { Players, Teams, Guest, Permission };

  static Widget Make(const Handler<>& onLogin, const Handler<>& onPermit);

  void SetActiveWorldFriendsTab(bool on) { goWorldFriendsTab->SetActive(on); }
  void SetMainToggleOn(MainState state);
  void SetSubToggleOn(SubState state);
  void ShowPage(Page page);
  void SetActiveEmptyNote(bool on) { emptyNote->SetActive(on); }

  Callback<MainState> notifyMainToggleOn;
  Callback<SubState> notifySubToggleOn;
  Ref<ViewRankingTab> viewPlayerTab;
  Ref<ViewTeamRankingTab> viewTeamTab;
  Ref<PushButton> FBButton;

 private:
  Widget MainTabs();
  Widget SubTabs();

  std::array<Ref<ToggleButton>, kMainStates> mainToggles;
  std::array<Ref<ToggleButton>, kSubStates> subToggles;
  Ref<Node> goWorldFriendsTab, toggleCrystalGoldLevel, goGuest, goPermission, emptyNote;
};
