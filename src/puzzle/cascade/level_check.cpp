/*
 * Checks a level's records before use and returns the first fault as text, or nothing if it finds
 * none. A BoardCheck decodes one board and runs its checks in a fixed order, as later ones need
 * the cells and fed columns that the first gathers. A failed check throws a LevelFormatError,
 * which FindLevelFault catches and labels with the board's number. Only the warp entrances are
 * carried from one board to the next.
 */
#include "puzzle/cascade/level_check.h"

#include <algorithm>
#include <set>

#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/obstacles/obstacle_traits.h"

namespace {

constexpr std::size_t kMostGoals = 4;

struct StageLimit {
  ObstacleType type;
  int lastStage;
};

// Stages count from 0, so a limit of 9 allows ten. An obstacle that is not listed may have any
// stage.
constexpr StageLimit kStageLimits[] = {
    {ObstacleType::WoodBlock, 4},   {ObstacleType::BringDown_1, 4},
    {ObstacleType::ButtonBlock, 4}, {ObstacleType::ButtonBlock_2, 4},
    {ObstacleType::Popcorn, 4},     {ObstacleType::Yarn, 9},
    {ObstacleType::Pumpkin, 5},
};

template <class... Args>
void Require(bool holds, fmt::format_string<Args...> fault, Args&&... args) {
  // The message is put together only when the check fails, but its arguments are worked out every
  // time.
  if (!holds) throw LevelFormatError(fmt::format(fault, std::forward<Args>(args)...));
}

template <class Enum>
bool IsBetween(Enum value, Enum first, Enum last) {
  return value >= first && value <= last;
}

// Keeps a reference to the record, so it must not outlive it; both uses below run it on the spot.
// Decoding begins in the constructor, which is why it is built inside the try block.
class BoardCheck {
 public:
  explicit BoardCheck(const GameInfoBase_Json& board)
      : board(board),
        tiles(DataParsingManager::ConvertTextToTileDataObjectList(board.tile_data)),
        bags(DataParsingManager::ParseDropBlockString(board.drop_rate)) {}

  // `warpStarts` gathers the warps of all the level's boards, which share their numbers.
  void Run(std::set<int>& warpStarts) {
    // Has to come first: CheckBags reads the fed columns, and CheckPieces the cells, that this
    // fills in.
    CheckCells();
    CheckWarps(warpStarts);
    CheckBags();
    CheckPieces();
    CheckGoals();
    // Can be judged only now, since both the drop rates and the pieces may have asked for colours.
    Require(hasColors || !needsColors, "its drop rates name no colour for its random pieces");
    // Decoding these is all the check that they need.
    DataParsingManager::ParseToyList(board.middle_data);
    DataParsingManager::ParseGeneratorList(board.generate_data);
  }

 private:
  void CheckCells() {
    for (const TileDataObject& tile : tiles) {
      const auto [x, y] = tile.Cell();
      // Such a record is no cell of its own. It stands for the default entries, whose columns then
      // need something to drop.
      if (tile.AsksForDefaultEntries()) {
        for (DataPos entry : CreateManager::kDefaultEntryCells) fedColumns.insert(entry.x);
        continue;
      }
      // Must precede the lookup below, which is meant for cells on the board.
      Require(IsInsideBoard({x, y}), "cell {},{} is off the board", x, y);
      Require(!hasCell.At({x, y}), "cell {},{} is there twice", x, y);
      hasCell.Set({x, y}, true);
      const bool generates = tile.topLayerType == TopLayerType::Generator;
      if (tile.isDropStartPoint || generates) fedColumns.insert(x);
    }
  }

  void CheckWarps(std::set<int>& levelStarts) const {
    std::set<int> starts;
    for (const TileDataObject& tile : tiles) {
      if (tile.topLayerType != TopLayerType::Warp_Start) continue;
      Require(tile.tileIndex >= 0, "warp {} has a negative number", tile.tileIndex);
      // Entrance numbers must be unique in the whole level, yet an exit needs its entrance on the
      // same board. Hence two sets: with entrance 2 on board 1, an exit 2 alone on board 2 is
      // refused.
      Require(levelStarts.insert(tile.tileIndex).second, "warp {} has two entrances",
              tile.tileIndex);
      starts.insert(tile.tileIndex);
    }
    // A second pass, because an exit may be listed before its entrance.
    for (const TileDataObject& tile : tiles) {
      Require(tile.topLayerType != TopLayerType::Warp_End || starts.contains(tile.tileIndex),
              "warp {} has no entrance", tile.tileIndex);
    }
  }

  void CheckBags() {
    Require(bags.size() <= kBoardSize, "it has drop rates for {} columns", bags.size());
    // Begins with the columns that pieces enter by and loses those with a positive rate. If 0, 1
    // and 2 are fed but only 0 and 2 have rates, column 1 is left and reported.
    std::set<int> emptyColumns = fedColumns;
    for (int column = 0; column < static_cast<int>(bags.size()); ++column) {
      for (const DropRateObject& entry : bags[column]) {
        // An entry with no rate can never drop, so its kind is not checked and it does not count
        // as filling the column.
        if (entry.dropRate <= 0) continue;
        const DropObjectType& kind = entry.dropObjectType;
        CheckKind(kind, fmt::format("the drop rates of column {}", column));
        emptyColumns.erase(column);
        hasColors = hasColors || IsRealColor(kind.colorType);
        needsColors = needsColors || kind.obstacleType == ObstacleType::BringDown_1;
      }
    }
    for (int column : emptyColumns) Require(false, "column {} has nothing to drop", column);
  }

  void CheckPieces() {
    CellMap<bool> isTaken;
    for (const BlockDataObject& piece :
         DataParsingManager::ConvertTextToBlockDataObjectList(board.block_data)) {
      const std::string where = fmt::format("cell {},{}", piece.positionX, piece.positionY);
      Require(hasCell.At(piece.Cell()), "a piece stands on the missing {}", where);
      Require(!isTaken.At(piece.Cell()), "two pieces stand on {}", where);
      isTaken.Set(piece.Cell(), true);
      Require(IsBetween(static_cast<int>(piece.obstacleLayerType), -1,
                        static_cast<int>(ObstacleLayerType::Bubble)),
              "unknown cover in {}", where);
      // The kind of piece is not checked under grass.
      if (!IsGrass(piece.obstacleLayerType)) CheckKind(piece.Kind(), where);
    }
    if (board.block_data_add.empty()) return;
    for (const QueuedRow& row :
         DataParsingManager::ConvertTextToExtraBlockDataObjectList(board.block_data_add)) {
      for (const std::optional<BlockDataObject>& piece : row) {
        if (piece) CheckKind(piece->Kind(), "the queued pieces");
      }
    }
  }

  void CheckKind(const DropObjectType& kind, std::string_view where) {
    // An obstacle needs both a block type other than Normal and traits that make it a piece.
    // Anything else has to be one of the types from Normal to UFO.
    const bool isObstacle =
        kind.blockType != BlockType::Normal && TraitsOf(kind.obstacleType).isPiece;
    Require(isObstacle || IsBetween(kind.blockType, BlockType::Normal, BlockType::UFO),
            "unknown kind of piece in {}", where);

    // Only these two obstacles have their colour checked, and among the other pieces all but the
    // UFO.
    const bool isColoured = isObstacle ? kind.obstacleType == ObstacleType::PocketBall ||
                                             kind.obstacleType == ObstacleType::MagicPotion
                                       : kind.blockType != BlockType::UFO;
    if (kind.obstacleType == ObstacleType::Bubble) {
      // A bubble calls for a colour from the drop rates whatever its own says, so its own is not
      // checked.
      needsColors = true;
    } else if (isColoured) {
      Require(IsBetween(kind.colorType, ColorType::Random, ColorType::Pink), "unknown colour in {}",
              where);
      needsColors = needsColors || kind.colorType == ColorType::Random;
    }
    for (const StageLimit& limit : kStageLimits) {
      Require(limit.type != kind.obstacleType || IsBetween(kind.modeIndex, 0, limit.lastStage),
              "no stage {} for the obstacle in {}", kind.modeIndex, where);
    }
  }

  void CheckGoals() const {
    const auto goals = DataParsingManager::ConvertCollectObjectString(board.collect_data);
    Require(goals.size() <= kMostGoals, "it has {} goals", goals.size());
    for (const CollectObject& goal : goals) {
      Require(IsBetween(goal.collectObjectType.colorType, ColorType::None, ColorType::Pink),
              "unknown colour in its goals");
    }
  }

  const GameInfoBase_Json& board;
  std::vector<TileDataObject> tiles;
  std::vector<DropPoint> bags;
  CellMap<bool> hasCell;
  // Columns where pieces enter: through a drop start, a generator or the default entries.
  std::set<int> fedColumns;
  bool hasColors = false;
  bool needsColors = false;
};

}  // namespace

std::optional<std::string> FindLevelFault(const GameInfoBase_Json& level,
                                          const std::vector<SubGameInfo_Json>& subBoards) {
  std::set<int> warpStarts;
  // The level's own board is 1, and its further boards must follow in the list as 2, 3 and so on.
  int order = 1;
  try {
    BoardCheck(level).Run(warpStarts);
    for (const SubGameInfo_Json& board : subBoards) {
      if (board.gid != level.gid) continue;
      ++order;
      // If the record after board 1 has order 3, the fault reads "board 2: its record is missing;
      // the next has order 3". The count goes up first, so that the absent board is the one named.
      Require(board.order == order, "its record is missing; the next has order {}", board.order);
      // Leaves out the level's own board, as the limit is for the further ones.
      Require(order - 1 <= GameManager::kMaxSubLevels, "that is one board too many");
      BoardCheck(board).Run(warpStarts);
    }
  } catch (const LevelFormatError& fault) {
    return fmt::format("board {}: {}", order, fault.what());
  }
  return std::nullopt;
}
