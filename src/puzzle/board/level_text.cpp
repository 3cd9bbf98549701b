/*
 * Turns a level written as text into its records. ReadLevelDraft parses the text, then JoinParts
 * and MarkEntries complete each board in place; encoding must wait for both, since it writes out
 * the parts and entries that they fill in. The first board goes into the main record and each
 * further one into a sub-board record. Drafts use coordinates local to their board, and
 * board.offset is added only during encoding. Faults are thrown as LevelTextError with the line
 * concerned.
 */
#include "puzzle/board/level_text.h"

#include <algorithm>
#include <utility>

#include "engine/strings.h"
#include "puzzle/board/notation/level_draft.h"
#include "puzzle/board/notation/symbols.h"

namespace {

using namespace notation;
using DataParsingManager::Encode;

// Defaults for a text that gives no moves, stars or goals, so that a bare sketch still yields a
// full record.
constexpr int kSketchMoves = 30;
constexpr std::array<int, 3> kSketchStars{1, 5000, 10000};
constexpr CollectObject kSketchGoal{{BlockType::Normal, ColorType::Red}, 9999};
// Level 12 files the tutorial of its second board under 12 * 100000 + 1 = 1200001. With a 32-bit
// int the product fits up to level 21474.
constexpr int kSubBoardGidFactor = 100000;

// Turns the three "=" beside each yarn box and big pumpkin into its parts.
void JoinParts(BoardDraft& board) {
  // The row order matters: an anchor is the upper left cell of its four, so it is met before its
  // parts.
  for (const DataPos pos : kCellsByRow) {
    const CellDraft* cell = board.At(pos);
    if (!cell) continue;
    // An anchor has filled its parts by the time the scan reaches them, so an '=' still without a
    // piece has no anchor.
    if (cell->isPart && !cell->piece)
      throw LevelTextError(cell->line, "this '=' is part of nothing");
    if (!cell->piece || !IsAnchor(*cell->piece)) continue;
    const bool isYarn = cell->piece->obstacleType == ObstacleType::Yarn;
    // An anchor on (2, 3) claims (3, 3), (2, 4) and (3, 4).
    for (const DataPos step : {DataPos{1, 0}, {0, 1}, {1, 1}}) {
      CellDraft* part = board.At(pos + step);
      // The test of part->piece keeps two obstacles from sharing a cell.
      if (!part || !part->isPart || part->piece) {
        throw LevelTextError(cell->line, "a 2 x 2 obstacle needs '=' in its other three cells");
      }
      part->piece = {.obstacleType = isYarn ? ObstacleType::YarnNear : ObstacleType::PumpkinNear};
    }
  }
}

void MarkEntries(BoardDraft& board) {
  std::array<bool, kBoardSize> hasTop{};
  for (const DataPos pos : kCellsByRow) {
    CellDraft* cell = board.At(pos);
    if (!cell || cell->tile.tileType == TileType::Skip_Tile) continue;
    // The column is marked even if this cell turns out to be no entry, so a warp exit at the top
    // does not pass the role to the cell below.
    const bool isTop = !std::exchange(hasTop[pos.x], true);
    // An explicit mark in the text wins in both directions.
    cell->tile.isDropStartPoint =
        cell->isEntry.value_or(isTop && cell->tile.topLayerType != TopLayerType::Warp_End);
  }
}

// What the game will find on the board for a splash or a pocket goal.
int CountOnBoard(const BoardDraft& board, ObstacleType goal) {
  return static_cast<int>(std::ranges::count_if(kCellsByRow, [&](DataPos pos) {
    const CellDraft* cell = board.At(pos);
    if (!cell) return false;
    // A pocket goal counts balls; any other goal counts the cells still to be painted. A board of
    // 81 cells with 3 skip and 8 splash cells gives 70.
    if (goal == ObstacleType::PocketBall) return cell->piece && cell->piece->obstacleType == goal;
    return cell->tile.tileType != TileType::Skip_Tile &&
           cell->tile.tileType != TileType::Splash_Tile;
  }));
}

std::vector<CollectObject> GoalsOf(const BoardDraft& board) {
  if (board.goals.empty()) return {kSketchGoal};
  std::vector<CollectObject> goals;
  for (const auto& goal : board.goals) {
    CollectObject& added = goals.emplace_back(goal.value);
    // A count of 0 in the text asks for the number found on this board.
    if (added.collectCount == 0)
      added.collectCount = CountOnBoard(board, added.collectObjectType.obstacleType);
  }
  return goals;
}

int ModeOf(const BoardDraft& board) {
  if (board.mode) return *board.mode;
  // By game mode, from 1: the goal that calls for it.
  constexpr ObstacleType kModeGoals[] = {ObstacleType::MiddleLayerObstacle,
                                         ObstacleType::SplashTile, ObstacleType::BringDown_1};
  // The first goal in the text that has a mode decides, so the order of the goals matters.
  for (const auto& goal : board.goals) {
    const auto* found = std::ranges::find(kModeGoals, goal.value.collectObjectType.obstacleType);
    // SplashTile has index 1 and so gives mode 2; 0 is left for goals that call for no mode.
    if (found != std::end(kModeGoals)) return static_cast<int>(found - std::begin(kModeGoals)) + 1;
  }
  return 0;
}

std::vector<QueuedRow> QueuedRowsOf(const BoardDraft& board) {
  std::vector<QueuedRow> rows;
  for (const auto& [column, queue] : board.queues) {
    // The column is still local here, so it is compared with the width of the draft's first row.
    if (column >= std::ssize(board.rows[0]))
      throw LevelTextError(board.line, "a queue is beside the board");
    // The longest queue sets the number of rows, and shorter ones leave empty items. Queues of 3
    // and 5 pieces give five rows, the last two without an item for the first queue.
    if (rows.size() < queue.size()) rows.resize(queue.size(), QueuedRow(kBoardSize));
    for (std::size_t i = 0; i < queue.size(); ++i) rows[i][column + board.offset.x] = queue[i];
  }
  return rows;
}

template <class Placed>
Placed PlacedAt(Placed thing, DataPos pos) {
  // The argument is a copy, so the draft itself keeps its values.
  thing.positionX = pos.x;
  thing.positionY = pos.y;
  return thing;
}

// Fills what main and sub-board records have in common; the callers add the gid and the rest.
void EncodeBoard(const BoardDraft& board, GameInfoBase_Json& record) {
  std::vector<BlockDataObject> pieces;
  std::vector<TileDataObject> cells;
  for (const DataPos pos : kCellsByRow) {
    const CellDraft* cell = board.At(pos);
    if (!cell) continue;
    cells.push_back(PlacedAt(cell->tile, pos + board.offset));
    if (cell->piece) pieces.push_back(PlacedAt(*cell->piece, pos + board.offset));
  }
  if (cells.empty()) throw LevelTextError(board.line, "the board has no cells");

  std::vector<DropPoint> drops(kBoardSize);
  // Runs over the columns of the full board, so with an offset of 2, column 0 asks DropsOf for -2.
  for (int x = 0; x < kBoardSize; ++x) drops[x] = board.DropsOf(x - board.offset.x);
  std::vector<MiddleObject> toys;
  for (const auto& [toy, line] : board.toys) {
    // Checked in local coordinates, before the offset is added.
    if (!board.At({toy.x, toy.y})) throw LevelTextError(line, "a toy lies on a hole");
    toys.push_back({toy.x + board.offset.x, toy.y + board.offset.y, toy.type});
  }

  record.block_data = Encode(pieces);
  record.tile_data = Encode(cells);
  record.drop_rate = Encode(drops);
  record.block_data_add = Encode(QueuedRowsOf(board));
  record.collect_data = Encode(GoalsOf(board));
  record.middle_data = Encode(toys);
  record.game_mode = ModeOf(board);
}

TutorialInfo_Json EncodeStep(const StepDraft& draft, const BoardDraft& board) {
  const auto cellList = [&](const std::vector<DataPos>& cells) {
    std::vector<std::string> names;
    for (const DataPos cell : cells) {
      if (!board.At(cell))
        throw LevelTextError(draft.line, "this step names a cell that the board lacks");
      // With an offset of (1, 2), the cells (0, 0) and (3, 0) become "1_2^4_2".
      names.push_back(fmt::format("{}_{}", cell.x + board.offset.x, cell.y + board.offset.y));
    }
    return Join(names, "^");
  };
  std::vector<DataPos> lifted = draft.lifted;
  // The cells to swap are lifted as well, but a cell that is listed already is not repeated.
  for (const DataPos cell : draft.swap) {
    if (std::ranges::count(lifted, cell) == 0) lifted.push_back(cell);
  }
  TutorialInfo_Json step = draft.step;
  // A coordination that the draft brings along takes precedence over the lifted cells.
  if (step.coordination.empty()) step.coordination = cellList(lifted);
  step.move_position = cellList(draft.swap);
  step.start_block_point = cellList(draft.arrow);
  step.boomerang_coord = cellList(draft.boomerang);
  return step;
}

void AddTutorial(const BoardDraft& board, int gid, std::vector<TutorialInfo_Json>& tutorial) {
  // Starts anew for each board, so its steps count from 1 under its own gid.
  int order = 0;
  for (const StepDraft& draft : board.steps) {
    TutorialInfo_Json& step = tutorial.emplace_back(EncodeStep(draft, board));
    step.gid = gid;
    step.order = ++order;
  }
}

GameInfo_Json MainRecordOf(const LevelDraft& level, int gid) {
  GameInfo_Json record;
  EncodeBoard(level.boards[0], record);
  const auto stars = level.stars ? level.stars->value : kSketchStars;
  record.gid = gid;
  record.generate_data = Encode(level.generators);
  record.bringdown_count = level.bringDownLimit;
  record.star_point_1 = stars[0];
  record.star_point_2 = stars[1];
  record.star_point_3 = stars[2];
  record.moves = level.moves.value_or(kSketchMoves);
  record.moves_crystal = level.crystalMoves;
  record.is_drop = level.boards[0].settles;
  return record;
}

}  // namespace

LevelSource ParseLevelText(std::string_view text, int gid, LevelChecks checks) {
  // The code below takes boards[0] for granted, so the draft must hold at least one board.
  LevelDraft level = ReadLevelDraft(text);
  for (BoardDraft& board : level.boards) {
    JoinParts(board);
    MarkEntries(board);
  }

  LevelSource source{.record = MainRecordOf(level, gid)};
  AddTutorial(level.boards[0], gid, source.tutorial);
  for (int index = 1; index < std::ssize(level.boards); ++index) {
    const BoardDraft& board = level.boards[index];
    SubGameInfo_Json& record = source.subBoards.emplace_back();
    EncodeBoard(board, record);
    record.gid = gid;
    // The main board counts as the first, so index 1 gets order 2, while its tutorial gid ends in
    // 1.
    record.order = index + 1;
    record.is_drop = board.settles;
    AddTutorial(board, gid * kSubBoardGidFactor + index, source.tutorial);
  }
  if (level.hardBooster) source.hard = {gid, *level.hardBooster};
  // Runs after the encoding, so a fault found there is reported before a broken rule.
  if (checks == LevelChecks::Strict) CheckLevelRules(level);
  return source;
}
