// The kinds that describe a piece: what it is, its colour, which obstacle it is and what covers it.
// The numbers are stored in levels and goals, so they never change.
#pragma once

namespace HexaObjectDefine {

// The rockets are named after the line of four that makes them and fire across it: a
// HorizontalRocket clears its column, a VerticalRocket its row.
enum class BlockType {
  Fake = -1,  // Stands on an empty cell while an item is aimed.
  None = 0,
  Normal = 1,
  Boomerang = 2,
  HorizontalRocket = 3,
  VerticalRocket = 4,
  TNT = 5,
  RandomRocket = 6,  // Only in levels: becomes one of the two rockets.
  UFO = 7,
  BLOCK_MAX = 8,
};

enum class ColorType {
  None = -1,
  Random = 0,  // Drawn from the level's colours before play starts.
  Red = 1,
  Orange = 2,
  Yellow = 3,
  Green = 4,
  Blue = 5,
  Purple = 6,
  Pink = 7,
  COLOR_MAX = 8,
};

enum class ObstacleType {
  None = 0,
  WoodBlock = 1,
  JackInTheBox = 2,
  TeddyBear = 3,
  Shield = 4,
  Nibs = 5,
  MiddleLayerObstacle = 6,  // Only a goal: the hidden toys.
  BringDown_1 = 7,
  SplashTile = 8,  // Only a goal: painted cells.
  ButtonBlock = 9,
  ButtonBlock_2 = 10,
  Popcorn = 11,
  Bubble = 12,  // Only a goal: bubble covers.
  Yarn = 13,
  YarnNear = 14,
  PocketBall = 15,
  BubbleFish = 16,
  Pumpkin = 17,
  PumpkinNear = 18,
  MagicPotion = 19,
  OBSTACLE_MAX,  // Stays last, so that it counts the kinds.
};

enum class ObstacleLayerType {
  None = 0,
  Clay_1 = 1,
  Clay_2 = 2,
  Pack_1 = 3,
  Pack_2 = 4,
  Pack_3 = 5,
  Pack_4 = 6,
  Pack_5 = 7,
  Jandi_1 = 8,  // Grass.
  Jandi_2 = 9,
  Jandi_3 = 10,
  Jandi_4 = 11,
  Jandi_5 = 12,
  Clay_3 = 13,
  Clay_4 = 14,
  Bubble = 15,
};

}  // namespace HexaObjectDefine

using HexaObjectDefine::BlockType;
using HexaObjectDefine::ColorType;
using HexaObjectDefine::ObstacleLayerType;
using HexaObjectDefine::ObstacleType;

constexpr bool IsRocket(BlockType type) {
  return type == BlockType::HorizontalRocket || type == BlockType::VerticalRocket;
}

// One of the seven colours that can be seen, so neither None nor Random.
constexpr bool IsRealColor(ColorType color) {
  return color >= ColorType::Red && color <= ColorType::Pink;
}

constexpr bool IsClay(ObstacleLayerType layer) {
  using enum ObstacleLayerType;
  return layer == Clay_1 || layer == Clay_2 || layer == Clay_3 || layer == Clay_4;
}

constexpr bool IsPack(ObstacleLayerType layer) {
  return layer >= ObstacleLayerType::Pack_1 && layer <= ObstacleLayerType::Pack_5;
}

constexpr bool IsGrass(ObstacleLayerType layer) {
  return layer >= ObstacleLayerType::Jandi_1 && layer <= ObstacleLayerType::Jandi_5;
}

// A cover that takes hits in place of the piece under it. Grass is an obstacle of its own.
constexpr bool IsPeelable(ObstacleLayerType layer) {
  return IsClay(layer) || IsPack(layer) || layer == ObstacleLayerType::Bubble;
}

// How many hits it takes to get rid of a layer.
constexpr int HitsLeft(ObstacleLayerType layer) {
  using enum ObstacleLayerType;
  const int value = static_cast<int>(layer);
  if (IsPack(layer)) return value - static_cast<int>(Pack_1) + 1;
  if (IsGrass(layer)) return value - static_cast<int>(Jandi_1) + 1;
  if (layer == Clay_3) return 3;
  if (layer == Clay_4) return 4;
  return layer == Bubble ? 1 : value;
}

// What one hit leaves of a peelable layer.
constexpr ObstacleLayerType Peeled(ObstacleLayerType layer) {
  using enum ObstacleLayerType;
  if (HitsLeft(layer) <= 1) return None;
  if (layer == Clay_3) return Clay_2;
  return static_cast<ObstacleLayerType>(static_cast<int>(layer) - 1);
}
