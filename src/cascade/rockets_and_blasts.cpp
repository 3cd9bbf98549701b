// The firing of a special piece, and the effects that clear a line or a ring of cells.
#include <array>

#include "board/global_data_manager.h"
#include "board/hexa_object.h"
#include "board/object_utils.h"
#include "board/tile_object.h"
#include "cascade/destroy_manager.h"
#include "cascade/drop_manager.h"
#include "play/game_manager.h"

namespace {

constexpr float kSweepDelay = 0.01f;
constexpr float kBlastDelay = 0.02f;

// The eight neighbours of a cell. Their order here is also the order in which ClaimRing and
// GetTriangleOnlyBlocks list the pieces.
constexpr std::array kRing{PositionType::Top,  PositionType::LeftTop,   PositionType::LeftDown,
                           PositionType::Down, PositionType::RightDown, PositionType::RightTop,
                           PositionType::Left, PositionType::Right};

void Claim(HexaObject& block) {
  block.GotoDelete();
  block.isTileAnimation = true;
}

// Sand goes before paint: a sand cell gets SetSandTile even when the effect carries paint.
void StrikeEmptyCell(TileObject& tile, bool paints) {
  if (IsSand(tile.tileObjectAttribute.tileType)) {
    tile.SetSandTile();
  } else if (paints) {
    tile.ChangeSplashTile();
  }
}

// Paint travels with the rocket from any painted cell on, until an obstacle wipes it off.
BlockList ClaimArm(const Ref<HexaObject>& rocket, PositionType direction, BlockType ownKind) {
  BlockList struck;
  // A rocket starts with paint if it stands on a painted cell, or if an earlier painting effect
  // struck it and set the flag.
  bool paints = DestroyManager::IsSplashTile(rocket) || rocket->isRemoveSplashTile;
  for (DataPos cell : ObjectUtils::GetPositionsOfDirection(rocket, direction)) {
    const Ref<HexaObject> block = BlockAt(cell);
    if (!block) {
      TileObject& tile = *TileAt(cell);
      paints = paints || tile.Is(TileType::Splash_Tile);
      StrikeEmptyCell(tile, paints);
      continue;
    }
    const HexaObjectAttribute& piece = block->hexaObjectAttribute;
    // A bare UFO is passed over: it is not claimed, does not stop the arm and leaves the paint as
    // it was.
    if (piece.IsBare(BlockType::UFO)) continue;
    block->isTileAnimation = true;
    // A piece that is already being deleted belongs to another effect. Listing it again would
    // destroy it twice, so it gets only the animation flag, and the arm goes on.
    if (block->isDeleting) continue;

    struck.push_back(block);
    // A struck rocket of the same kind would clear the very line that is being cleared now, so it
    // is turned to clear the crossing one.
    if (piece.IsBare(ownKind)) TurnRocket(*block);
    block->GotoDelete();
    // The Shield itself is struck, but nothing behind it is.
    if (piece.IsBare(ObstacleType::Shield)) break;
    if (paints && !piece.isObstacle) {
      block->isRemoveSplashTile = true;
    } else {
      // Reached by obstacles, and by any piece while there is no paint. With paint, an obstacle on
      // a clean cell sets this to false; without paint, a piece on a painted cell sets it to true
      // for the cells that follow.
      paints = DestroyManager::IsSplashTile(block);
    }
  }
  return struck;
}

// Appends the pieces around the centre that no other effect has claimed.
BlockList ClaimRing(const Ref<HexaObject>& centre, BlockList struck = {}) {
  const bool paints = DestroyManager::IsSplashTile(centre);
  for (PositionType direction : kRing) {
    const DataPos cell = centre->Cell() + direction;
    const Ref<HexaObject> block = BlockAt(cell);
    if (!block) {
      // Neighbours of an edge cell can lie off the board, so the tile may be null here.
      if (const Ref<TileObject> tile = TileAt(cell)) StrikeEmptyCell(*tile, paints);
      continue;
    }
    if (block->hexaObjectAttribute.IsBare(BlockType::UFO)) continue;
    if (!block->isDeleting) {
      if (paints) block->isRemoveSplashTile = true;
      // Only pieces not yet being deleted are listed, though Claim below marks the others too.
      struck.push_back(block);
    }
    Claim(*block);
  }
  return struck;
}

}  // namespace

// Any type other than HorizontalRocket becomes HorizontalRocket, so the caller must make sure that
// the piece is a rocket.
void TurnRocket(HexaObject& rocket) {
  BlockType& type = rocket.hexaObjectAttribute.blockType;
  type =
      type == BlockType::HorizontalRocket ? BlockType::VerticalRocket : BlockType::HorizontalRocket;
}

// Fires one special piece according to its type; a null or ordinary piece is ignored. What is left
// after the other checks is treated as a vertical rocket, so a new kind of special needs its own
// branch above the last line.
void DestroyManager::GetBlockBySpecialBlock(Ref<HexaObject> block, bool isNotDrop) {
  if (!block || !block->hexaObjectAttribute.isSpecialBlock) return;
  NoteDeleted(block);
  GameManager::Instance()->AddDeletedSpecialBock();

  const BlockType type = block->hexaObjectAttribute.blockType;
  if (type == BlockType::UFO) return EffectUFO(block, {}, true);
  if (type == BlockType::Boomerang) {
    FlyExceptList.insert(FlyExceptList.end(), _deleteList.begin(), _deleteList.end());
    return NoteDeleted(ThrowBoomerang(block));
  }
  ShowSpecialMakeBlockFX(block, type, true);
  if (type == BlockType::TNT) return GetTriangleBlocks(block, isNotDrop);
  if (type == BlockType::HorizontalRocket) return GetHorizontalRocketBlocks(block, isNotDrop);
  GetVerticalRocketBlocks(block, isNotDrop);
}

void DestroyManager::GetHorizontalRocketBlocks(Ref<HexaObject> block, bool isNotDrop) {
  const int column = block->Cell().x;
  // Only this rocket clears a whole column, so only here is the column's drop held and StartDrop
  // started for it.
  DropManager::Instance()->isStopToLint.at(column) = true;
  StartRoutine(StartDrop(column));
  Sweep(block, BlockType::HorizontalRocket, isNotDrop);
}

void DestroyManager::GetVerticalRocketBlocks(Ref<HexaObject> block, bool isNotDrop) {
  Sweep(block, BlockType::VerticalRocket, isNotDrop);
}

void DestroyManager::Sweep(const Ref<HexaObject>& block, BlockType kind, bool isNotDrop) {
  using enum PositionType;
  // The names run against the direction: HorizontalRocket clears its column, up and down, and
  // VerticalRocket clears its row, right and left.
  const bool isColumn = kind == BlockType::HorizontalRocket;
  Claim(*block);
  DestroyBlocks_Routine(ClaimArm(block, isColumn ? Top : Right, kind), kSweepDelay, isNotDrop);
  DestroyBlocks_Routine(ClaimArm(block, isColumn ? Down : Left, kind), kSweepDelay, isNotDrop);
  DeleteImmediately1(block);
}

void DestroyManager::GetTriangleBlocks(Ref<HexaObject> block, bool isNotDrop) {
  Claim(*block);
  // The ring is claimed at once but destroyed only after the delay, so no other effect can list
  // these pieces meanwhile. The centre does not wait.
  const HeldBlocks ring = Hold(ClaimRing(block));
  DestroyBlock(block);
  StartRoutine(StartDelayTNT(ring, isNotDrop, true));
}

void DestroyManager::NetGunDestroy(Ref<HexaObject> block, bool isNotDrop) {
  Claim(*block);
  // Here the centre is put at the head of the list and goes together with its ring after the
  // delay.
  StartRoutine(StartDelayTNT(Hold(ClaimRing(block, {block})), isNotDrop, false));
}

void DestroyManager::GetPocornBlocksAndDestroy(Ref<HexaObject> block, bool isNotDrop) {
  // The centre is neither claimed nor destroyed here; only its neighbours are.
  StartRoutine(StartDelayTNT(Hold(ClaimRing(block)), isNotDrop, false));
}

Routine DestroyManager::StartDelayTNT(HeldBlocks blocks, bool isNotDrop, bool isRemoveList) {
  // Lives in the coroutine's frame, so it lasts through the wait until the blast is done.
  const DropManager::KeepOpen open;
  co_await Wait(kBlastDelay);
  // Balances the AddDeletedSpecialBock call of GetBlockBySpecialBlock, so only the TNT path asks
  // for it.
  if (isRemoveList) GameManager::Instance()->RemoveDeletedSpecialBlock();
  // The board can change during the wait, so the held pieces are checked again before they are
  // destroyed.
  DestroyBlocks_All_Drop(StillTheSame(blocks), {}, false, isNotDrop);
}

// Only looks: unlike ClaimRing, it marks nothing and also returns UFOs and pieces that are already
// being deleted.
BlockList DestroyManager::GetTriangleOnlyBlocks(const Ref<HexaObject>& block) {
  BlockList ring;
  for (PositionType direction : kRing) {
    if (Ref<HexaObject> neighbour = BlockAt(block->Cell() + direction)) ring.push_back(neighbour);
  }
  return ring;
}
