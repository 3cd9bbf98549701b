// A player who has every feature at once: friends, a team, a league, quests, the hunt, a mission,
// capsules, hats, a piggy bank and a sale.
#pragma once

class Game;

inline constexpr int kVeteranLevel = 50;

// For a game that has not booted yet. Returns on the map, with the day's greetings over.
Game& StartAsVeteran(Game& game);
