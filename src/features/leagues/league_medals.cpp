#include "features/leagues/league_medals.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "net/network_manager.h"

int FirstLeagueLevel() {
  constexpr int kEarliest = 16;
  return std::max(kEarliest, Globals().leagueStartLevel);
}

bool IsPlayerInLeague() {
  return NetworkManager::userInfo()->game_level >= FirstLeagueLevel() &&
         !NetworkManager::Instance()->noLeague;
}

void CreditLeagueMedals(int medals) {
  UserInfo_Jons& player = *NetworkManager::userInfo();
  std::vector<UserInfo>& table = NetworkManager::Instance()->leagueMemberList;
  if (table.empty() || player.leagueRank > std::ssize(table)) {
    player.league_honor_point += medals;
    return;
  }
  const bool isRanked = player.leagueRank >= 1;
  const auto row = isRanked ? table.begin() + player.leagueRank - 1
                            : std::ranges::find(table, player.br_uid, &UserInfo::br_uid);
  if (row == table.end()) return;
  if (!isRanked) player.leagueRank = row->leagueRank;
  row->honor_point = player.league_honor_point += medals;
}
