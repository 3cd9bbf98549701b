// League membership, the tables of medals and rewards, and the friend ranking of a level.
#pragma once

#include <string>
#include <vector>

#include "core/records/reward_slot.h"
#include "engine/record.h"

struct LeaguInfo_Json {
  int join_league = 0;
  RECORD_FIELDS(join_league)
};

struct LeagueHonorInfo_Json {
  int clear_type = 0;  // 0 failed, 1 to 3 the trophy won
  int honor_point = 0;
  RECORD_FIELDS(clear_type, honor_point)
};

struct LeagueRewardInfo_Json {
  int league_type = 0;
  int rank = 0;
  int reward_1 = 0;
  int reward_1_num = 0;
  int reward_2 = 0;
  int reward_2_num = 0;
  RECORD_FIELDS(league_type, rank, reward_1, reward_1_num, reward_2, reward_2_num)

  std::vector<RewardSlot> Rewards() const {
    return FilledSlots({{reward_1, reward_1_num}, {reward_2, reward_2_num}});
  }
};

// Whether the ranks `rank_s` to `rank_e` go up, stay or go down.
struct LeagueResultInfo_Json {
  int league_type = 0;
  int rank_s = 0;
  int rank_e = 0;
  int league_result = 0;
  RECORD_FIELDS(league_type, rank_s, rank_e, league_result)
};

// One row of a level's friend ranking.
struct GameRank_Json {
  int rank = 0;
  std::string br_uid;
  std::string fb_uid;
  std::string best_score;
  int star_point = 0;  // 1 to 3 stars, 4 a crystal trophy
  int nBestScore = 0;  // best_score as a number
  RECORD_FIELDS(rank, br_uid, fb_uid, best_score, star_point, nBestScore)

  // Rows are equal when they are the same player's, and ordered by rank.
  bool Equals(const GameRank_Json* other) const {
    return other != nullptr && br_uid == other->br_uid;
  }
  int CompareTo(const GameRank_Json* other) const {
    if (other == nullptr || rank > other->rank) return 1;
    return rank < other->rank ? -1 : 0;
  }
};
using GameRank = GameRank_Json;

struct GameRankList {
  int gid = 0;
  std::vector<GameRank_Json> ranking;
  RECORD_FIELDS(gid, ranking)

  bool IsRankingDataExist() const { return !ranking.empty(); }
};
