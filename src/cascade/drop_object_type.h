// The kinds of piece that enter the board: from a column's bag, its queue, or a generator.
#pragma once

#include <cstdint>

#include "board/hexa_object_define.h"

struct DropObjectType {
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;  // Random is drawn from the level's colours.
  ObstacleType obstacleType = ObstacleType::None;
  int modeIndex = 0;

  bool operator==(const DropObjectType&) const = default;
};

// A kind, and how many times it is put into its column's bag.
struct DropRateObject {
  DropObjectType dropObjectType;
  std::int16_t dropRate = 0;
};
