// A full board on which nothing matches, for tests that are about a few of its cells.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/board/data_pos.h"
#include "puzzle/board/hexa_object.h"

class Game;

using Placed = std::vector<std::pair<DataPos, std::string>>;

// The text of a 9 x 9 level in five colours, so without purple and pink, apart from `placed`.
std::string QuietBoard(const Placed& placed);

// Notes when each piece that is on the board now leaves it.
class RemovalWatch {
 public:
  RemovalWatch();

  // Time counts from the start of the first run.
  RemovalWatch& Run(Game& game, double seconds);
  // Negative while the piece that began on that cell is still there.
  double WhenGone(DataPos cell) const;
  // By the cells that they began on: 'x' for those that are gone and '.' for the rest, with '/'
  // between the rows.
  std::string Picture() const;

 private:
  CellMap<Spawned<HexaObject>> pieces;
  CellMap<int> goneInFrame;
  int frames = 0;
};
