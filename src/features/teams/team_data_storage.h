// What the game knows of teams: the player's own, the one being looked at, and the last lists. The
// team commands fill it. It lasts for the run, and nothing of it is kept on the device.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "features/teams/team_records.h"

class TeamDataStorage final : public Singleton<TeamDataStorage> {
 public:
  bool IsJoined() const { return !noMyTeamData(); }
  bool noMyTeamData() const { return myCid().empty(); }
  const std::string& myCid() const { return myTeamInfo.team_info.team_id; }
  void ClearMyTeamInfo() { myTeamInfo.team_info.Dispose(); }
  static void DispatchMyInfoChange();

  TeamMemberInfo myMemberInfo;
  TeamDetailInfo myTeamInfo;
  std::vector<TeamDetailInfo> SearchingResults;
  std::vector<TeamDetailInfo> RecommendTeams;
  std::optional<TeamRankingData> teamRankingData;
  TeamDetailInfo showingTeamInfo;
  TeamMemberInfo selectedMemberInfo;  // For removal.

 private:
  void OnCreate() override;
};

inline TeamDataStorage& Teams() { return *TeamDataStorage::Instance(); }
