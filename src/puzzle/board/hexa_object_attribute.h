// What a piece is, where it is filed and what the rules may do with it.
#pragma once

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"

struct HexaObjectAttribute {
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
  ObstacleType obstacleType = ObstacleType::None;
  ObstacleLayerType obstacleLayerType = ObstacleLayerType::None;
  // A falling piece is filed under the cell that it is heading for.
  int x = 0;
  int y = 0;
  // By kind: stages left, a pocket ball's turn, a fish's facing, a yarn box's balls.
  int modeIndex = 0;
  bool isSpecialBlock = false;
  bool isRemoveAble = false;
  bool isSwapAble = false;
  bool isShuffleAble = false;
  bool isDropAble = false;
  bool isObstacle = false;
  bool isAround = false;  // Its removal also hits its four neighbours.

  DataPos Cell() const { return {x, y}; }
  void SetCell(DataPos cell) {
    x = cell.x;
    y = cell.y;
  }

  bool HasLayer() const { return obstacleLayerType != ObstacleLayerType::None; }
  // Sweeps and blasts pass over a bare UFO; a bare shield stops a rocket.
  bool IsBare(BlockType type) const { return blockType == type && !HasLayer(); }
  bool IsBare(ObstacleType type) const { return obstacleType == type && !HasLayer(); }
};
