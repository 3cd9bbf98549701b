// The firing of a special piece, and the effects that clear a line or a ring of cells.
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/match/reach.h"

namespace {

constexpr float kSweepDelay = 0.01f;
constexpr float kBlastDelay = 0.02f;

void Claim(HexaObject& block) {
  block.GotoDelete();
  block.isTileAnimation = true;
}

BlockList ClaimArm(const Ref<HexaObject>& rocket, PositionType direction) {
  const std::vector<DataPos> cells = ObjectUtils::GetPositionsOfDirection(rocket, direction);
  // Local to this call, so each of a rocket's two arms starts from the rocket's own state and not
  // from what the other arm met.
  bool paints = DestroyManager::IsSplashTile(rocket) || rocket->isRemoveSplashTile;
  FlashHalfLine(cells);
  return SweepHalfLine(cells, direction, paints, DestroyManager::IsSplashTile);
}

BlockList ClaimRing(const Ref<HexaObject>& centre) {
  // Only the tile under the centre decides here, whereas a rocket's arm also paints when the
  // rocket carries isRemoveSplashTile.
  const bool paints = DestroyManager::IsSplashTile(centre);
  for (const PositionType direction : kRing) Flash(centre->Cell() + direction);
  const BlockList ring = BlastRing(centre->Cell(), paints);
  // Unlike a pair's blast, this one paints under the obstacles that it removes.
  for (const Ref<HexaObject>& block : ring) block->isRemoveSplashTile |= paints;
  return ring;
}

}  // namespace

// Fires a special by its type; null and plain pieces are ignored. The piece is noted as deleted
// and counted before any effect starts. UFO and boomerang leave early and so skip
// ShowSpecialMakeBlockFX.
void DestroyManager::GetBlockBySpecialBlock(Ref<HexaObject> block, bool isNotDrop) {
  if (!block || !block->hexaObjectAttribute.isSpecialBlock) return;
  NoteDeleted(block);
  GameManager::Instance()->AddDeletedSpecialBock();

  const BlockType type = block->hexaObjectAttribute.blockType;
  if (type == BlockType::UFO) return EffectUFO(block, {});
  if (type == BlockType::Boomerang) {
    // The exceptions are filled in before the throw, and the piece that the throw returns is noted
    // only afterwards.
    FlyExceptList.insert(FlyExceptList.end(), _deleteList.begin(), _deleteList.end());
    return NoteDeleted(ThrowBoomerang(block));
  }
  ShowSpecialMakeBlockFX(block, type, true);
  if (type == BlockType::TNT) return GetTriangleBlocks(block, isNotDrop);
  if (type == BlockType::HorizontalRocket) return GetHorizontalRocketBlocks(block, isNotDrop);
  // Reached without a test, so a further special type needs its own branch above or it would fire
  // as a vertical rocket.
  GetVerticalRocketBlocks(block, isNotDrop);
}

// Clears the column, not the row. That column is therefore flagged, and its StartDrop routine
// started, before the sweep; the row version needs neither.
void DestroyManager::GetHorizontalRocketBlocks(Ref<HexaObject> block, bool isNotDrop) {
  const int column = block->Cell().x;
  DropManager::Instance()->isStopToLint.at(column) = true;
  StartRoutine(StartDrop(column));
  Sweep(block, PositionType::Top, PositionType::Down, isNotDrop);
}

void DestroyManager::GetVerticalRocketBlocks(Ref<HexaObject> block, bool isNotDrop) {
  Sweep(block, PositionType::Right, PositionType::Left, isNotDrop);
}

// The rocket is deleted last, because ClaimArm reads its cell and its splash state for both arms.
void DestroyManager::Sweep(const Ref<HexaObject>& block, PositionType first, PositionType second,
                           bool isNotDrop) {
  Claim(*block);
  DestroyBlocks_Routine(ClaimArm(block, first), kSweepDelay, isNotDrop);
  DestroyBlocks_Routine(ClaimArm(block, second), kSweepDelay, isNotDrop);
  DeleteImmediately1(block);
}

// The ring is collected while the centre is still in place. The centre is then destroyed at once,
// and the ring follows 0.02 seconds later.
void DestroyManager::GetTriangleBlocks(Ref<HexaObject> block, bool isNotDrop) {
  Claim(*block);
  const HeldBlocks ring = Hold(ClaimRing(block));
  DestroyBlock(block);
  StartRoutine(StartDelayTNT(ring, isNotDrop));
}

// Here the centre joins the ring, at the front of the list, so all of them go in the same delayed
// blast.
void DestroyManager::NetGunDestroy(Ref<HexaObject> block, bool isNotDrop) {
  Claim(*block);
  BlockList caught = ClaimRing(block);
  caught.insert(caught.begin(), block);
  StartRoutine(StartDelayTNT(Hold(caught), isNotDrop));
}

// The centre is neither claimed nor destroyed here; only its ring is.
void DestroyManager::GetPocornBlocksAndDestroy(Ref<HexaObject> block, bool isNotDrop) {
  StartRoutine(BlastPopcornRing(Hold(ClaimRing(block)), isNotDrop));
}

// The board may be at rest by now, and nothing else would keep the turn open until the blast.
Routine DestroyManager::BlastPopcornRing(HeldBlocks ring, bool isNotDrop) {
  GameManager::Instance()->AddDeletedSpecialBock();
  co_await StartDelayTNT(std::move(ring), isNotDrop);
  GameManager::Instance()->RemoveDeletedSpecialBlock();
}

// The list is taken by value, so the coroutine owns it during the wait; the callers' own lists are
// gone by then.
Routine DestroyManager::StartDelayTNT(HeldBlocks blocks, bool isNotDrop) {
  const DropManager::KeepOpen open;
  co_await Wait(kBlastDelay);
  DestroyBlocks_All_Drop(StillTheSame(blocks), {}, false, isNotDrop);
}

// Looks only: nothing is flashed or claimed. Cells without a piece are left out, so the list can
// be empty.
BlockList DestroyManager::GetTriangleOnlyBlocks(const Ref<HexaObject>& block) {
  BlockList ring;
  for (PositionType direction : kRing) {
    if (Ref<HexaObject> neighbour = BlockAt(block->Cell() + direction)) ring.push_back(neighbour);
  }
  return ring;
}
