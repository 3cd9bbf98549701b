/*
 * Answers questions about the board by cell address and turns pieces into specials. Steps come
 * from adding a direction to a DataPos, and TileAt and BlockAt then tell whether a cell or a piece
 * is there. The match tests share one pattern search and differ in which pieces they let count.
 * ChangeBlock takes the old piece off the board's records before it enters the new one at the same
 * address.
 */
#include "puzzle/board/object_utils.h"

#include <algorithm>
#include <cstdlib>

#include "engine/random.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/cascade/block_selectors.h"
#include "puzzle/cascade/create_manager.h"

namespace {

using enum PositionType;

// Smaller values lie nearer the viewer, so each effect depth here covers those listed before it.
constexpr float kSandDepth = -300;
constexpr float kCellEffectDepth = -350;
constexpr float kEffectDepth = -750;
constexpr float kGoalFlightDepth = -800;
constexpr float kCollectDepth = -1400;
constexpr float kTutorialDepth = -1401;

Vec3 Above(int x, int y, Vec2 offset, float depth) {
  return {ObjectUtils::GetPosTile(x, y) + offset, depth};
}

// Whether the cell and the neighbours that `counts` accepts make a line of three or a square.
template <class Counts>
bool FormsPattern(DataPos cell, Counts counts) {
  // A cell without a piece fits nothing, so it ends a line and spoils a square.
  const auto fits = [&counts](DataPos other) {
    const Ref<HexaObject> block = BlockAt(other);
    return block && counts(block->hexaObjectAttribute);
  };
  const auto reach = [&](PositionType direction) {
    int length = 0;
    for (DataPos next = cell + direction; fits(next); next = next + direction) ++length;
    return length;
  };
  // The 1 is the cell itself, which is not tested here, so callers check it first. One fitting
  // piece on the right and one on the left make 1 + 1 + 1 = 3; one on the right and one below make
  // two lines of 2, which is not enough.
  if (1 + reach(Right) + reach(Left) >= 3 || 1 + reach(Top) + reach(Down) >= 3) return true;

  for (const PositionType vertical : {Top, Down}) {
    for (const PositionType horizontal : {Right, Left}) {
      if (fits(cell + vertical) && fits(cell + horizontal) && fits(cell + vertical + horizontal)) {
        return true;
      }
    }
  }
  return false;
}

}  // namespace

std::optional<DataPos> ObjectUtils::GetPositionType(int srcX, int srcY, PositionType posType) {
  const DataPos next = DataPos{srcX, srcY} + posType;
  return TileAt(next) ? std::optional(next) : std::nullopt;
}

// Missing neighbours are left out without a gap, so an index into the result does not tell the
// direction.
std::vector<DataPos> ObjectUtils::GetAroundPositionList(int posX, int posY) {
  std::vector<DataPos> around;
  for (const PositionType direction : {Top, Right, Left, Down}) {
    if (const auto next = GetPositionType(posX, posY, direction)) around.push_back(*next);
  }
  return around;
}

bool ObjectUtils::IsAroundPosition(int srcX, int srcY, int dstX, int dstY) {
  return std::abs(srcX - dstX) + std::abs(srcY - dstY) == 1;
}

std::vector<DataPos> ObjectUtils::GetPositionsOfDirection(Ref<HexaObject> block,
                                                          PositionType positionType) {
  if (!block) return {};
  const DataPos start = block->Cell();
  std::vector<DataPos> cells;
  // The bounds end this walk, not a missing tile, or it would stop at the first hole.
  for (DataPos next = start + positionType; IsInsideBoard(next); next = next + positionType) {
    if (TileAt(next)) cells.push_back(next);
  }
  if (!IsInsideBoard(start + positionType) && BlockAt(start)) cells.push_back(start);
  return cells;
}

std::vector<DataPos> ObjectUtils::GetPositionsOfDirection_StarStripe(DataPos nowPos,
                                                                     PositionType positionType) {
  std::vector<DataPos> cells{nowPos};
  for (DataPos next = nowPos + positionType; IsInsideBoard(next); next = next + positionType) {
    cells.push_back(next);
  }
  return cells;
}

// Rows count downwards while the field's y grows upwards, so y is subtracted. Cell (0, 0) lies at
// (-TilePosAnchor_X, TilePosAnchor_Y), and row 2 lies two BlockHeights below it.
Vec2 ObjectUtils::GetPos(int x, int y) {
  const GlobalDataManager& board = *GlobalDataManager::Instance();
  return {static_cast<float>(x) * GlobalDataManager::BlockWidth - board.TilePosAnchor_X,
          board.TilePosAnchor_Y - static_cast<float>(y) * GlobalDataManager::BlockHeight};
}

Vec2 ObjectUtils::GetPosTile(int x, int y) {
  // Tiles borrow the pieces' places, which is right only while both have the same size; changing
  // just one stops the build.
  static_assert(GlobalDataManager::TileWidth == GlobalDataManager::BlockWidth &&
                GlobalDataManager::TileHeight == GlobalDataManager::BlockHeight);
  return GetPos(x, y);
}

Vec3 ObjectUtils::GetPosFX_TilePaper(int x, int y, float offsetY) {
  return Above(x, y, {0, offsetY}, kSandDepth);
}

Vec3 ObjectUtils::GetPosFX_Tile(int x, int y) { return Above(x, y, {}, kCellEffectDepth); }

Vec3 ObjectUtils::GetPosFX(int x, int y, float offsetY) {
  return Above(x, y, {0, offsetY}, kEffectDepth);
}

Vec3 ObjectUtils::GetPosFXForGoal(int x, int y, float offsetY) {
  return GetPosFXForGoal_2(x, y, 0, offsetY);
}

Vec3 ObjectUtils::GetPosFXForGoal_2(int x, int y, float offsetX, float offsetY) {
  return Above(x, y, {offsetX, offsetY}, kGoalFlightDepth);
}

Vec3 ObjectUtils::GetPosCollectFX(int x, int y, float offsetY) {
  return Above(x, y, {0, offsetY}, kCollectDepth);
}

Vec3 ObjectUtils::GetPosFXTuto(int x, int y, float offsetX, float offsetY) {
  return Above(x, y, {offsetX, offsetY}, kTutorialDepth);
}

Vec3 ObjectUtils::GetPosFXTutoFinger(int x, int y, float offsetY) {
  return GetPosFXTuto(x, y, 0, offsetY);
}

bool ObjectUtils::isStreak_1(int x, int y) {
  const Ref<HexaObject> block = BlockAt({x, y});
  if (!block) return false;
  const ColorType color = block->hexaObjectAttribute.colorType;
  // Colourless pieces must leave here, or three of them in a row would count as a match.
  if (color == ColorType::None || !block->hexaObjectAttribute.isRemoveAble) return false;
  return FormsPattern({x, y}, [color](const HexaObjectAttribute& other) {
    return other.isRemoveAble && other.colorType == color;
  });
}

// Colours are required of the neighbours but not compared, so a swappable red and a swappable blue
// on either side are enough.
bool ObjectUtils::isStreak(int x, int y) {
  return BlockAt({x, y}) && FormsPattern({x, y}, [](const HexaObjectAttribute& other) {
           return other.isSwapAble && other.colorType != ColorType::None;
         });
}

bool ObjectUtils::isStreakForSpecial(int x, int y) {
  return BlockAt({x, y}) && std::ranges::any_of(GetAroundPositionList(x, y), [](DataPos cell) {
           const Ref<HexaObject> other = BlockAt(cell);
           return other && other->hexaObjectAttribute.isSwapAble;
         });
}

BlockType ObjectUtils::PickRocket() {
  return RandomInt(0, 2) == 0 ? BlockType::VerticalRocket : BlockType::HorizontalRocket;
}

Ref<HexaObject> ObjectUtils::ChangeBlock(Ref<HexaObject> block, BlockType blockType,
                                         bool isNoRandom) {
  // Copied before the despawn, as is the parent, since afterwards the piece belongs to the pool
  // and its state can no longer be relied on.
  const HexaObjectAttribute old = block->hexaObjectAttribute;
  Node& holder = *block->node->Parent();
  Pool::Despawn(block->node);
  CreateManager::Instance()->DeleteBlockData(block);

  if (IsRocket(blockType) && isNoRandom) blockType = PickRocket();
  const ColorType color = blockType == BlockType::UFO ? ColorType::None : old.colorType;
  // Clay stays on the new piece, which can then be removed but neither swapped nor dropped.
  const bool isLoose = !IsClay(old.obstacleLayerType);

  HexaObject& special = *BlockPool().Spawn("Special_Block", holder).Get<HexaObject>();
  // Assigns the whole attribute, so fields not listed get their defaults and nothing survives from
  // a reused piece.
  special.hexaObjectAttribute = {.obstacleLayerType = old.obstacleLayerType,
                                 .x = old.x,
                                 .y = old.y,
                                 .isSpecialBlock = true,
                                 .isRemoveAble = true,
                                 .isSwapAble = isLoose,
                                 .isDropAble = isLoose};
  special.node->Get<SpecialBlockSelector>()->SetTypeAndColor(blockType, color);
  special.node->position = special.RestPosition();
  special.InitBlock();
  // Comes last, so that the piece is entered only when its type, place and setup are complete.
  CreateManager::Instance()->InsertBlockData(special, 0);
  return special;
}
