// The medals that levels earn for the league, as far as the device keeps count of them.
#pragma once

// No level below this one earns any.
int FirstLeagueLevel();
bool IsPlayerInLeague();

// Adds to the player's total and to their row of the league table. A player who is missing from a
// table that should hold them gets nothing until the server has counted.
void CreditLeagueMedals(int medals);
