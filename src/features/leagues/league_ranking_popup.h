// The table of the player's league, under the ladder of tiers and the time that the season has
// left. The player's own row stays in sight: scrolled away, it is pinned to the edge of the list.
#pragma once

#include <array>
#include <vector>

#include "core/records/user_records.h"
#include "features/leagues/league_tiers.h"
#include "net/server_wait.h"
#include "ui/popup_singleton.h"

class DynamicScrollRect;
class UserItem;

class LeagueRankingPopup final : public PopupSingleton<LeagueRankingPopup> {
 public:
  LeagueRankingPopup() : PopupSingleton(POPUP_DEFINE::POPUP_LEAGUERANKING) {}

  // Moves the player's row of the kept table up past all who have no more medals.
  static void RiseRankCheck();
  // Also takes it off the queue, and lets an opening animation finish first.
  static void CloseWhenAtRest();

  // Needs a table, kept or on its way.
  void ShowPopup();
  void Close() override;
  // Dims the tiers that the player has never reached.
  void CheckMyMaxLeague();
  void UserRankHighlight();
  bool HasRows() const { return IsOpen() && !members.empty(); }

 private:
  void Build() override;
  void InitPopup() override;
  void OnClosed() override;
  void OnFrame() override;
  Widget TierStep(int tier);
  Widget SeasonBar();
  Routine WaitForTable();
  void MemberSpawn();
  void InfoButton(int index);
  void RemainLeagueTimeCal(int seconds);

  std::array<Ref<Node>, Tier::kCount> tierBadges, tierHighLight;
  Ref<Node> leftTimeframe, inProgressFrame, MedalBuffObject, rivalsNote;
  Ref<Text> LeagueLeftTimeText, inProgressText, BuffTimeText;
  Ref<DynamicScrollRect> dynamicScrollRect;
  Ref<UserItem> highLightObj;

  // A copy, since the end of the season empties the client's table while this one still shows.
  std::vector<UserInfo> members;
  int ownIndex = -1;
  RoutineHandle tableWait;
  ServerWait loading;
  bool mustClose = false;
};
