// A fair player's choice of move. It looks one swap ahead, at what the match or the special would
// hit, and knows nothing of what will fall.
#pragma once

#include <vector>

#include "core/board/data_pos.h"

struct Move {
  DataPos from;
  DataPos to;
  float worth = 0;
};

// Every move on the board in play, the most useful for the open goals first.
std::vector<Move> RankMoves();
