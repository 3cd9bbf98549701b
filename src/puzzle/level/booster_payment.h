// Paying for the start boosters that the player has chosen.
#pragma once

#include <array>
#include <vector>

#include "lobby/levelstart/start_booster.h"

// Those that a tutorial gives away, in the order of the slots.
using FreeBoosters = std::array<bool, StartBooster::kCount>;

// Takes one from the player's stock for each chosen booster that is neither free nor covered by a
// buff. Answers the three slots of the start command: the item's id, or 0. The server gives nothing
// back, so nothing is taken for a level that cannot be built.
std::vector<int> TakeStartBoosters(FreeBoosters free = {});
