/*
 * Ranks the swaps that the board allows by a rough estimate of what each does for the goals still
 * open. RankMoves makes each swap in CreateManager's index, has a Judge rate the board as it then
 * stands, and takes the swap back. The Judge is built once, before the first swap, and keeps the
 * open goals and a worth for each floor cell. It rates the match and the specials set off by it,
 * but does not follow the pieces that fall afterwards.
 */
#include "support/move_chooser.h"

#include <algorithm>
#include <cmath>

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "core/board/object_type.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/position_type.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pumpkin.h"
#include "puzzle/obstacles/yarn.h"

namespace {

using Cells = std::vector<DataPos>;

// Worths are only compared with each other and with 0, so it is their proportions that count. A
// plain piece in a wanted colour comes to 0.3 + 3 = 3.3, and an obstacle that is a goal to 0.3 + 6
// = 6.3.
constexpr float kAnyPiece = 0.3f;
constexpr float kInTheWay = 1.5f;
constexpr float kForGoal = 3;
constexpr float kObstacleGoal = 6;
constexpr PositionType kSides[] = {PositionType::Top, PositionType::Right, PositionType::Down,
                                   PositionType::Left};

// A cell without a block gives default attributes, so callers can look at neighbours without
// testing for them first.
HexaObjectAttribute PieceAt(DataPos cell) {
  return BlockAt(cell) ? BlockAt(cell)->hexaObjectAttribute : HexaObjectAttribute{};
}

bool IsPainted(DataPos cell) { return TileAt(cell) && TileAt(cell)->Is(TileType::Splash_Tile); }

// The goal that hitting a piece works towards, where that is not its own kind.
ObstacleType GoalServedBy(const HexaObjectAttribute& piece) {
  // The layer on top is looked at before the piece beneath, so a covered piece counts towards the
  // goal of its cover.
  if (piece.obstacleLayerType == ObstacleLayerType::Bubble) return ObstacleType::Bubble;
  if (IsGrass(piece.obstacleLayerType)) return ObstacleType::Nibs;
  switch (piece.obstacleType) {
    case ObstacleType::YarnNear:
      return ObstacleType::Yarn;
    case ObstacleType::PumpkinNear:
      return ObstacleType::Pumpkin;
    case ObstacleType::BubbleFish:
      return ObstacleType::Bubble;
    default:
      return piece.obstacleType;
  }
}

class Judge {
 public:
  Judge() {
    const Ref<GoalManager> goals = GoalManager::Instance();
    for (std::size_t slot = 0; slot < goals->collectList.size(); ++slot) {
      // The two lists run in parallel, and a goal is open while its count is above 0.
      if (goals->colCount.at(slot) > 0) open.push_back(goals->collectList[slot].collectObjectType);
    }
    FindTargets();
  }

  // Of the swap that has been made in the index; 0 if it would be taken back.
  float WorthOfSwap(DataPos a, DataPos b) const {
    // The swap is already in the index, so this is the piece that came from b. The order of the
    // cases matters: two specials work as a pair even when one is a UFO, and only what is left has
    // to form a match.
    const HexaObjectAttribute first = PieceAt(a);
    const HexaObjectAttribute second = PieceAt(b);
    if (first.isSpecialBlock && second.isSpecialBlock) return WorthOfPair(first, second);
    if (first.blockType == BlockType::UFO) return WorthOfSweep(second);
    if (second.blockType == BlockType::UFO) return WorthOfSweep(first);
    return WorthOfMatch(a) + WorthOfMatch(b);
  }

 private:
  bool Wants(ObstacleType kind) const {
    // Without the test for None, a goal that has no obstacle kind would match any piece that has
    // none.
    return kind != ObstacleType::None &&
           std::ranges::count(open, kind, &ObjectType::obstacleType) > 0;
  }
  bool Wants(BlockType kind) const {
    return std::ranges::count(open, kind, &ObjectType::blockType) > 0;
  }
  bool Wants(ColorType color) const {
    return std::ranges::count(open, ObjectType{BlockType::Normal, color}) > 0;
  }

  void FindTargets() {
    const Ref<GameManager> game = GameManager::Instance();
    for (const DataPos cell : kCellsByRow) {
      const Ref<TileObject> tile = TileAt(cell);
      if (!tile) continue;
      float worth = 0;
      if (IsSand(tile->tileObjectAttribute.tileType)) {
        const bool hidesToy = std::ranges::count(game->midddleLayerDatas, tile) > 0;
        worth += hidesToy && Wants(ObstacleType::MiddleLayerObstacle) ? kObstacleGoal : kInTheWay;
      }
      // Looks up the column as far as row 0. Each piece that is to be brought down makes the cells
      // under it worth 6 more: with one in row 2, rows 3 and below gain 6, and a second one above
      // them adds another 6.
      for (DataPos above = cell + PositionType::Top; above.y >= 0; --above.y) {
        if (PieceAt(above).obstacleType == ObstacleType::BringDown_1 &&
            Wants(ObstacleType::BringDown_1))
          worth += kObstacleGoal;
      }
      floorWorth.Set(cell, worth);
    }
  }

  float WorthOfObstacle(const HexaObjectAttribute& piece) const {
    // Its worth is not in being hit but in the cells below it, where floorWorth already counts it.
    if (piece.obstacleType == ObstacleType::BringDown_1) return 0;
    if (piece.obstacleType == ObstacleType::None && !piece.HasLayer()) return 0;
    if (piece.obstacleType == ObstacleType::PocketBall &&
        BlockAt(piece.Cell())->IsWaitingPocketBall())
      return 0;
    if (Wants(GoalServedBy(piece))) return kObstacleGoal;
    // These two never go away.
    const bool lasts = piece.obstacleType == ObstacleType::JackInTheBox ||
                       piece.obstacleType == ObstacleType::BubbleFish;
    // An obstacle that is no goal is still worth clearing, unless it would stay anyway.
    return lasts ? 0 : kInTheWay;
  }

  // The reasons add up. With paint to spread, a plain piece in a wanted colour on an unpainted
  // tile comes to 0.3 + 3 + 6 = 9.3 when SplashTile is a goal. A cell without a tile is worth
  // nothing.
  float WorthOfHit(DataPos cell, bool paints) const {
    if (!TileAt(cell)) return 0;
    const HexaObjectAttribute piece = PieceAt(cell);
    float worth = kAnyPiece + floorWorth.At(cell) + WorthOfObstacle(piece);
    if (Wants(piece.colorType)) worth += kForGoal;
    if (piece.isSpecialBlock && Wants(piece.blockType)) worth += 2 * kObstacleGoal;
    if (paints && !IsPainted(cell) && Wants(ObstacleType::SplashTile)) worth += kObstacleGoal;
    return worth;
  }

  template <class Reaches>
  float WorthOfArea(bool paints, Reaches reaches) const {
    float worth = 0;
    for (const DataPos cell : kCellsByRow) {
      if (reaches(cell)) worth += WorthOfHit(cell, paints);
    }
    return worth;
  }

  float WorthOfFiring(const HexaObjectAttribute& special, bool paints) const {
    // A flat worth, because where it will land is not worked out.
    if (special.blockType == BlockType::Boomerang) return kObstacleGoal;
    return WorthOfArea(paints, [&](DataPos cell) {
      // A HorizontalRocket is rated by the cells that share its x, a VerticalRocket by those that
      // share its y, and the rest by the square of 3 by 3 around them.
      if (special.blockType == BlockType::HorizontalRocket) return cell.x == special.x;
      if (special.blockType == BlockType::VerticalRocket) return cell.y == special.y;
      return std::abs(cell.x - special.x) <= 1 && std::abs(cell.y - special.y) <= 1;
    });
  }

  float WorthOfPair(const HexaObjectAttribute& first, const HexaObjectAttribute& second) const {
    const bool paints = IsPainted(first.Cell()) || IsPainted(second.Cell());
    if (first.blockType == BlockType::UFO || second.blockType == BlockType::UFO) {
      // Half of what hitting the whole board would be worth.
      return WorthOfArea(paints, [](DataPos) { return true; }) / 2;
    }
    // Cells that both specials reach are counted twice, and the factor puts a pair above the same
    // two fired singly.
    return 1.5f * (WorthOfFiring(first, paints) + WorthOfFiring(second, paints));
  }

  float WorthOfSweep(const HexaObjectAttribute& partner) const {
    // Only a normal piece gives the sweep a colour. The 0 keeps other partners out of the ranking.
    if (partner.blockType != BlockType::Normal) return 0;
    const float ufo = Wants(BlockType::UFO) ? 2 * kObstacleGoal : 0;
    return ufo + WorthOfArea(IsPainted(partner.Cell()), [&](DataPos cell) {
             return PieceAt(cell).colorType == partner.colorType;
           });
  }

  // Spreads from the moved piece to side neighbours of the same colour that are themselves part of
  // a streak. The list is also the queue: it grows while the loop walks it, hence the index
  // instead of iterators, which push_back could invalidate. The result is empty when the piece
  // itself is in no streak, and the swap then earns nothing at this end.
  static Cells MatchAround(DataPos start) {
    Cells match;
    if (ObjectUtils::isStreak_1(start.x, start.y)) match.push_back(start);
    for (std::size_t next = 0; next < match.size(); ++next) {
      for (const PositionType side : kSides) {
        const DataPos cell = match[next] + side;
        const bool isNew = std::ranges::count(match, cell) == 0 &&
                           PieceAt(cell).colorType == PieceAt(start).colorType;
        if (isNew && ObjectUtils::isStreak_1(cell.x, cell.y)) match.push_back(cell);
      }
    }
    return match;
  }

  float WorthOfSpecialFrom(const Cells& match) const {
    if (match.size() < 4) return 0;
    const auto inRow = std::ranges::count(match, match[0].y, &DataPos::y);
    const auto inColumn = std::ranges::count(match, match[0].x, &DataPos::x);
    // Later lines overrule earlier ones. Counts are taken along the row and column of match[0],
    // the moved piece. Four in a row give 4 and 1, so a HorizontalRocket; a square of four gives 2
    // and 2 and stays a Boomerang; an L of five with its corner at match[0] gives 3 and 3, so a
    // TNT.
    BlockType made = BlockType::Boomerang;
    if (inRow == 4) made = BlockType::HorizontalRocket;
    if (inColumn == 4) made = BlockType::VerticalRocket;
    if (inRow >= 3 && inColumn >= 3) made = BlockType::TNT;
    if (std::max(inRow, inColumn) >= 5) made = BlockType::UFO;
    // A rocket earns 3, or 3 + 12 = 15 when it is a goal itself; a UFO earns 9 or 21.
    return (made == BlockType::UFO ? 3 * kForGoal : kForGoal) +
           (Wants(made) ? 2 * kObstacleGoal : 0);
  }

  float WorthOfMatch(DataPos moved) const {
    const Cells match = MatchAround(moved);
    // One painted cell is enough for the whole match to spread paint.
    const bool paints = std::ranges::any_of(match, IsPainted);
    float worth = WorthOfSpecialFrom(match);
    // Three unwanted plain pieces in row 5 give 3 * (0.3 + 0.1) = 1.2, so height mostly decides
    // between matches that are otherwise equal.
    for (const DataPos cell : match) {
      // A match low on the board stirs more of it.
      worth += WorthOfHit(cell, paints) + 0.02f * static_cast<float>(cell.y);
      if (PieceAt(cell).isSpecialBlock) worth += WorthOfFiring(PieceAt(cell), paints);
      for (const PositionType side : kSides) {
        const HexaObjectAttribute neighbour = PieceAt(cell + side);
        const bool isHitFromBeside = !IsRealColor(neighbour.colorType) ||
                                     IsPack(neighbour.obstacleLayerType) ||
                                     neighbour.obstacleType == ObstacleType::MagicPotion;
        // A neighbour that touches two cells of the match is counted for each of them.
        if (isHitFromBeside) worth += WorthOfObstacle(neighbour);
      }
    }
    return worth;
  }

  std::vector<ObjectType> open;
  CellMap<float> floorWorth;
};

}  // namespace

std::vector<Move> RankMoves() {
  const Judge judge;
  const Ref<CreateManager> index = CreateManager::Instance();
  std::vector<Move> moves;
  for (const DataPos from : kCellsByRow) {
    // Right and down are enough, because each pair is met once, from its left or upper cell.
    for (const DataPos to : {from + PositionType::Right, from + PositionType::Down}) {
      if (!PieceAt(from).isSwapAble || !PieceAt(to).isSwapAble) continue;
      index->ConvertBlockData(from, to);
      const float worth = judge.WorthOfSwap(from, to);
      // Has to come before the next pair is tried, or later swaps would be rated on a board that
      // does not exist.
      index->RevertBlockData();
      // A worth of 0 means that the swap makes nothing happen and would be undone.
      if (worth > 0) moves.push_back({from, to, worth});
    }
  }
  std::ranges::sort(moves, std::greater(), &Move::worth);
  return moves;
}
