// What a cell is and where it lies.
#pragma once

#include "core/board/data_pos.h"
#include "core/board/tile_object_define.h"

struct TileObjectAttribute {
  TileType tileType = TileType::Blank;
  TopLayerType topLayerType = TopLayerType::None;
  int tileIndex = 0;  // Pairs the two ends of a warp, or names a generator's setting.
  int x = 0;
  int y = 0;

  DataPos Cell() const { return {x, y}; }
};
