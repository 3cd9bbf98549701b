// Questions about the board: which cells neighbour which, where a cell lies in the play field,
// whether a piece is in a match and what a boomerang should aim at. Only ChangeBlock changes it.
#pragma once

#include <optional>
#include <vector>

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "engine/geometry.h"
#include "puzzle/board/board_fwd.h"
#include "puzzle/board/position_type.h"

class ObjectUtils {
 public:
  using PositionType = ::PositionType;

  // The cell one step away, if the board has one there.
  static std::optional<DataPos> GetPositionType(int srcX, int srcY, PositionType posType);
  // The cells above, right, left and below, as far as they exist.
  static std::vector<DataPos> GetAroundPositionList(int posX, int posY);
  static bool IsAroundPosition(int srcX, int srcY, int dstX, int dstY);
  // The cells from the piece to the edge, over any holes. A piece at that edge gives its own cell.
  static std::vector<DataPos> GetPositionsOfDirection(Ref<HexaObject> block,
                                                      PositionType positionType);
  // The start and every address from it to the edge, cells or not.
  static std::vector<DataPos> GetPositionsOfDirection_StarStripe(DataPos nowPos,
                                                                 PositionType positionType);

  // Places on the board. The effects' places differ in what they are drawn in front of.
  static Vec2 GetPos(int x, int y);
  static Vec2 GetPosTile(int x, int y);
  static Vec3 GetPosFX_TilePaper(int x, int y, float offsetY = 0);
  static Vec3 GetPosFX_Tile(int x, int y);
  static Vec3 GetPosFX(int x, int y, float offsetY = 0);
  static Vec3 GetPosFXForGoal(int x, int y, float offsetY = 0);
  static Vec3 GetPosFXForGoal_2(int x, int y, float offsetX, float offsetY);
  static Vec3 GetPosCollectFX(int x, int y, float offsetY = 0);
  static Vec3 GetPosFXTuto(int x, int y, float offsetX = 0, float offsetY = 0);
  static Vec3 GetPosFXTutoFinger(int x, int y, float offsetY = 0);

  // The piece is in a line of three or a square of its colour.
  static bool isStreak_1(int x, int y);
  // It could be, if the swappable pieces around it had other colours.
  static bool isStreak(int x, int y);
  // A piece stands here, next to one that can be swapped.
  static bool isStreakForSpecial(int x, int y);

  // Replaces the piece by a special of its colour, under the same cover. Despite its name,
  // `isNoRandom` lets chance pick a rocket's direction.
  static Ref<HexaObject> ChangeBlock(Ref<HexaObject> block, BlockType blockType, bool isNoRandom);

  // Either rocket, with equal chance.
  static BlockType PickRocket();

  // The most useful piece to hit that is not in `exceptBlock`, or `flyBlock` if there is none.
  static Ref<HexaObject> GetRandomBlockByFly(Ref<HexaObject> flyBlock,
                                             const BlockList& exceptBlock);
  // A goal still needs this piece.
  static bool isContainCollect(Ref<HexaObject> block);
  // This piece or one below it, on the way of a bring-down object.
  static Ref<HexaObject> GetBringdown(Ref<HexaObject> bringdownBlock);
};
