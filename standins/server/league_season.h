// A player's way through the leagues, and the rules of a season. Everybody has a group of their
// own, filled with computer players.
#pragma once

#include <cstdint>
#include <vector>

#include "core/records/league_records.h"
#include "core/records/user_records.h"
#include "engine/record.h"
#include "standins/server/moment.h"

class Call;

struct LeagueSeason {
  static constexpr char kRecord[] = "league";
  static constexpr int kSeconds = 48 * 60 * 60;

  // The tier being played, or to be joined next.
  int tier = 0;
  int bestTier = 0;
  // From joining until the reward has been paid.
  bool isJoined = false;
  int settledSeasons = 0;
  // What the last season counted; they leave the player's total at the next join.
  int settledMedals = 0;
  int startLevel = 0;
  Moment<> start;
  Moment<kSeconds> end;
  RECORD_FIELDS(tier, bestTier, isJoined, settledSeasons, settledMedals, startLevel, start, end)

  int BeginnerEndLevel(Call& call) const;
  bool IsRunning(Call& call) const;
  // The group as it stands now, or as it stood at the end, in rank order.
  std::vector<UserInfo> Table(Call& call) const;
};

// Both for every tier.
std::vector<LeagueRewardInfo_Json> LeagueRewards();
std::vector<LeagueResultInfo_Json> LeagueZones();
