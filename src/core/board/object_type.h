// A kind of piece, as goals name it.
#pragma once

#include "core/board/hexa_object_define.h"

struct ObjectType {
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
  ObstacleType obstacleType = ObstacleType::None;

  friend constexpr bool operator==(ObjectType, ObjectType) = default;
};
