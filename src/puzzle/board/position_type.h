// The directions in which the rules step from cell to cell.
#pragma once

#include <array>

#include "core/board/data_pos.h"

enum class PositionType {
  Top,
  Right,
  Down,
  Left,
  // These four jump over the cell between.
  Topx2,
  Rightx2,
  Downx2,
  LeftX2,
  RightDown,
  RightTop,
  LeftDown,
  LeftTop,
};

// One step, whether or not there is a cell at its end.
constexpr DataPos operator+(DataPos from, PositionType direction) {
  constexpr std::array<DataPos, 12> kSteps = {{{0, -1},
                                               {1, 0},
                                               {0, 1},
                                               {-1, 0},
                                               {0, -2},
                                               {2, 0},
                                               {0, 2},
                                               {-2, 0},
                                               {1, 1},
                                               {1, -1},
                                               {-1, 1},
                                               {-1, -1}}};
  return from + kSteps.at(static_cast<int>(direction));
}
