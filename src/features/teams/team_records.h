// Teams and their members as the server describes them. It sends its numbers as texts.
#pragma once

#include <string>
#include <vector>

#include "engine/record.h"

struct UserInfo_Jons;

namespace TeamStaticVariables {

// U+321B, between the sender's name and the text of a chat message.
inline constexpr std::string_view TEAM_CHAT_MESSAGE_SEPARATOR = "\u321B";
// The countdown until the player may ask the team for a life again.
inline constexpr const char* LIFE_REQUEST_REMAIN_TIME = "life_request_remain_time";

inline constexpr int kMostMembers = 50;
inline constexpr int kMostHelpers = 5;
inline constexpr int kEmblemCount = 50;
inline constexpr int kShortestText = 2;
inline constexpr int kLongestName = 10;
inline constexpr int kLongestDescription = 50;

}  // namespace TeamStaticVariables

namespace TeamSingalTypes {

inline constexpr const char* MY_TEAM_INFO_CHANGE = "my_team_info_change";

}  // namespace TeamSingalTypes

enum class TEAM_CHAT_MSG_TYPE { CREATE = 1, JOIN, LEAVE, BAN, NORMAL, HELP, NONE };

// The `code` of a team command's answer. The server has since given several of these numbers
// another meaning, so what the player is told goes by the table in team_alert.cpp.
enum class TEAM_SERVER_EXCEPTION_CODE {
  SUCCESS = 100,
  NO_MY_INFO,
  NOT_JOIN_TEAM,
  PARAMETER_ERROR,
  CANNOT_CREATE_TEAM_HAD_TEAM,
  CANNOT_CREATE_TEAM_NOT_ENOUGH_COIN,
  CANNOT_CREATE_TEAM_NOT_ENOUGH_LEVEL,
  CANNOT_JOIN_TEAM_BY_NO_TEAM,
  CANNOT_JOIN_TEAM_FULL,
  CANNOT_JOIN_TEAM_NOT_ENOUGH_LEVEL,
  CANNOT_JOIN_TEAM_NOT_ENOUGH_START_LEVEL,
  ERROR_CHANGE_POWER_CHECK_ID,
  ERROR_CHANGE_POWER_CHECK_GRADE,
  ERROR_CHANGE_POWER_CHECK_NOT_JOIN,
  ERROR_CHANGE_POWER_NOT_MEMBER,
  ERROR_CHANGE_POWER_TARGET_USER_POWER_HIGHER,
  ERROR_BAN_CHECK_ID,
  ERROR_BAN_NOT_JOIN_TEAM,
  ERROR_BAN_NOT_MEMBER,
  ERROR_BAN_USER_POWER_HIGHER,
  ERROR_FREE_GIFT_JOIN_FULL,
  ERROR_FREE_GIFT_REWARD_NOT_FULL,
  ERROR_FREE_GIFT_REWARD_NOT_INFO,
  ERROR_USER_PROFILE_CHECK_ID,
  ERROR_INVITE_REFUSE_CHECK_MESSAGE_ID,
  ERROR_INVEITE_REFUSE_NO_MESSAGE,
  ERROR_LEAVE_LEADER_AND_TWO_MEMBER,
};

struct TeamInfo {
  std::string team_id;  // Empty when the player has no team.
  std::string team_name;
  std::string team_emblem = "0";
  std::string team_describe;
  std::string team_level_min;
  std::string member_count;
  std::string team_point;
  std::string team_help;  // Lives given by all members.
  RECORD_FIELDS(team_id, team_name, team_emblem, team_describe, team_level_min, member_count,
                team_point, team_help)

  std::string MemberCount() const;  // 12/50
  // 0 for a text that is no number.
  int Emblem() const;
  void Dispose() { *this = {.team_emblem = ""}; }
};

struct TeamMemberInfo {
  std::string rank = "0";
  std::string br_uid;
  std::string game_level = "0";
  std::string score = "0";
  std::string fb_uid;
  std::string user_pic;
  std::string name;
  std::string help_count = "0";
  std::string reg_date;
  std::string grade;  // "1" for the leader.
  std::string auth;
  RECORD_FIELDS(rank, br_uid, game_level, score, fb_uid, user_pic, name, help_count, reg_date,
                grade, auth)

  std::string join_Date() const;
  // Offered the editing of the team and the removal of members; the server has the last word.
  bool MayManage() const { return auth != "0"; }
};

struct TeamDetailInfo {
  TeamInfo team_info;
  std::vector<TeamMemberInfo> member_info;
  int life_request_remain_time = 0;

  // Null when nobody leads.
  const TeamMemberInfo* leader() const;
  // Highest first; members of one level keep their order and share a rank.
  void SortTeamMemberByLevel();
  // Replaces the server's totals.
  void SumTeamScoreNHelp();
};

struct TheTeamRankData {
  std::string rank;
  std::string cid;
  std::string c_emblem;
  std::string c_name;
  int c_score = 0;
};

struct TeamRankingData {
  // `top` is the answer's `rank_top_100`. The player's team is added when it is too far down for
  // it.
  void ParseRank(const Json& top, const TeamInfo& mine);

  int rank_my = 0;
  std::vector<TheTeamRankData> rows;
};

// What team mates call a player.
std::string GetChatName(const UserInfo_Jons& player);
