/*
 * Serves the board's empty cells on every frame while `isDropStart` is set, then decides whether
 * the board has come to rest. A warp's exit is fed by its warp alone; another gap gets a new
 * piece, or calls the piece above it, or else those diagonally above. How a called piece travels
 * is left to its move controller. Once nothing falls and nothing holds the drop open, the flag is
 * cleared and the match test starts.
 */
#include "puzzle/cascade/drop_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "engine/tween.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/hexa_object_move_controller.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/match/match_manager.h"

namespace {

using FallState = HexaObjectMoveController::State;

constexpr float kWarpSinkSeconds = 0.22f;
constexpr float kWarpSinkDepth = 0.5f;

// Asks the piece on the cell to find its way down, if it is free to.
bool CallDown(DataPos cell, bool isAbleSkip) {
  const Ref<HexaObject> block = BlockAt(cell);
  if (!block || !block->hexaObjectAttribute.isDropAble) return false;
  HexaObjectMoveController& fall = *block->hexaObjectMoveController;
  // A piece on the move is left to finish and counts as no answer, so `ChangeBlockState` goes on
  // to the diagonals.
  if (fall.currentStateType == FallState::Moving) return false;
  fall.FindRoute(isAbleSkip);
  return true;
}

// False when nothing enters the board at that cell.
bool MakeNewPiece(TileObject& tile) {
  const Ref<CreateManager> creator = CreateManager::Instance();
  const DataPos cell = tile.Cell();
  if (!tile.isGenerateTile && !creator->CheckAddMakinBlockPosition(cell.x, cell.y)) return false;
  // In the finale a generating cell still makes pieces, but passes `nullopt` in place of its own
  // choice.
  const bool generates = tile.isGenerateTile && Globals().INGAME_STATE != GameGlobalData::FINALE;
  creator->MakeNormalBlock_Re(cell, generates ? tile.ActiveGenerate() : std::nullopt);
  return true;
}

bool IsFalling(const Ref<HexaObject>& block) {
  return block && block->hexaObjectAttribute.isDropAble &&
         block->hexaObjectMoveController->currentStateType != FallState::None;
}

}  // namespace

void DropManager::OnFrame() {
  if (!Globals().isDropStart) return;
  // Gaps are served before the test for rest. The other way round, a board with fresh holes but no
  // piece moving yet would count as settled at once.
  CheckTileList();
  CheckBlockState();
}

void DropManager::CheckTileList() {
  for (DataPos cell : kCellsByRow) {
    const Ref<TileObject> tile = TileAt(cell);
    if (!tile || tile->Is(TileType::Skip_Tile) || BlockAt(cell)) continue;
    if (tile->tileObjectAttribute.topLayerType != TopLayerType::Warp_End) {
      ChangeBlockState(cell);
    } else if (ChecjWarpStart(tile->tileObjectAttribute.tileIndex, cell)) {
      tile->SetTopLayer1Object(true);
    }
  }
}

void DropManager::ChangeBlockState(DataPos cell) {
  // The gap reaches up through skip cells, as far as a new piece that is still passing one.
  bool isAbleSkip = false;
  for (;;) {
    // The cell is sure to have a tile: `CheckTileList` tested the first one, and the loop climbs
    // only onto skip tiles that it has found.
    if (MakeNewPiece(*TileAt(cell))) return;
    const DataPos above = cell + PositionType::Top;
    const Ref<TileObject> tile = TileAt(above);
    if (!tile || !tile->Is(TileType::Skip_Tile)) break;
    isAbleSkip = true;
    // A piece inside the skip cell is itself the one to call, so `cell` stays just below it.
    if (BlockAt(above)) break;
    cell = above;
  }
  if (CallDown(cell + PositionType::Top, isAbleSkip) || isStopToLint.at(cell.x)) return;
  CallDown(cell + PositionType::LeftTop, false);
  CallDown(cell + PositionType::RightTop, false);
}

bool DropManager::ChecjWarpStart(int warpIndex, DataPos exit) {
  const std::map<int, DataPos>& starts = GlobalDataManager::Instance()->StartWarp;
  const auto start = starts.find(warpIndex);
  if (start == starts.end()) return false;
  const DataPos entry = start->second;
  const Ref<HexaObject> block = BlockAt(entry);
  if (!block || !block->hexaObjectAttribute.isDropAble) return false;

  block->hexaObjectMoveController->AddMovePosition(exit, true);
  CreateImitationBlock(entry, *block);
  TileAt(entry)->SetTopLayer2Object(true);
  return true;
}

void DropManager::CreateImitationBlock(DataPos entry, const HexaObject& block) {
  Node& copy = SpecialEffectPool().Spawn("DummyBlock", CreateManager::Instance()->LiveBlocks());
  copy.Get<Sprite>()->name = block.objImg->name;
  // Placed by the entry cell and not by the piece, which has already been given its way to the
  // exit.
  copy.position = ObjectUtils::GetPos(entry.x, entry.y) + Vec2{0, kBlockRaise};
  TweenScale(copy, 0.1f, kWarpSinkSeconds);
  TweenLocalMoveY(copy, copy.position.y - kWarpSinkDepth, kWarpSinkSeconds)
      .OnComplete(TileAt(entry), [sunk = Ref<Node>(copy), tile = TileAt(entry)] {
        Pool::Despawn(sunk);
        tile->SetTopLayer2Object(false);
      });
}

void DropManager::CheckBlockState() {
  if (strikesUnderWay > 0 || !isEndDrop()) return;
  if (std::ranges::any_of(GlobalDataManager::Instance()->BlockDataList, IsFalling)) return;
  // Cleared before the match test starts, so that one drop leads to one test. Gaps that nothing
  // can fill do not keep it set.
  Globals().isDropStart = false;
  const Ref<MatchManager> matcher = MatchManager::Instance();
  matcher->StartRoutine(matcher->CheckMatchForDelay());
}

bool DropManager::isEndDrop() const { return std::ranges::count(isStopToLint, true) == 0; }
