// The treasure hunt: five levels, to be won in a row before its time runs out, and a box of prizes
// behind the last. One loss leads back to the first level.
#pragma once

#include <string>
#include <vector>

#include "core/records/reward_slot.h"

struct StockRefreshes;

namespace TreasureHunt {

inline constexpr int kLevels = 5;
// A server may also describe a royal box behind a tenth level, though no map leads there.
inline constexpr int kRoyalLevel = 10;

constexpr bool HasBox(int level) { return level == kLevels || level == kRoyalLevel; }
// As the game data lists them; none if it has no such box.
std::vector<RewardSlot> PrizesOfBox(int level);
// The server has said what the box held.
bool HasResult();

// Empty for an id that is no prize.
std::string getIconImage(int rewardID);
bool IsTimed(RewardSlot prize);
// "x3", or a time in whole hours.
std::string AmountText(RewardSlot prize);
// Adds it to the device's copy of the player, unless the server's figures have brought it since
// they stood at `whenPaid`.
void Grant(RewardSlot prize, const StockRefreshes& whenPaid);

}  // namespace TreasureHunt
