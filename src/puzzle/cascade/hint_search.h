// Finds a move to hint. The board is as it was when a search returns.
#pragma once

#include <optional>
#include <vector>

#include "puzzle/cascade/hint_list.h"

// The kinds of move, as the server's orders number them. Other numbers are skipped.
enum HintCode {
  kHintAnyMatch = 1,  // Also a UFO beside a plain piece.
  kHintSquare = 2,
  kHintFourInLine = 3,
  kHintShapeOfFive = 4,
  kHintFiveInLine = 6,
  kHintTwoSpecials = 7,
};

// A move of the first kind in `order` that the board has, from a random part of the board.
std::optional<HintList> FindHint(const std::vector<int>& order);
// The topmost pair of specials in the last column that has one.
std::optional<HintList> FindSpecialPair();
