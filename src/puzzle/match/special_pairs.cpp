// Swaps that need no match: which pairing two specials make, and a UFO with a plain piece.

#include <algorithm>
#include <utility>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/special_pair.h"
#include "puzzle/match/splash.h"

namespace {

BlockType KindOf(const HexaObject& block) { return block.hexaObjectAttribute.blockType; }

// Both kinds of special swap cost a move, whatever they go on to hit.
void SpendMove() {
  HintManager::Instance()->ResetHintList();
  MoveManager::Instance()->MoveCount();
}

}  // namespace

// Falls back to the second piece without checking its kind, so the pair has to contain the kind
// asked for. With a rocket dragged onto a TNT, Find(TNT) answers second and PartnerOf(TNT) answers
// first.
Ref<HexaObject> SpecialPair::Find(BlockType kind) const {
  return (KindOf(*first) == kind ? first : second).ToRef();
}

Ref<HexaObject> SpecialPair::PartnerOf(BlockType kind) const {
  return (KindOf(*first) == kind ? second : first).ToRef();
}

void SpecialPair::Remove() const {
  RemoveUnseen(first);
  RemoveUnseen(second);
}

void RemoveUnseen(const Spawned<HexaObject>& block) {
  // A pair is removed some time after the swap, when one of its pieces may have gone already. The
  // check keeps that piece from being counted twice.
  if (block.IsOut()) DestroyManager::Instance()->DeleteImmediately1(block.ToRef());
}

// The dragged piece and then the other. The queue is emptied now, because by the time the pair has
// played out it holds the cells of pieces that have landed since.
BlockList MatchManager::TakeSwappedPieces() {
  // Needs two queued cells, or at() throws, and a piece on both of them, as the callers use the
  // pieces without a check.
  BlockList swapped{BlockAt(changedPositionList.at(0)), BlockAt(changedPositionList.at(1))};
  ResetChangedPosition();
  DestroyManager::Instance()->BlockBlocker->SetActive(true);
  return swapped;
}

void MatchManager::CheckSpecial() {
  const BlockList swapped = TakeSwappedPieces();
  // Claimed before anything is played, so that the sweeps of the pair find both pieces out of
  // reach and pass over them.
  for (const Ref<HexaObject>& block : swapped) block->GotoDelete();
  const SpecialPair pair{.first = swapped[0],
                         .second = swapped[1],
                         .cell = swapped[0]->Cell(),
                         .isSplash = ShareSplash(swapped)};

  // Flights and sweeps start from a piece's cell, so for this moment both stand on the same one.
  const DataPos secondCell = pair.second->Cell();
  pair.second->hexaObjectAttribute.SetCell(pair.cell);
  PlayPair(pair);
  // Timers and routines that go on later thus find the second piece on its own cell again.
  swapped[1]->hexaObjectAttribute.SetCell(secondCell);

  // Just hidden here. The pieces stay on the board until the pairing removes them, as the rocket
  // pairs do on a timer.
  for (const Ref<HexaObject>& block : swapped) block->SetActive(false);
  SpendMove();
}

// Counting the kinds makes the outcome independent of which piece was dragged. The branches rely
// on their order: a boomerang with a TNT counts 0 UFOs, 1 boomerang and 1 TNT, fails the first
// three tests and stops at the fourth. Whatever reaches the last branch is taken to be two
// rockets.
void MatchManager::PlayPair(const SpecialPair& pair) {
  const auto count = [&pair](BlockType kind) {
    return int{KindOf(*pair.first) == kind} + int{KindOf(*pair.second) == kind};
  };
  const int ufos = count(BlockType::UFO);
  const int boomerangs = count(BlockType::Boomerang);
  const int tnts = count(BlockType::TNT);
  GameGlobalData& quests = Globals();

  if (ufos == 2) {
    CheckRainBowXRainBow(pair);
    ++quests.quest_ufo_ufo_create;
  } else if (ufos == 1) {
    // The routine takes the pair by value, because the one referred to here is a local of
    // CheckSpecial and may be gone while the routine still runs.
    StartRoutine(CheckRainBowXSpecial(pair));
    if (boomerangs == 1) {
      ++quests.quest_boomerang_ufo_create;
    } else {
      ++(tnts == 1 ? quests.quest_tnt_ufo_create : quests.quest_rocket_ufo_create);
    }
  } else if (boomerangs == 2) {
    GetFlyXFlyBlock(pair);
    ++quests.quest_boomerang_boomerang_create;
  } else if (boomerangs == 1 && tnts == 1) {
    GetFlyXTriangleBlock(pair);
    ++quests.quest_boomerang_tnt_create;
  } else if (boomerangs == 1) {
    GetFlyXStripeBlock(pair);
    ++quests.quest_rocket_boomerang_create;
  } else if (tnts == 2) {
    GetTriangleXTriangleBlock(pair);
    ++quests.quest_tnt_tnt_create;
  } else if (tnts == 1) {
    GetTriangleXStripeBlock(pair);
    ++quests.quest_rocket_tnt_create;
  } else {
    GetStripeXStripeBlock(pair);
    ++quests.quest_rocket_rocket_create;
  }
}

void MatchManager::CheckRainBowMatch() {
  const BlockList swapped = TakeSwappedPieces();
  ShareSplash(swapped);
  // Asked after the paint has been shared, and of both pieces, so it doesn't matter which of them
  // stood on it.
  const bool isSplash = std::ranges::any_of(swapped, IsSplashTile);

  Ref<HexaObject> ufo = swapped[0];
  Ref<HexaObject> plain = swapped[1];
  // The UFO can be either the dragged piece or the other. From here on the names are right for
  // both.
  if (KindOf(*ufo) != BlockType::UFO) std::swap(ufo, plain);
  // Read before the deletion, since the routine starts from this cell after the UFO is gone.
  const DataPos origin = ufo->Cell();
  ufo->GotoDelete();
  DestroyManager::Instance()->DeleteImmediately(ufo);
  // The routine gets plain values, so it doesn't depend on either piece. The plain piece is not
  // claimed here; it has the very colour that the routine is sent to collect.
  StartRoutine(CheckRainBowXColor(origin, plain->hexaObjectAttribute.colorType, isSplash));
  SpendMove();
}
