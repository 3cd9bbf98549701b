#pragma once

#include <gtest/gtest.h>

#include <string>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "support/play.h"

// Remembers the pieces on the board, to show later which of them have gone.
class Witness {
 public:
  Witness() {
    for (DataPos cell : kCellsByRow) pieces.Set(cell, BlockAt(cell));
  }

  // By the cells on which they stood: ".x. / xxx".
  std::string Gone() const {
    std::string picture;
    for (DataPos cell : kCellsByRow) {
      if (!TileAt(cell)) continue;
      if (cell.x == 0 && cell.y > 0) picture += " / ";
      picture += pieces.At(cell).IsOut() ? '.' : 'x';
    }
    return picture;
  }

 private:
  CellMap<Spawned<HexaObject>> pieces;
};

// Stops before the pieces that have fallen are tested for matches.
inline void UntilRefilled(Game& game) {
  game.Until([] { return Globals().isDropStart; }).Until([] { return !Globals().isDropStart; });
}

inline void Strike(DataPos cell) { DestroyManager::Instance()->DestroBlockOne(BlockAt(cell)); }
