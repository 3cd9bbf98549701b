// The board that is being played: what stands on each cell, where the board lies, and which item
// the player has armed.
#pragma once

#include <map>

#include "core/board/data_pos.h"
#include "core/singleton.h"
#include "puzzle/board/board_fwd.h"

class GlobalDataManager final : public Singleton<GlobalDataManager> {
 public:
  // From one cell's centre to the next.
  static constexpr float BlockWidth = 0.999f;
  static constexpr float BlockHeight = 0.999f;
  static constexpr float TileWidth = 0.999f;
  static constexpr float TileHeight = 0.999f;

  // Shifted once a level, to centre the columns that it uses.
  float TilePosAnchor_X = 4.0f;
  float TilePosAnchor_Y = 4.013f;

  CellMap<Ref<HexaObject>> BlockDataList;
  CellMap<Ref<TileObject>> TileDataList;
  // The entrance of each warp, by its index, over all boards of the level.
  std::map<int, DataPos> StartWarp;

  // The level asks for a fall before the first move.
  bool isStartDropBlock = false;

  bool isScssorsButton = false;
  bool isPunchGunButton = false;
  bool isSapButton = false;
  bool isDartButton = false;
  bool isNetButton = false;
};

// Empty for an empty cell, a hole or an address off the board.
Ref<HexaObject> BlockAt(DataPos cell);
// Empty for a hole or an address off the board.
Ref<TileObject> TileAt(DataPos cell);
