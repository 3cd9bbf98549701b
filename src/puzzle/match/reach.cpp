/*
 * Works out, cell by cell, what a sweep or blast does to pieces, sand and paint. Half lines and
 * the square carry paint as a running state from one cell to the next, while the ring applies one
 * fixed value. A claim takes effect at once and puts the piece out of reach of later ones, so the
 * order in which areas are applied decides which of them gets it. The callers destroy the pieces
 * in the returned list.
 */
#include "puzzle/match/reach.h"

#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"

namespace {

using enum PositionType;

constexpr int kSquareRadius = 2;

// Answers whether the paint goes on from here.
bool CrossEmptyCell(DataPos cell, bool paints) {
  // Without a tile the paint passes unchanged. A painted tile starts it even if none came in. Sand
  // is worn instead of painted, but the paint goes on behind it.
  const Ref<TileObject> tile = TileAt(cell);
  if (!tile) return paints;
  if (tile->Is(TileType::Splash_Tile)) return true;
  if (IsSand(tile->tileObjectAttribute.tileType)) {
    tile->SetSandTile();
  } else if (paints) {
    tile->ChangeSplashTile();
  }
  return paints;
}

void TurnCrosswise(HexaObjectAttribute& piece, PositionType direction) {
  if (!IsRocket(piece.blockType) || piece.HasLayer()) return;
  const bool isAlongRow = direction == Left || direction == Right;
  piece.blockType = isAlongRow ? BlockType::HorizontalRocket : BlockType::VerticalRocket;
}

}  // namespace

bool IsWithinReach(const HexaObject& block) {
  return !block.isDeleting && !block.hexaObjectAttribute.IsBare(BlockType::UFO);
}

void Flash(DataPos cell) {
  const Ref<HexaObject> block = BlockAt(cell);
  if (block && !block->hexaObjectAttribute.IsBare(BlockType::UFO)) block->isTileAnimation = true;
}

void FlashHalfLine(std::span<const DataPos> cells) {
  // Has to run before the sweep: a claimed shield no longer counts as an end, and the flashes
  // would run on past it. The shield's own cell still flashes.
  for (const DataPos cell : cells) {
    Flash(cell);
    if (EndsASweep(cell)) return;
  }
}

void ClaimInArea(HexaObject& block, bool paints) {
  block.GotoDelete();
  if (paints && !block.hexaObjectAttribute.isObstacle) block.isRemoveSplashTile = true;
}

bool EndsASweep(DataPos cell) {
  const Ref<HexaObject> block = BlockAt(cell);
  return block && IsWithinReach(*block) && block->hexaObjectAttribute.IsBare(ObstacleType::Shield);
}

BlockList SweepHalfLine(std::span<const DataPos> cells, PositionType direction, bool& trail,
                        bool (*hasPaint)(const Ref<HexaObject>&)) {
  BlockList reached;
  for (const DataPos cell : cells) {
    const Ref<HexaObject> block = BlockAt(cell);
    if (!block) trail = CrossEmptyCell(cell, trail);
    if (!block || !IsWithinReach(*block)) continue;

    // Asked before the claim below, because a claimed shield is out of reach and the answer would
    // turn to no.
    const bool isLast = EndsASweep(cell);
    HexaObjectAttribute& piece = block->hexaObjectAttribute;
    reached.push_back(block);
    TurnCrosswise(piece, direction);
    ClaimInArea(*block, trail);
    // The claim above used the paint as it came in, so paint picked up from this piece counts from
    // the next cell on. An obstacle ends the trail unless it passes hasPaint itself.
    trail = (trail && !piece.isObstacle) || hasPaint(block);
    if (isLast) break;
  }
  return reached;
}

BlockList BlastRing(DataPos centre, bool paints) {
  BlockList reached;
  for (const PositionType direction : kRing) {
    const Ref<HexaObject> block = BlockAt(centre + direction);
    if (!block) {
      // The answer is dropped, so a painted empty cell doesn't start paint for the rest of the
      // ring, as it would in the square.
      CrossEmptyCell(centre + direction, paints);
    } else if (IsWithinReach(*block)) {
      ClaimInArea(*block, paints);
      reached.push_back(block);
    }
  }
  return reached;
}

BlockList BlastSquare(DataPos centre, BlastForce force, bool& paints) {
  BlockList reached;
  for (int dy = -kSquareRadius; dy <= kSquareRadius; ++dy) {
    for (int dx = -kSquareRadius; dx <= kSquareRadius; ++dx) {
      const DataPos cell = centre + DataPos{dx, dy};
      const Ref<HexaObject> block = BlockAt(cell);
      // Cells are visited row by row, so paint found on an empty centre, the 13th of 25, reaches
      // the 12 cells after it and none before. The caller's variable keeps the new value.
      if (!block) paints = CrossEmptyCell(cell, paints);
      if (!block || block->hexaObjectAttribute.IsBare(BlockType::UFO)) continue;
      if (force == BlastForce::Usual && block->isDeleting) continue;

      // The lock is lifted before the claim, which here is repeated even for pieces that are
      // claimed already.
      if (force == BlastForce::Overwhelming) block->isFlag = false;
      ClaimInArea(*block, paints);
      reached.push_back(block);
    }
  }
  return reached;
}
