// Builds a level's boards from its decoded records.
#include <algorithm>

#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/block_selectors.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"

namespace {

// A board is drawn enlarged when none of its cells passes the test for its kind of board.
bool TouchesRim(const TileDataObject& tile) {
  // The near side counts two lines as rim, the far side only the last one. A record at (-1, -1)
  // touches neither, so it does not keep the board from being enlarged.
  const auto isRim = [](int line) { return line == 0 || line == 1 || line >= kBoardSize - 1; };
  return isRim(tile.positionX) || isRim(tile.positionY);
}

bool KeepsSubBoardSmall(const TileDataObject& tile) {
  const auto [x, y] = tile.Cell();
  // Rows 0 and 1, column 4, and the even rows of column 0 keep the board small. So (0, 4) does,
  // and (0, 5) does not.
  return y == 0 || y == 1 || x == 4 || (x == 0 && y % 2 == 0);
}

// Needs the whole board filed first: a neighbour that is not yet in the map counts as a gap, and
// the rim would stay visible.
void HideInnerRims(const CellMap<Ref<TileObject>>& tiles) {
  const auto isDrawn = [&tiles](int x, int y) {
    const Ref<TileObject> tile = tiles.At({x, y});
    return tile && !tile->Is(TileType::Skip_Tile);
  };
  for (const DataPos cell : kCellsByRow) {
    bool isInner = true;
    // The nine cells include the cell itself, so isInner also proves that there is a tile to call
    // HideRim on.
    for (const int x : {cell.x - 1, cell.x, cell.x + 1}) {
      for (const int y : {cell.y - 1, cell.y, cell.y + 1}) isInner = isInner && isDrawn(x, y);
    }
    if (isInner) tiles.At(cell)->HideRim();
  }
}

}  // namespace

void CreateManager::SetBackgroundTiles(const std::vector<TileDataObject>& tiles) {
  for (const TileDataObject& tile : tiles) SpawnBackgroundTile(tile, *backgroundTiles, 0);
  HideInnerRims(TileMap(0));
  RegisterEntryCells(tiles);
  // The scale is judged by the records, not by the spawned tiles, so a record that only names
  // default entry cells is tested too.
  GameManager::Instance()->SetScale(std::ranges::none_of(tiles, TouchesRim));
}

void CreateManager::SetBackgroundTilesSub(const std::vector<TileDataObject>& tiles, int idx) {
  // Orders start at 2, so order 2 takes SubTiles[0] and order 3 takes SubTiles[1].
  Node& parent = *GameManager::Instance()->SubTiles.at(idx - kFirstSubOrder);
  // Play moves on to the board's maps even if nothing is ever filed in them.
  TileMap(idx);
  BlockMap(idx);
  for (const TileDataObject& tile : tiles) SpawnBackgroundTile(tile, parent, idx);
  HideInnerRims(TileMap(idx));
}

void CreateManager::SpawnBackgroundTile(const TileDataObject& record, Node& parent, int isSub) {
  const auto [x, y] = record.Cell();
  if (!IsInsideBoard({x, y})) return;  // It only asks for the default entry cells.

  Node& view = BoardInterfacePool().Spawn("BackgroundTile", parent);
  view.position = ObjectUtils::GetPosTile(x, y);
  const Ref<TileObject> tile = view.Get<TileObject>();
  tile->tileObjectAttribute = {record.tileType, record.topLayerType, record.tileIndex, x, y};
  tile->SetTile(x, y);
  // Filing asks the tile for its cell, so its attribute has to be filled in before this.
  InsertTileData(tile, isSub);
  if (record.topLayerType == TopLayerType::Warp_Start) {
    // The starts of waiting boards are entered here too, in the same StartWarp, as soon as those
    // boards are built.
    GlobalDataManager::Instance()->StartWarp.emplace(record.tileIndex, record.Cell());
  }
}

void CreateManager::SetBlocks(const std::vector<BlockDataObject>& blocks) {
  for (const BlockDataObject& block : blocks) {
    SpawnBlocks(block.Cell(), block.Kind(), block.obstacleLayerType, *Blocks);
  }
}

void CreateManager::SetSubBlocks(const std::vector<BlockDataObject>& blocks, int idx) {
  // The same shift as for the tiles: order 2 takes SubBlocks[0].
  Node& parent = *GameManager::Instance()->SubBlocks.at(idx - kFirstSubOrder);
  for (const BlockDataObject& block : blocks) {
    SpawnBlocks(block.Cell(), block.Kind(), block.obstacleLayerType, parent, idx);
  }
}

void CreateManager::RegisterEntryCells(const std::vector<TileDataObject>& tiles) {
  for (const TileDataObject& tile : tiles) {
    if (tile.isDropStartPoint) SetMakingBlockPositions(tile.positionX, tile.positionY);
  }
}

void CreateManager::SetMakingBlockPositions(int x, int y) {
  // One coordinate of -1 is enough: (-1, 3) adds the six default cells just as (-1, -1) does.
  if (x != -1 && y != -1) return AddMakingBlockPos(x, y);
  for (DataPos cell : kDefaultEntryCells) AddMakingBlockPos(cell.x, cell.y);
}

void CreateManager::AddMakingBlockPos(int posX, int posY) {
  // A cell that is named twice is listed twice. CheckAddMakinBlockPosition only asks for a count
  // above zero, so it answers the same.
  makeGameBlockPositionList.push_back({posX, posY});
}

bool CreateManager::CheckAddMakinBlockPosition(int x, int y) const {
  return std::ranges::count(makeGameBlockPositionList, DataPos{x, y}) > 0;
}

void CreateManager::ResetMakeBlockPosition() { makeGameBlockPositionList.clear(); }

// Adds to the list without emptying it, so the entry cells of the board before remain unless
// ResetMakeBlockPosition runs first. The scale follows the sub-board test here, not the rim test
// of the first board.
void CreateManager::ReMakeDropPosition(const std::vector<TileDataObject>& tiles) {
  RegisterEntryCells(tiles);
  GameManager::Instance()->SetScale(std::ranges::none_of(tiles, KeepsSubBoardSmall));
}

void CreateManager::MakeFakeBlock(int x, int y) {
  Node& view = BlockPool().Spawn("Normal_Block", *GameManager::Instance()->EffectObject1);
  view.Get<NormalBlockSelector>()->SetColor(ColorType::Random);
  const Ref<HexaObject> fake = view.Get<HexaObject>();
  // Replaces the whole attribute, after the selector has chosen a look. InitBlock and RestPosition
  // come afterwards because they work on the piece as it is described here.
  fake->hexaObjectAttribute = {.blockType = BlockType::Fake,
                               .colorType = ColorType::Random,
                               .x = x,
                               .y = y,
                               .isRemoveAble = true};
  fake->InitBlock();
  view.position = fake->RestPosition();
  fakeBlocks.push_back(fake);
}

void CreateManager::DeleteFakeBlocks() {
  // Placeholders are not in the index, so returning their nodes to the pool is enough; no cell has
  // to be emptied.
  for (const Ref<HexaObject>& fake : fakeBlocks) Pool::Despawn(fake->node);
  fakeBlocks.clear();
}
