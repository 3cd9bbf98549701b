// The kinds that describe a cell: its floor, the toy hidden under it and what hangs above it.
// The numbers are stored in levels, so they never change.
#pragma once

namespace TileObjectDefine {

enum class TileType {
  Blank = 100,
  Tile_Normal = 101,
  Sand_Tile_Lv1 = 102,
  Sand_Tile_Lv2 = 103,
  Sand_Tile_Lv3 = 104,  // Counted by the tile goal, but no hit wears it.
  Sand_Tile_Lv4 = 105,  // Likewise.
  Splash_Tile = 106,
  Bringdown_Tile = 107,  // Where bring-down objects leave the board.
  Skip_Tile = 108,       // Unseen; pieces fall through it.
  TILE_MAX = 109,
};

enum class TileMiddleLayerType {
  Blank = 0,
  Tile_toy_1 = 1,
  Tile_toy_2 = 2,
  Tile_toy_3 = 3,
  Tile_toy_4 = 4,
  Tile_toy_5 = 5,
  Tile_toy_6 = 6,
  Tile_toy_7 = 7,
  Tile_toy_8 = 8,
  Tile_toy_9 = 9,
};

enum class TopLayerType {
  None = 200,
  Drop_Point = 201,
  Warp_Start = 202,  // Pieces leave here and reappear at the Warp_End of the same index.
  Warp_End = 203,
  Wall = 204,
  Generator = 205,
};

}  // namespace TileObjectDefine

using TileObjectDefine::TileMiddleLayerType;
using TileObjectDefine::TileType;
using TileObjectDefine::TopLayerType;

constexpr bool IsSand(TileType type) {
  return type >= TileType::Sand_Tile_Lv1 && type <= TileType::Sand_Tile_Lv4;
}

// The cells that a toy lies under, from the cell that carries it to the right and down.
struct ToySize {
  int columns = 0;
  int rows = 0;
};

// 0 x 0 for anything that is not a toy.
constexpr ToySize SizeOfToy(int type) {
  constexpr ToySize kSizes[] = {{0, 0}, {1, 1}, {2, 2}, {3, 3}, {1, 2},
                                {2, 1}, {2, 4}, {4, 2}, {3, 6}, {6, 3}};
  const bool isToy = type >= 1 && type <= static_cast<int>(TileMiddleLayerType::Tile_toy_9);
  return kSizes[isToy ? type : 0];
}

// One hidden toy of a level.
struct MiddleObject {
  int x = 0;
  int y = 0;
  int type = 0;  // A TileMiddleLayerType.
};
