#include "support/league_seasons.h"

#include "core/local_data_manager.h"
#include "engine/run.h"
#include "features/leagues/league_medals.h"
#include "features/leagues/league_tiers.h"
#include "standins/server/league_season.h"
#include "support/server_world.h"

namespace {

UserInfo_Jons StoredPlayer() {
  return ServerWorld().LoadPlayer(LocalDataManager::GetBRUID()).value();
}

}  // namespace

void JoinLeagueOnServer(int tier, int medals) {
  World& world = ServerWorld();
  // The tier is kept twice, in the player and in the season record, and both have to be saved with
  // the same value.
  UserInfo_Jons player = StoredPlayer();
  player.league_type = tier;
  player.league_honor_point = medals;
  world.SavePlayer(player);
  world.Save(player.br_uid, LeagueSeason::kRecord,
             LeagueSeason{.tier = tier,
                          .bestTier = tier,
                          .isJoined = true,
                          .startLevel = player.game_level,
                          .start = world.Now(),
                          .end = world.Now() + LeagueSeason::kSeconds});
}

void SettleIntoLeague() {
  const UserInfo_Jons player = StoredPlayer();
  // Players below the earliest league level are left untouched.
  if (player.game_level < kEarliestLeagueLevel) return;
  JoinLeagueOnServer(Tier::kBronze, player.league_honor_point);
  LocalDataManager::SetOneDayLeagueData();
}
