// The medals that levels earn for the league, as far as the device keeps count of them.
#pragma once

#include <optional>
#include <span>

struct LeagueHonorInfo_Json;

inline constexpr int kEarliestLeagueLevel = 16;

// No level below this one earns any.
int FirstLeagueLevel();
bool IsPlayerInLeague();

// A level that has been won, in stars. `previousStars` is 0 without a record and 4 for crystal.
struct ClearedLevel {
  int level = 0;
  int reachedLevel = 0;  // The player's, before the win.
  int stars = 0;
  int previousStars = 0;
};

// Before any buff. Empty for a replay that does not better the record.
std::optional<int> MedalsForClear(std::span<const LeagueHonorInfo_Json> table,
                                  const ClearedLevel& clear);
constexpr int BuffMedalsForClear(int medals) { return medals / 2; }

// Adds to the player's total and to their row of the league table. A player who is missing from a
// table that should hold them gets nothing until the server has counted.
void CreditLeagueMedals(int medals);
