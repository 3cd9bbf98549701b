// How a boomerang chooses what to hit.

#include <algorithm>
#include <array>

#include "core/game_global_data.h"
#include "engine/random.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"

namespace {

// A boomerang takes a piece of the first rank that has any.
enum Rank { kGoal, kObstacle, kPlain, kSpecial, kNever };

bool IsBringDown(const HexaObject& block) {
  return block.hexaObjectAttribute.obstacleType == ObstacleType::BringDown_1;
}

// Guards each candidate. The null test has to come first, since empty cells and cells past the
// edge are asked about too.
bool CanBeHit(const Ref<HexaObject>& block) {
  return block && !block->isDeleting && !block->IsImmune();
}

bool IsPlainLike(const HexaObjectAttribute& piece) {
  return piece.IsBare(ObstacleType::None) || piece.IsBare(ObstacleType::JackInTheBox);
}

// A special piece counts as special only when it is plain-like; otherwise it ranks as an obstacle.
// A plain-like UFO is never a target.
Rank UsualRank(const HexaObjectAttribute& piece) {
  if (!IsPlainLike(piece)) return kObstacle;
  if (!piece.isSpecialBlock) return kPlain;
  return piece.blockType == BlockType::UFO ? kNever : kSpecial;
}

// Uses the cell without a null check, which holds because Candidates considers only pieces that
// have a cell under them.
Rank RankAmongSand(const HexaObjectAttribute& piece) {
  const Ref<TileObject> tile = TileAt(piece.Cell());
  const auto& overToys = GameManager::Instance()->midddleLayerDatas;
  const bool hidesToy = !tile->Is(TileType::Tile_Normal) && std::ranges::count(overToys, tile) > 0;
  return hidesToy ? kGoal : UsualRank(piece);
}

// With paint on board it looks for bare floor; without, it clears the way for the paint.
Rank RankAmongPaint(const HexaObjectAttribute& piece, bool carriesPaint) {
  // Jack-in-the-box differs by floor when no paint is carried: on a painted cell it is in the way
  // and becomes a goal, on bare floor it passes as plain.
  const bool isPainted = TileAt(piece.Cell())->Is(TileType::Splash_Tile);
  if (carriesPaint) {
    if (isPainted) return UsualRank(piece);
    return IsPlainLike(piece) && !piece.isSpecialBlock ? kGoal : kObstacle;
  }
  const bool isInTheWay = isPainted ? !piece.IsBare(ObstacleType::None) : !IsPlainLike(piece);
  return isInTheWay ? kGoal : UsualRank(piece);
}

// Sorts the pieces that can be hit into one list per rank, in a single pass over the board. A
// piece may stand in two lists, which does no harm because the caller stops at the first rank with
// something left.
class Candidates {
 public:
  explicit Candidates(const HexaObject& boomerang) {
    const Ref<TileObject> start = TileAt(boomerang.Cell());
    // Must be settled before the loop, because Consider reads it for each piece. The boomerang's
    // own cell may be missing, hence the null test.
    carriesPaint = boomerang.isRemoveSplashTile || (start && start->Is(TileType::Splash_Tile));
    for (const DataPos cell : kCellsByRow) {
      const Ref<HexaObject> block = BlockAt(cell);
      if (CanBeHit(block) && TileAt(cell)) Consider(block);
    }
  }

  // Indexed by Rank, so the order of the enumerators is the order of preference. The last one,
  // kNever, has no list, and Add has to drop it before indexing.
  std::array<BlockList, kNever> ranks;

 private:
  void Add(Rank rank, const Ref<HexaObject>& block) {
    if (rank != kNever) AddOnce(ranks[rank], block);
  }

  void Consider(const Ref<HexaObject>& block) {
    const HexaObjectAttribute& piece = block->hexaObjectAttribute;
    const bool isWanted = ObjectUtils::isContainCollect(block);
    const int mode = Globals().GAME_MODE;
    // A piece that has to come down is hit itself only to strip its cover. Otherwise the target is
    // something in the column beneath it, and each such piece on the board adds its own random
    // pick.
    if (mode == GameGlobalData::GAME_BRINGDOWN && IsBringDown(*block)) {
      if (isWanted && piece.HasLayer()) Add(kGoal, block);
      const Ref<HexaObject> below = BlockAt(block->Cell() + PositionType::Down);
      if (CanBeHit(below) && !IsBringDown(*below)) Add(kGoal, ObjectUtils::GetBringdown(below));
    } else if (isWanted) {
      Add(kGoal, block);
    } else if (mode == GameGlobalData::GAME_TILE) {
      Add(RankAmongSand(piece), block);
    } else if (mode == GameGlobalData::GAME_SPLASH) {
      Add(RankAmongPaint(piece, carriesPaint), block);
    } else {
      Add(UsualRank(piece), block);
    }
  }

  bool carriesPaint = false;
};

// A goal for a normal block asks for colour alone, so the piece's own block type is not looked at.
// A goal with neither block nor obstacle type matches nothing.
bool CountsFor(const ObjectType& goal, const HexaObjectAttribute& piece) {
  if (goal.blockType == BlockType::Normal) return piece.colorType == goal.colorType;
  if (goal.blockType != BlockType::None) return piece.blockType == goal.blockType;
  return goal.obstacleType != ObstacleType::None && piece.obstacleType == goal.obstacleType;
}

}  // namespace

// Exclusions are taken out before a rank is judged empty: if both goal pieces are already in
// exceptBlock, the choice moves on to obstacles. When no rank has anything left the boomerang gets
// itself back, so callers must expect that.
Ref<HexaObject> ObjectUtils::GetRandomBlockByFly(Ref<HexaObject> flyBlock,
                                                 const BlockList& exceptBlock) {
  Candidates candidates(*flyBlock);
  for (BlockList& rank : candidates.ranks) {
    std::erase_if(rank, [&](const Ref<HexaObject>& block) {
      return block == flyBlock || Contains(exceptBlock, block);
    });
    if (!rank.empty()) return RandomPick(rank);
  }
  return flyBlock;
}

bool ObjectUtils::isContainCollect(Ref<HexaObject> block) {
  if (block->IsWaitingPocketBall()) return false;
  const GoalManager& goals = *GoalManager::Instance();
  // The two lists are walked only as far as the shorter one reaches. A goal whose count has come
  // down to zero no longer attracts anything.
  for (std::size_t i = 0; i < std::min(goals.collectList.size(), goals.colCount.size()); ++i) {
    if (goals.colCount[i] > 0 &&
        CountsFor(goals.collectList[i].collectObjectType, block->hexaObjectAttribute)) {
      return true;
    }
  }
  return false;
}

// Collects what can be hit from the given piece to the foot of the column and picks one at random.
// The list starts with that piece, so there is always something to pick.
Ref<HexaObject> ObjectUtils::GetBringdown(Ref<HexaObject> bringdownBlock) {
  BlockList way{bringdownBlock};
  bool passedExit = false;
  for (DataPos cell = bringdownBlock->Cell(); IsInsideBoard(cell); ++cell.y) {
    const Ref<TileObject> tile = TileAt(cell);
    // A gap above the exit is stepped over, a gap after it ends the way. With the exit at row 5, a
    // hole at row 3 is skipped and a hole at row 6 stops the walk.
    if (!tile && passedExit) break;
    if (tile && tile->Is(TileType::Bringdown_Tile)) passedExit = true;
    const Ref<HexaObject> block = BlockAt(cell);
    if (CanBeHit(block) && !IsBringDown(*block)) AddOnce(way, block);
  }
  return RandomPick(way);
}
