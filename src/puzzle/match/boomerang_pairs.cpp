/*
 * Carries out the swap of a boomerang with another boomerang, a rocket or a TNT. The partner's own
 * effect comes first, if it has one, and then three boomerangs fly to targets of their own. The
 * pair itself is removed by a timer, so its pieces can still be asked for their kind and place
 * meanwhile.
 */
#include "engine/timer.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/match/match_manager.h"
#include "puzzle/match/reach.h"
#include "puzzle/match/special_pair.h"

namespace {

constexpr int kFlights = 3;
constexpr float kPairVanishes = 0.2f;
constexpr float kSweepDelay = 0.01f;

// The timer keeps its own copy of the pair, since the caller's may be gone after 0.2 seconds.
void RemoveSoon(const SpecialPair& pair) {
  After(MatchManager::Instance(), kPairVanishes, [pair] { pair.Remove(); });
}

// Every flight counts as a boomerang for the goals. Those that were pieces count as they go.
void ThrowBoomerangs(const SpecialPair& pair, int piecesAmongThem) {
  const Ref<HexaObject> boomerang = pair.Find(BlockType::Boomerang);
  const HexaObjectAttribute& kind = boomerang->hexaObjectAttribute;
  // Each choice of a target is given the earlier ones.
  BlockList taken;
  for (int flight = 0; flight < kFlights; ++flight) {
    GameManager::Instance()->AddDeletedSpecialBock();
    const Ref<HexaObject> target = ObjectUtils::GetRandomBlockByFly(boomerang, taken);
    DestroyManager::Instance()->ShowFlyBlockFX(boomerang, target, pair.isSplash);
    taken.push_back(target);
    // With two boomerangs swapped, only the third flight is counted here; with one, the second and
    // third are.
    if (flight < piecesAmongThem) continue;
    GoalManager::Instance()->CollectCheck(kind.blockType, kind.colorType, kind.obstacleType,
                                          boomerang, nullptr, 0);
  }
}

}  // namespace

void GetFlyXFlyBlock(const SpecialPair& pair) {
  RemoveSoon(pair);
  pair.second->isRemoveTile = false;
  ThrowBoomerangs(pair, 2);
}

void GetFlyXStripeBlock(const SpecialPair& pair) {
  using enum PositionType;
  RemoveSoon(pair);
  pair.second->isRemoveTile = false;

  const Ref<HexaObject> rocket = pair.PartnerOf(BlockType::Boomerang);
  // A HorizontalRocket is made by a row of four but clears the column, so it sweeps up and down.
  const bool clearsColumn = rocket->hexaObjectAttribute.blockType == BlockType::HorizontalRocket;
  DestroyManager::Instance()->ShowSpecialBlockFX(rocket, pair.Find(BlockType::Boomerang));
  bool trail = pair.isSplash;
  for (const PositionType way : {clearsColumn ? Top : Left, clearsColumn ? Down : Right}) {
    const BlockList reached =
        SweepHalfLine(ObjectUtils::GetPositionsOfDirection(rocket, way), way, trail);
    DestroyManager::Instance()->DestroyBlocks_Routine(reached, kSweepDelay, /*isNotDrop=*/false);
  }
  ThrowBoomerangs(pair, 1);
}

void GetFlyXTriangleBlock(const SpecialPair& pair) {
  RemoveSoon(pair);
  // The ring is gathered around the pair's cell before anything is destroyed, and the flights
  // choose their targets last.
  const BlockList reached = BlastRing(pair.cell, pair.isSplash);
  ShakeBoard(ShakeType::TNT);
  DestroyManager::Instance()->DestroyBlocks_All_Drop(reached, {}, /*isAround=*/false,
                                                     /*isNotDrop=*/false);
  DestroyManager::Instance()->ShowSpecialBlockFX(pair.Find(BlockType::TNT),
                                                 pair.Find(BlockType::Boomerang));
  ThrowBoomerangs(pair, 1);
}
