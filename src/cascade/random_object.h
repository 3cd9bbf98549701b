// A kind of piece together with its cover, as the obstacle help looks for it.
#pragma once

#include "board/hexa_object_define.h"

struct RandomObject {
  BlockType blockType = BlockType::None;
  ObstacleType obstacleType = ObstacleType::None;
  ObstacleLayerType obstacleLayrtType = ObstacleLayerType::None;
  int modeIndex = 0;
};
