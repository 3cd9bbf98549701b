/*
 * Works out the medals for a won level from the server's table of honor points, and credits them
 * on the device. MedalsForClear is a pure calculation, while CreditLeagueMedals changes the
 * player's total and the matching row of the kept league table together.
 */
#include "features/leagues/league_medals.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "core/game_global_data.h"
#include "net/network_manager.h"

int FirstLeagueLevel() { return std::max(kEarliestLeagueLevel, Globals().leagueStartLevel); }

bool IsPlayerInLeague() {
  return NetworkManager::userInfo()->game_level >= FirstLeagueLevel() &&
         !NetworkManager::Instance()->noLeague;
}

std::optional<int> MedalsForClear(std::span<const LeagueHonorInfo_Json> table,
                                  const ClearedLevel& clear) {
  std::array<int, 3> perStar{};
  for (int star = 1; star <= std::ssize(perStar); ++star) {
    const auto row = std::ranges::find(table, star, &LeagueHonorInfo_Json::clear_type);
    // One missing star row makes the whole table unusable, and the win then earns 0 rather than a
    // partial sum.
    if (row == table.end()) return 0;
    perStar[star - 1] = row->honor_point;
  }
  if (clear.level > clear.reachedLevel) return 0;
  // The last level can stay the player's own after its clear, so it is the record that tells.
  if (clear.previousStars == 0) {
    if (clear.level < clear.reachedLevel) return 0;
    // With 10, 20 and 30 points for the stars, a first clear with two stars earns 10 + 20 = 30.
    return std::accumulate(perStar.begin(), perStar.begin() + clear.stars, 0);
  }
  // A crystal record counts as 4, so three stars never better it and the index below stays inside
  // the array. With 10, 20 and 30 points, going from one star to three earns 2 * 20 = 40.
  if (clear.stars <= clear.previousStars) return std::nullopt;
  // Every star that is gained counts as the first of them does.
  return (clear.stars - clear.previousStars) * perStar.at(clear.previousStars);
}

void CreditLeagueMedals(int medals) {
  UserInfo_Jons& player = *NetworkManager::userInfo();
  std::vector<UserInfo>& table = NetworkManager::Instance()->leagueMemberList;
  if (table.empty() || player.leagueRank > std::ssize(table)) {
    player.league_honor_point += medals;
    return;
  }
  const bool isRanked = player.leagueRank >= 1;
  // Ranks start at 1 and the table at 0. Without a rank the row is looked up by uid, and its rank
  // is then taken over.
  const auto row = isRanked ? table.begin() + player.leagueRank - 1
                            : std::ranges::find(table, player.br_uid, &UserInfo::br_uid);
  if (row == table.end()) return;
  if (!isRanked) player.leagueRank = row->leagueRank;
  row->honor_point = player.league_honor_point += medals;
}
