// A match that earns a special piece: which one, where, and from which pieces.
#pragma once

#include <vector>

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "puzzle/board/board_fwd.h"

struct Data_SpecialMatch {
  int posX = 0;
  int posY = 0;
  BlockType specialMatchType = BlockType::None;
  ColorType specialMatchColorType = ColorType::None;
  BlockList sourceBlocks;

  DataPos Cell() const { return {posX, posY}; }
};
