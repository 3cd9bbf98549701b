// The medals that levels earn. A season's total is the player's `league_honor_point`, to which any
// handler may add. A level's result does not say whether a medal buff ran, so the server remembers
// the buffs that it grants.
#pragma once

class Call;
struct EndedLevel;

// Extends one that is running, as the device does.
void GrantMedalBuff(Call& call, int seconds);
bool HasMedalBuff(Call& call);

// The first level that earns any.
int LeagueStartLevel(Call& call);
// The same amount that the device shows for it.
void CreditLevelMedals(Call& call, const EndedLevel& ended);
