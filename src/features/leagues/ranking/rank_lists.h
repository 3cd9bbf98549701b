// The lists of the ranking dialog, and how they are made from the server's texts and from the
// player's friends. Equal values share a place and skip the following ones: 1, 2, 2, 4.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whom a list compares, and by what.
enum class MainState { NONE = -1, WORLD, FRIENDS, TEAM };
enum class SubState { NONE = -1, CRYSTAL, GOLD, LEVEL };
inline constexpr int kMainStates = 3, kSubStates = 3;

struct RankInfo {
  std::string br_uid;
  std::string fb_uid;
  std::string fname;
  int value = 0;
  int life_remain_time = 0;  // 0 while a life may be sent.
  int rank = 0;
  int champPoint = -1;  // -1 for none
  std::string user_name;
  int user_pic = 0;
};

struct TeamRankInfo {
  int rank = 0;
  std::string name;
  int score = 0;
  int emblemId = 0;
  int teamId = 0;
};

// Both are empty for a text that holds no list. A key of the wrong shape is skipped, and a number
// that is none reads as 0. A player who is missing from the top is added, at `ownPlace` if they
// come last and that is further down.
std::optional<std::vector<RankInfo>> ParsingWorldData(std::string_view text, SubState type,
                                                      int ownPlace);
std::optional<std::vector<TeamRankInfo>> ParsingTeamData(std::string_view text);

std::vector<RankInfo> RankFriends(SubState type);
