// What the texts of a level record hold once they are decoded.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/board/data_pos.h"
#include "core/board/object_type.h"
#include "core/board/tile_object_define.h"

// A kind of piece to create.
struct DropObjectType {
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
  ObstacleType obstacleType = ObstacleType::None;
  int modeIndex = 0;

  bool operator==(const DropObjectType&) const = default;
};

// A piece on the board at the start.
struct BlockDataObject {
  BlockType blockType = BlockType::None;
  ColorType colorType = ColorType::None;
  ObstacleType obstacleType = ObstacleType::None;
  ObstacleLayerType obstacleLayerType = ObstacleLayerType::None;
  int positionX = 0;
  int positionY = 0;
  int modeIndex = 0;  // the obstacle's stage or variant

  DataPos Cell() const { return {positionX, positionY}; }
  DropObjectType Kind() const { return {blockType, colorType, obstacleType, modeIndex}; }
  bool operator==(const BlockDataObject&) const = default;

  // Throws LevelFormatError.
  static BlockDataObject DeSerialize(std::string_view base64DataString);
  std::string Serialize() const;
};

struct TileDataObject {
  TileType tileType = TileType::Tile_Normal;
  TopLayerType topLayerType = TopLayerType::None;
  int positionX = 0;
  int positionY = 0;
  int tileIndex = 0;              // pairs warps and numbers generators
  bool isDropStartPoint = false;  // new pieces enter here

  DataPos Cell() const { return {positionX, positionY}; }
  // It is no cell, but stands for the default entry cells.
  bool AsksForDefaultEntries() const {
    return isDropStartPoint && (positionX == -1 || positionY == -1);
  }
  bool operator==(const TileDataObject&) const = default;

  // Throws LevelFormatError.
  static TileDataObject DeSerialize(std::string_view base64DataString);
  std::string Serialize() const;
};

// A kind, and how many of it are in a column's refill bag.
struct DropRateObject {
  DropObjectType dropObjectType;
  int dropRate = 0;

  bool operator==(const DropRateObject&) const = default;
};

// A goal.
struct CollectObject {
  ObjectType collectObjectType;
  int collectCount = 0;

  bool operator==(const CollectObject&) const = default;
};

// What the generator cells with the number `generateType` make.
struct GenerateObject {
  struct Product {
    int type = 0;  // a code of TileObject::GetGenerateType; 0 for none
    int show = 0;  // the most that a cell makes; 0 for no limit
    int prob = 0;  // in percent
  };

  int generateType = 0;
  std::array<Product, 3> products;
};

// What the generators make, by the code of a product, from 1.
inline constexpr DropObjectType kGenerated[] = {
    {.obstacleType = ObstacleType::BringDown_1},
    {BlockType::Boomerang, ColorType::Random},
    {BlockType::VerticalRocket, ColorType::Random},
    {BlockType::HorizontalRocket, ColorType::Random},
    {BlockType::TNT, ColorType::Random},
    {BlockType::UFO},
    {.obstacleType = ObstacleType::Shield},
    {.obstacleType = ObstacleType::Bubble},
    {.obstacleType = ObstacleType::Pumpkin},
};
