/*
 * Keeps the index of pieces and tiles by cell and answers lookups in it. The board in play lives
 * in GlobalDataManager's maps, while waiting boards live in lists here; BlockMap and TileMap
 * choose between them by order. A swap changes the index and the pieces' own cells together, and
 * the last one is remembered so that it can be undone.
 */
#include "puzzle/cascade/create_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/special_traits.h"
#include "puzzle/level/game_manager.h"

namespace {

template <class Map>
Map& WaitingMap(std::vector<Map>& maps, int order) {
  // Order 2 is index 0. Asking for order 4 first grows the list to three maps, two of them for
  // orders 2 and 3. Growing can move the maps, so a reference from an earlier call must not be
  // kept across a call with a higher order. The order must be at least 2.
  const std::size_t index = order - CreateManager::kFirstSubOrder;
  if (maps.size() <= index) maps.resize(index + 1);
  return maps.at(index);
}

template <class Cells>
BlockList BlocksOn(const Cells& cells) {
  BlockList blocks;
  blocks.reserve(cells.size());
  for (DataPos cell : cells) {
    // Empty cells are skipped, so the list keeps the order of the cells, but a position in it says
    // nothing about the cell.
    if (Ref<HexaObject> block = BlockAt(cell)) blocks.push_back(std::move(block));
  }
  return blocks;
}

}  // namespace

const std::string& CreateManager::XYString(int x, int y) {
  static const std::string kOffBoard;
  // The keys are built once, on the first call, so the references handed out stay valid and
  // lookups format nothing.
  static const auto xy = [] {
    std::array<std::array<std::string, kBoardSize>, kBoardSize> keys;
    for (DataPos cell : kCellsByRow) keys[cell.x][cell.y] = fmt::format("{}_{}", cell.x, cell.y);
    return keys;
  }();
  return IsInsideBoard({x, y}) ? xy[x][y] : kOffBoard;
}

Ref<HexaObject> CreateManager::SelectBlockData(int x, int y) { return BlockAt({x, y}); }
Ref<TileObject> CreateManager::SelectTileData(int x, int y) { return TileAt({x, y}); }
BlockList CreateManager::BlocksByRow() { return BlocksOn(kCellsByRow); }
BlockList CreateManager::BlocksByColumn() { return BlocksOn(kCellsByColumn); }

void CreateManager::OnCreate() {
  Blocks = GameManager::Instance()->BlocksObject;
  backgroundTiles = GameManager::Instance()->TilesObject;
}

void CreateManager::InsertBlockData(Ref<HexaObject> block, int isSub) {
  CellMap<Ref<HexaObject>>& map = BlockMap(isSub);
  if (!map.At(block->Cell())) map.Set(block->Cell(), block);
  // Pieces of waiting boards are filed with an order of 2 or more, so they do not enter this list.
  if (isSub == 0 && block->hexaObjectAttribute.obstacleType == ObstacleType::JackInTheBox) {
    GameManager::Instance()->JackBlockList.push_back(block);
  }
}

void CreateManager::InsertTileData(Ref<TileObject> tile, int isSub) {
  CellMap<Ref<TileObject>>& map = TileMap(isSub);
  if (!map.At(tile->Cell())) map.Set(tile->Cell(), tile);
}

void CreateManager::DeleteBlockData(Ref<HexaObject> block) {
  if (const SpecialTraits* traits = TraitsOf(block->hexaObjectAttribute.blockType)) {
    // The traits name the counter to raise through a pointer to member. A type without traits
    // raises none.
    ++(Globals().*traits->questRemoved);
  }
  // The second piece of a pair says for a while that it stands on the first one's cell, so the
  // entry to empty is the one that holds it.
  CellMap<Ref<HexaObject>>& map = BlockMap(0);
  const auto entry = std::ranges::find(map, block);
  // Turns the entry's position back into a cell, which holds only while the map iterates in the
  // order of kCellsByRow. A piece that is not in the index changes nothing.
  if (entry != map.end()) map.Set(kCellsByRow.at(entry - map.begin()), nullptr);
}

void CreateManager::ConvertBlockData(DataPos src, DataPos dst) {
  LastConvertSrcPos = src;
  LastConvertDstPos = dst;
  CellMap<Ref<HexaObject>>& map = BlockMap(0);
  // Both cells are read before either is written. Either may be empty, so this also moves a single
  // piece to a free cell.
  const Ref<HexaObject> fromSrc = map.At(src);
  const Ref<HexaObject> fromDst = map.At(dst);
  if (fromSrc) fromSrc->hexaObjectAttribute.SetCell(dst);
  if (fromDst) fromDst->hexaObjectAttribute.SetCell(src);
  map.Set(src, fromDst);
  map.Set(dst, fromSrc);
}

// The exchange back is itself remembered, with the cells reversed, so a second revert makes the
// swap again. The cells are passed by value, as the call overwrites both members.
void CreateManager::RevertBlockData() { ConvertBlockData(LastConvertDstPos, LastConvertSrcPos); }

Node& CreateManager::LiveBlocks() const {
  const Ref<GameManager> game = GameManager::Instance();
  // With one sub-board shown the count is 1 and the parent is SubBlocks[0]; at 0 it is the first
  // board's.
  return game->showedSubLevelCount > 0 ? *game->SubBlocks.at(game->showedSubLevelCount - 1)
                                       : *Blocks;
}

CellMap<Ref<HexaObject>>& CreateManager::BlockMap(int isSub) {
  return isSub == 0 ? GlobalDataManager::Instance()->BlockDataList
                    : WaitingMap(subBlockDataList, isSub);
}

CellMap<Ref<TileObject>>& CreateManager::TileMap(int isSub) {
  return isSub == 0 ? GlobalDataManager::Instance()->TileDataList
                    : WaitingMap(subTileDataList, isSub);
}
