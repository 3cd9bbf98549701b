// What the game knows of the player's team. The server sends its numbers as texts.
#pragma once

#include <string>

#include "core/singleton.h"

struct TeamInfo {
  std::string team_id;  // Empty when the player has no team.
  std::string team_level_min;
  std::string team_point;
  std::string member_count;
};

struct TeamMemberInfo {
  std::string rank;
};

struct TeamDetailInfo {
  TeamInfo team_info;
};

class TeamDataStorage final : public Singleton<TeamDataStorage> {
 public:
  TeamDetailInfo myTeamInfo;
  TeamMemberInfo myMemberInfo;
};
