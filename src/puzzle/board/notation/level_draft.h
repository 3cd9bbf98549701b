// A level as it was read from its text, before it is checked and encoded. Positions are still
// those of the grid as drawn, and things remember their lines so that errors can name them.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/level_text.h"

namespace notation {

struct CellDraft {
  TileDataObject tile;
  std::optional<BlockDataObject> piece;
  // Stands for a part of the 2 x 2 obstacle to its left or above.
  bool isPart = false;
  // Empty leaves it to the rule: pieces enter at the top cell of each column.
  std::optional<bool> isEntry;
  int line = 0;
};

template <class T>
struct Lined {
  T value;
  int line = 0;
};

struct StepDraft {
  TutorialInfo_Json step;  // all but its cells
  std::vector<DataPos> lifted;
  std::vector<DataPos> swap;
  std::vector<DataPos> arrow;
  std::vector<DataPos> boomerang;
  int line = 0;
};

struct BoardDraft {
  // Null for a hole.
  CellDraft* At(DataPos pos);
  const CellDraft* At(DataPos pos) const;
  const DropPoint& DropsOf(int column) const;

  std::vector<std::vector<std::optional<CellDraft>>> rows;
  DataPos offset;
  DropPoint drops;
  std::map<int, DropPoint> dropsByColumn;
  std::map<int, std::vector<BlockDataObject>> queues;
  std::vector<Lined<CollectObject>> goals;
  std::vector<Lined<MiddleObject>> toys;
  std::vector<StepDraft> steps;
  std::optional<int> mode;
  bool settles = false;
  int line = 1;
};

struct LevelDraft {
  std::vector<BoardDraft> boards;
  std::optional<int> moves;
  int crystalMoves = 0;
  std::optional<Lined<std::array<int, 3>>> stars;
  int bringDownLimit = 1;
  std::vector<GenerateObject> generators;
  std::optional<int> hardBooster;
};

// Both throw LevelTextError.
LevelDraft ReadLevelDraft(std::string_view text);
void CheckLevelRules(const LevelDraft& level);

}  // namespace notation
