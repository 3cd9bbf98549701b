// What the game relies on in a level, beyond what the notation cannot get wrong.
#include <algorithm>
#include <set>

#include "puzzle/board/notation/level_draft.h"
#include "puzzle/board/notation/symbols.h"
#include "puzzle/obstacles/obstacle_traits.h"

namespace notation {
namespace {

constexpr std::size_t kMostGoals = 4;
constexpr std::size_t kFewestColors = 3;

// Throws at the first broken rule. The reason is built before the call even when the rule holds,
// so its arguments must be valid in both cases.
void Require(bool holds, int line, const std::string& reason) {
  if (!holds) throw LevelTextError(line, reason);
}

template <class Visit>
void ForEachCell(const BoardDraft& board, Visit visit) {
  // Positions off the drawn grid and holes are skipped through At, so `visit` gets real cells and
  // needs no null check.
  for (const DataPos pos : kCellsByRow) {
    if (const CellDraft* cell = board.At(pos)) visit(pos, *cell);
  }
}

template <class Test>
int CountCells(const BoardDraft& board, Test test) {
  int count = 0;
  ForEachCell(board, [&](DataPos, const CellDraft& cell) { count += test(cell) ? 1 : 0; });
  return count;
}

bool HasFloor(const BoardDraft& board, TileType type) {
  return CountCells(board, [type](const CellDraft& cell) { return cell.tile.tileType == type; }) >
         0;
}

std::set<ColorType> ColorsOf(const BoardDraft& board) {
  std::set<ColorType> colors;
  for (int x = 0; x < kBoardSize; ++x) {
    // Here x runs over the columns of the full board, while bags are kept by drawn column. At
    // offset 2, column 2 is drawn column 0; columns beside the grid ask for a number without a bag
    // and count with the usual drops.
    for (const DropRateObject& entry : board.DropsOf(x - board.offset.x)) {
      if (IsRealColor(entry.dropObjectType.colorType))
        colors.insert(entry.dropObjectType.colorType);
    }
  }
  return colors;
}

// Holes, cells without a piece and positions off the grid all answer None, so callers may look
// past the edge.
ColorType ColorAt(const BoardDraft& board, DataPos pos) {
  const CellDraft* cell = board.At(pos);
  return cell && cell->piece ? cell->piece->colorType : ColorType::None;
}

// Random pieces get their colours column by column, each avoiding a match with what has a colour
// by then. This is the most colours that the piece at `pos` may have to avoid.
std::size_t MostColorsToAvoid(const BoardDraft& board, DataPos pos,
                              const std::set<ColorType>& colors) {
  // The other cells of each line and square through the piece; the first is a direct neighbour.
  static const std::vector<std::vector<DataPos>> kShapes = {
      {{-1, 0}, {-2, 0}},           {{-1, 0}, {1, 0}},          {{1, 0}, {2, 0}},
      {{0, -1}, {0, -2}},           {{0, -1}, {0, 1}},          {{0, 1}, {0, 2}},
      {{-1, 0}, {0, -1}, {-1, -1}}, {{-1, 0}, {0, 1}, {-1, 1}}, {{0, -1}, {1, 0}, {1, -1}},
      {{1, 0}, {0, 1}, {1, 1}},
  };
  // Colours of direct neighbours that are already known. As a set, it counts a colour once even if
  // several shapes would forbid it.
  std::set<ColorType> fixed;
  std::set<int> randomNeighbours;
  for (const auto& shape : kShapes) {
    std::set<ColorType> seen;
    for (const DataPos step : shape) {
      const ColorType color = ColorAt(board, pos + step);
      const bool isDrawnEarlier = step.x < 0 || (step.x == 0 && step.y < 0);
      // A random piece drawn earlier could have any colour, so it rules nothing out and is left
      // out of `seen`. One drawn later has no colour yet; it goes in as Random, which is not among
      // the dropped colours and so stops the shape from matching.
      if (color != ColorType::Random || !isDrawnEarlier) seen.insert(color);
    }
    // A shape threatens a match if its cells could all show one colour that drops: either nothing
    // is known about them or they agree on one.
    const bool canMatch = seen.empty() || (seen.size() == 1 && colors.contains(*seen.begin()));
    if (!canMatch) continue;
    // A random neighbour forbids only the one colour that it has, however many shapes it is in.
    const ColorType neighbour = ColorAt(board, pos + shape[0]);
    if (neighbour == ColorType::Random) {
      // The column step is enough as a key. Random neighbours get this far just when drawn
      // earlier, which leaves the left one, -1, and the upper one, 0.
      randomNeighbours.insert(shape[0].x);
    } else {
      fixed.insert(neighbour);
    }
  }
  // Take pairs of R to the left, G to the right and B above. That makes 3 colours to avoid: too
  // many for a board that drops three, but fine for one that drops four.
  return fixed.size() + randomNeighbours.size();
}

void CheckColors(const BoardDraft& board) {
  const std::set<ColorType> colors = ColorsOf(board);
  Require(colors.size() >= kFewestColors, board.line, "a board must drop at least three colours");
  ForEachCell(board, [&](DataPos pos, const CellDraft& cell) {
    // Fixed pieces and obstacles are not drawn at random, so there is nothing to choose for them.
    if (ColorAt(board, pos) != ColorType::Random) return;
    Require(
        MostColorsToAvoid(board, pos, colors) < colors.size(), cell.line,
        fmt::format("every colour might make a match at {},{}; give it a fixed one", pos.x, pos.y));
  });
}

void CheckGaps(const BoardDraft& board) {
  ForEachCell(board, [&](DataPos pos, const CellDraft& cell) {
    const bool isGap = cell.tile.tileType == TileType::Skip_Tile;
    // A gap in the last row or above a hole is refused. A gap above another gap passes, and the
    // lowest of such a stack must have a cell below it that is no gap.
    Require(!isGap || board.At(pos + DataPos{0, 1}), cell.line, "a gap needs a cell below it");
  });
}

void CheckPocketBalls(const BoardDraft& board) {
  // The map sorts the balls by number, so one walk can find what is missing. Balls of the same
  // number share an entry, which keeps the line of the last.
  std::map<int, int> linesByNumber;
  ForEachCell(board, [&](DataPos, const CellDraft& cell) {
    if (cell.piece && cell.piece->obstacleType == ObstacleType::PocketBall) {
      linesByNumber[cell.piece->modeIndex] = cell.line;
    }
  });
  int expected = 0;
  for (const auto& [number, line] : linesByNumber) {
    ++expected;
    // Numbers must run from 1 without a break. With 1, 2 and 4 the walk expects 3 when it meets 4,
    // and reports 3 as missing at the line of ball 4.
    Require(number == expected, line, fmt::format("pocket ball {} is missing", expected));
  }
}

void CheckToys(const BoardDraft& board) {
  for (const auto& [toy, line] : board.toys) {
    const ToySize size = SizeOfToy(toy.type);
    bool isHidden = false;
    // Walks the rectangle row by row from its upper left cell. With two columns, i = 3 is one to
    // the right and one down.
    for (int i = 0; i < size.columns * size.rows; ++i) {
      const CellDraft* cell = board.At({toy.x + i % size.columns, toy.y + i / size.columns});
      // A hole or a position off the grid becomes Blank, which the next check refuses, so a toy
      // cannot stick out of the board.
      const TileType floor = cell ? cell->tile.tileType : TileType::Blank;
      Require(floor == TileType::Tile_Normal || IsSand(floor), line,
              "a toy must lie under plain or sandy cells");
      isHidden = isHidden || IsSand(floor);
    }
    Require(isHidden, line, "a toy needs sand over it");
  }
}

// How many of a goal the board holds, for the kinds of which no more ever come.
std::optional<int> SupplyOf(const BoardDraft& board, ObstacleType goal) {
  using enum ObstacleType;
  // Toys lie under the floor and are not pieces, so they are counted from their own list.
  if (goal == MiddleLayerObstacle) return static_cast<int>(board.toys.size());
  // No value means that the number on the board sets no bound for the goal.
  if (!TraitsOf(goal).isLimited) return std::nullopt;
  int supply = 0;
  ForEachCell(board, [&](DataPos, const CellDraft& cell) {
    // A yarn counts once for each hit. "y4" is stored as stage 3 and supplies 4.
    if (cell.piece && cell.piece->obstacleType == goal)
      supply += goal == Yarn ? cell.piece->modeIndex + 1 : 1;
  });
  return supply;
}

// Every kind that the board starts with or may get later.
std::set<ObstacleType> ObstaclesOf(const LevelDraft& level, const BoardDraft& board) {
  std::set<ObstacleType> kinds;
  ForEachCell(board, [&](DataPos, const CellDraft& cell) {
    if (cell.piece) kinds.insert(cell.piece->obstacleType);
    // A bubble that covers a piece is a layer and not an obstacle type, so it has to be added by
    // hand.
    if (cell.piece && cell.piece->obstacleLayerType == ObstacleLayerType::Bubble)
      kinds.insert(ObstacleType::Bubble);
    if (cell.tile.topLayerType != TopLayerType::Generator) return;
    for (const GenerateObject& generator : level.generators) {
      // A generator matters here just if a cell of this board carries its number.
      if (generator.generateType != cell.tile.tileIndex) continue;
      for (const auto& product : generator.products) {
        // Products are numbered from 1 and the table from 0. The test passes over slots without a
        // product and keeps the index from going below 0.
        if (product.type > 0) kinds.insert(kGenerated[product.type - 1].obstacleType);
      }
    }
  });
  for (int x = 0; x < kBoardSize; ++x) {
    for (const DropRateObject& entry : board.DropsOf(x - board.offset.x))
      kinds.insert(entry.dropObjectType.obstacleType);
  }
  for (const auto& [column, queue] : board.queues) {
    for (const BlockDataObject& piece : queue) kinds.insert(piece.obstacleType);
  }
  // Comes after all the gathering, since the fish may be drawn, dropped, queued or generated.
  if (kinds.contains(ObstacleType::BubbleFish)) kinds.insert(ObstacleType::Bubble);
  return kinds;
}

void CheckGoals(const LevelDraft& level, const BoardDraft& board) {
  // Must come first: the next check calls back() on the goals, which an empty list does not allow.
  Require(!board.goals.empty(), board.line, "a board needs 'goals'");
  Require(board.goals.size() <= kMostGoals, board.goals.back().line,
          "a board has at most four goals");
  for (const auto& [goal, line] : board.goals) {
    const ObjectType kind = goal.collectObjectType;
    // With a single "y4" on the board, a goal of 4 yarn passes and one of 5 is refused. Goals
    // without a count hold 0 and pass.
    if (const auto supply = SupplyOf(board, kind.obstacleType)) {
      Require(goal.collectCount <= *supply, line,
              fmt::format("a goal asks for {} and the board has {}", goal.collectCount, *supply));
    }
    Require(!TraitsOf(kind.obstacleType).isPiece ||
                ObstaclesOf(level, board).contains(kind.obstacleType),
            line, "a goal asks for an obstacle that the board never has");
    // The colour must be in a bag; pieces of that colour drawn on the board are not enough.
    Require(kind.blockType != BlockType::Normal || ColorsOf(board).contains(kind.colorType), line,
            "a goal asks for a colour that never drops");
    Require(
        kind.obstacleType != ObstacleType::BringDown_1 || HasFloor(board, TileType::Bringdown_Tile),
        line, "a bringdown goal needs an exit, 'v', in the floor");
    Require(kind.obstacleType != ObstacleType::SplashTile || HasFloor(board, TileType::Splash_Tile),
            line, "a splash goal needs some paint, 's', in the floor");
  }
}

void CheckSources(const LevelDraft& level, const BoardDraft& board) {
  bool hasSource = false;
  ForEachCell(board, [&](DataPos, const CellDraft& cell) {
    const bool isGenerator = cell.tile.topLayerType == TopLayerType::Generator;
    // Goes by the flag on the tile, not by isEntry, which is what the 'gates' grid sets. One
    // generator is enough of a source, even without an entry.
    hasSource = hasSource || isGenerator || cell.tile.isDropStartPoint;
    if (!isGenerator) return;
    // Exactly one: the reader just appends 'generator' lines, so a missing one and a repeated one
    // both show up here.
    Require(std::ranges::count(level.generators, cell.tile.tileIndex,
                               &GenerateObject::generateType) == 1,
            cell.line, fmt::format("generator {} needs one 'generator' line", cell.tile.tileIndex));
  });
  Require(hasSource, board.line, "no new pieces can enter the board");
}

// All boards of a level share one table of warps.
void CheckWarps(const BoardDraft& board, std::set<int>& usedNumbers) {
  ForEachCell(board, [&](DataPos, const CellDraft& cell) {
    const TopLayerType end = cell.tile.topLayerType;
    if (end != TopLayerType::Warp_Start && end != TopLayerType::Warp_End) return;
    const int number = cell.tile.tileIndex;
    const TopLayerType otherEnd =
        end == TopLayerType::Warp_Start ? TopLayerType::Warp_End : TopLayerType::Warp_Start;
    // Each end looks for its opposite within this board. With two ways in and one way out of the
    // same number, the way out finds two partners and is refused.
    const int partners = CountCells(board, [&](const CellDraft& other) {
      return other.tile.topLayerType == otherEnd && other.tile.tileIndex == number;
    });
    Require(partners == 1, cell.line,
            fmt::format("warp {} needs one way in and one way out", number));
    // The number is recorded inside this condition, so the call does more than check. Ways in
    // alone record it, or a proper pair would count as two uses. The set outlives the board: after
    // warp 3 on one board, "i3" on the next is refused.
    Require(end == TopLayerType::Warp_End || usedNumbers.insert(number).second, cell.line,
            fmt::format("warp {} is used twice in this level", number));
  });
}

void CheckTutorial(const BoardDraft& board) {
  // Only the first swap is made on the board as it is drawn.
  const auto first =
      std::ranges::find_if(board.steps, [](auto& step) { return step.swap.size() == 2; });
  // A step with 'touch' holds one cell and is passed over; without a swap there is nothing to
  // check.
  if (first == board.steps.end()) return;
  for (const DataPos pos : first->swap) {
    Require(ColorAt(board, pos) != ColorType::Random, first->line,
            "the pieces of a taught swap need fixed colours");
  }
}

}  // namespace

void CheckLevelRules(const LevelDraft& level) {
  Require(level.moves.has_value(), 1, "a level needs 'moves'");
  Require(level.stars.has_value(), 1, "a level needs 'stars'");
  const auto& [stars, line] = *level.stars;
  // With the first above 0 and none falling, all three are above 0. Equal scores are allowed, as
  // "stars 500" gives 500 three times.
  Require(stars[0] > 0 && std::ranges::is_sorted(stars), line,
          "the star scores must be above 0 and must not fall");
  // Lives outside the loop because warp numbers must differ between boards too.
  std::set<int> warps;
  for (const BoardDraft& board : level.boards) {
    CheckGoals(level, board);
    CheckColors(board);
    CheckGaps(board);
    CheckPocketBalls(board);
    CheckToys(board);
    CheckSources(level, board);
    CheckWarps(board, warps);
    CheckTutorial(board);
  }
}

}  // namespace notation
