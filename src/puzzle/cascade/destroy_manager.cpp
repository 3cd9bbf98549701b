/*
 * Takes sets of struck pieces, leaves out the immune ones, scores the rest, and sets each off as a
 * special or destroys it. The swap and drop entries act at once, while the routines spread the
 * strikes over time and hold their pieces as Spawned handles, since a pooled piece can be reused
 * during a wait. Raising isDropStart makes the board fall; where a special fires, that is left to
 * its effect. Struck pieces are noted in _deleteList until ResetDeleteList, so that chains can
 * tell what has been taken.
 */
#include "puzzle/cascade/destroy_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "engine/input/touchable.h"
#include "engine/scene.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/effects/cascade_effects.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"

namespace {

constexpr int kPointsPerPiece = 20;
constexpr float kDropAfterSwap = 0.15f;
constexpr float kBetweenStrikes = 0.04f;
constexpr float kDropAfterLastStrike = 0.1f;
constexpr float kColumnHoldSeconds = 0.5f;

void RaiseDestroyStart() { TimelineManager::Instance()->SetEventType(EventType::Destroy_Start); }

// Null counts as out of reach, so once a list is filtered with this its pieces can be used without
// a test.
bool IsOutOfReach(const Ref<HexaObject>& block) { return !block || block->IsImmune(); }

void ScoreSet(const BlockList& blocks) {
  if (blocks.empty()) return;
  // Five pieces give 5 x 20 = 100 points, added in one call with the first piece.
  const int points = kPointsPerPiece * static_cast<int>(blocks.size());
  ScoreManager::Instance()->AddScore(points, blocks.front(), false, nullptr);
}

bool FlashesItsCells(const BlockList& blocks) {
  // One TNT or rocket that really fires is enough to flash the cell of every piece in the set; one
  // under a layer does not count.
  return std::ranges::any_of(blocks, [](const Ref<HexaObject>& block) {
    const BlockType type = block->hexaObjectAttribute.blockType;
    return IsFiringPiece(*block) && (type == BlockType::TNT || IsRocket(type));
  });
}

}  // namespace

HeldBlocks Hold(const BlockList& blocks) { return {blocks.begin(), blocks.end()}; }

BlockList StillTheSame(const HeldBlocks& blocks) {
  BlockList same;
  for (const Spawned<HexaObject>& block : blocks) {
    if (block) same.push_back(block.ToRef());
  }
  return same;
}

BlockList StillOnBoard(const HeldBlocks& blocks) {
  BlockList left = StillTheSame(blocks);
  // Stricter than StillTheSame: a piece whose node is back in the pool is dropped too, even if
  // nothing has reused it yet.
  std::erase_if(left, [](const Ref<HexaObject>& block) { return !Pool::IsSpawned(block->node); });
  return left;
}

// A special under a layer, or one that cannot be removed, does not fire; FireOrDestroy passes it
// to DestroyBlock like a plain piece.
bool IsFiringPiece(const HexaObject& block) {
  const HexaObjectAttribute& piece = block.hexaObjectAttribute;
  return piece.isSpecialBlock && !piece.HasLayer() && piece.isRemoveAble;
}

void DestroyManager::OnCreate() {
  DefineCascadeEffects();

  BlockBlocker = CurrentScene().world.AddChild("BlockBlocker");
  BlockBlocker->size = {kBoardSize, kBoardSize};
  BlockBlocker->Add<Touchable>();
  // Starts switched off. The colour bomb's routines turn it on, and ReadyInput turns it off again.
  BlockBlocker->SetActive(false);
  TimelineManager::Instance()->Listen({this, [this](EventType event) {
                                         if (event == EventType::ReadyInput) {
                                           BlockBlocker->SetActive(false);
                                         }
                                       }});
}

void DestroyManager::DestroyBlocks_All_Swap(BlockList matchList,
                                            const SpecialMatches& specialMatchList, bool isAround) {
  RaiseDestroyStart();
  std::erase_if(matchList, IsOutOfReach);
  ScoreSet(matchList);

  for (const Data_SpecialMatch& match : specialMatchList) {
    DeleteSpecialBlcoksForSwap(match);
    MakeSpecialBlockForDelay(match);
  }

  // The first effect that is set off starts the drop for all of them.
  bool isNotDrop = !specialMatchList.empty();
  const bool flashes = FlashesItsCells(matchList);
  for (const Ref<HexaObject>& block : matchList) {
    // Take a rocket, a plain piece and a TNT, with no special to make: the rocket is told to start
    // the drop, the TNT is told not to, and the delayed start below is skipped.
    if (DestroyInSet(block, isAround, flashes, isNotDrop)) isNotDrop = true;
  }
  // Reached only when nothing fired and no special is being made, so nothing else would start the
  // drop.
  if (!isNotDrop) StartRoutine(StartSwapDelay());
}

void DestroyManager::DestroyBlocks_All_Drop(BlockList matchList,
                                            const SpecialMatches& specialMatchList, bool isAround,
                                            bool isNotDrop) {
  RaiseDestroyStart();
  std::erase_if(matchList, IsOutOfReach);
  ScoreSet(matchList);

  bool anyFired = false;
  const bool flashes = FlashesItsCells(matchList);
  for (const Ref<HexaObject>& block : matchList) {
    // A flagged piece has been scored above but is not struck here.
    if (!block->isFlag && DestroyInSet(block, isAround, flashes, false)) anyFired = true;
  }

  for (const Data_SpecialMatch& match : specialMatchList) {
    // Made after the strikes, because the new special replaces what stands on its cell.
    CreateManager::Instance()->MakeSpecialBlock(match);
  }
  // Otherwise the drop comes from elsewhere: from MakeSpecialBlock when its effect ends, from a
  // piece that fired, or from the caller that passed isNotDrop.
  if (specialMatchList.empty() && !isNotDrop && !anyFired) Globals().isDropStart = true;
}

bool DestroyManager::DestroyInSet(const Ref<HexaObject>& block, bool isAround, bool flashes,
                                  bool isNotDrop) {
  if (isAround) block->hexaObjectAttribute.isAround = true;
  if (flashes) block->isTileAnimation = true;
  block->GotoDelete();
  // Noted before it fires, so that anything in its chain that asks WasDeleted already finds it
  // taken.
  NoteDeleted(block);
  return FireOrDestroy(block, isNotDrop);
}

// Returns true if the piece fired. The caller then leaves the drop to that effect; after a false
// it has to start the drop itself.
bool DestroyManager::FireOrDestroy(const Ref<HexaObject>& block, bool isNotDrop) {
  const bool fires = IsFiringPiece(*block);
  if (fires) {
    GetBlockBySpecialBlock(block, isNotDrop);
  } else {
    DestroyBlock(block);
  }
  return fires;
}

void DestroyManager::DestroyBlocks_Routine(const BlockList& matchList, float destroyDelay,
                                           bool isNotDrop) {
  RaiseDestroyStart();
  BlockList blocks = matchList;
  std::erase_if(blocks, IsOutOfReach);
  StartRoutine(StrikeOneByOne(Hold(blocks), destroyDelay, isNotDrop));
}

Routine DestroyManager::StrikeOneByOne(HeldBlocks held, float destroyDelay, bool isNotDrop) {
  const DropManager::KeepOpen open;
  co_await Wait(destroyDelay);
  // Scored after the delay, so a piece whose handle no longer holds earns nothing.
  ScoreSet(StillTheSame(held));
  for (const Spawned<HexaObject>& block : held) {
    if (!block) continue;
    NoteDeleted(block.ToRef());
    // Only plain pieces are followed by a pause: five of them take 5 x 0.04 = 0.2 s, and a special
    // in between adds nothing.
    if (!FireOrDestroy(block.ToRef(), false)) co_await Wait(kBetweenStrikes);
  }
  co_await Wait(kDropAfterLastStrike);
  if (!isNotDrop) Globals().isDropStart = true;
}

void DestroyManager::DestroBlockOne(Ref<HexaObject> block) {
  RaiseDestroyStart();
  // A null piece only raises the event. A plain one starts the drop at once, and one that fires
  // leaves it to its effect.
  if (block && !FireOrDestroy(block, false)) Globals().isDropStart = true;
}

void DestroyManager::DestroyDelayBlock(Ref<HexaObject> block, float delay) {
  StartRoutine(StrikeLater(block, delay));
}

Routine DestroyManager::StrikeLater(Spawned<HexaObject> block, float delay) {
  const DropManager::KeepOpen open;
  co_await Wait(delay);
  // Goes straight to DestroyBlock, so a special is not set off from here, and the routine does not
  // ask for a drop itself.
  DestroyBlock(block.ToRef());
}

Routine DestroyManager::StartSwapDelay() {
  co_await Wait(kDropAfterSwap);
  Globals().isDropStart = true;
}

Routine DestroyManager::StartDrop(int pos) {
  co_await Wait(kColumnHoldSeconds);
  // Releases a single entry of isStopToLint after half a second; `at` throws if pos is out of
  // range.
  DropManager::Instance()->isStopToLint.at(pos) = false;
}

bool DestroyManager::WasDeleted(const Spawned<HexaObject>& block) const {
  return std::ranges::find(_deleteList, block) != _deleteList.end();
}

void DestroyManager::NoteDeleted(const Ref<HexaObject>& block) {
  // The test keeps each piece in the list once, however many strikes reach it.
  if (!WasDeleted(block)) _deleteList.emplace_back(block);
}

void DestroyManager::ResetDeleteList() {
  // Both lists are emptied together; entries left over would keep pieces from being set off or
  // offered as targets later.
  _deleteList.clear();
  FlyExceptList.clear();
}
