// The board's index and its factory. It answers what stands on a cell, and makes every cell and
// piece: those that a level starts with, those that fall in, and the specials that matches earn.
//
// `isSub` is 0 for the board in play, or the order (2 and up) of a board that waits its turn.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "core/board/data_pos.h"
#include "core/board/level_parts.h"
#include "core/singleton.h"
#include "engine/callback.h"
#include "puzzle/cascade/data_special_match.h"

class CreateManager final : public Singleton<CreateManager> {
 public:
  static constexpr int kFirstSubOrder = 2;
  static constexpr std::array<DataPos, 6> kDefaultEntryCells{
      {{1, 0}, {2, 0}, {3, 0}, {0, 1}, {1, 1}, {2, 1}}};

  // ---- The index (create_manager.cpp) ----

  // "3_7"; empty off the board.
  static const std::string& XYString(int x, int y);
  // BlockAt and TileAt, by column and row.
  static Ref<HexaObject> SelectBlockData(int x, int y);
  static Ref<TileObject> SelectTileData(int x, int y);
  // Every piece of the board in play.
  static BlockList BlocksByRow();
  static BlockList BlocksByColumn();

  // A cell that is taken keeps what it has.
  void InsertBlockData(Ref<HexaObject> block, int isSub = 0);
  void InsertTileData(Ref<TileObject> tile, int isSub = 0);
  // Empties the piece's cell; its node is left to the caller.
  void DeleteBlockData(Ref<HexaObject> block);
  // Exchanges what two cells hold, in the index only: nothing moves on the screen.
  void ConvertBlockData(DataPos src, DataPos dst);
  void RevertBlockData();

  // The parent of the pieces of the board in play.
  Node& LiveBlocks() const;

  // The first board's parents.
  Ref<Node> backgroundTiles;
  Ref<Node> Blocks;
  // The waiting boards, from order 2 on. They grow as boards are built.
  std::vector<CellMap<Ref<HexaObject>>> subBlockDataList;
  std::vector<CellMap<Ref<TileObject>>> subTileDataList;
  DataPos LastConvertSrcPos;
  DataPos LastConvertDstPos;

  // ---- Building a level (board_setup.cpp) ----

  void SetBackgroundTiles(const std::vector<TileDataObject>& tiles);
  void SetBackgroundTilesSub(const std::vector<TileDataObject>& tiles, int idx);
  void SetBlocks(const std::vector<BlockDataObject>& blocks);
  void SetSubBlocks(const std::vector<BlockDataObject>& blocks, int idx);

  // Entry cells are where new pieces fall in. A coordinate of -1 names the six default ones.
  void SetMakingBlockPositions(int x, int y);
  void AddMakingBlockPos(int posX, int posY);
  bool CheckAddMakinBlockPosition(int x, int y) const;
  void ResetMakeBlockPosition();
  void ReMakeDropPosition(const std::vector<TileDataObject>& tiles);

  // Placeholders let an item be aimed at an empty cell. They are not in the index.
  void MakeFakeBlock(int x, int y);
  void DeleteFakeBlocks();

  BlockList fakeBlocks;
  std::vector<DataPos> makeGameBlockPositionList;

  // ---- Making pieces (piece_factory.cpp, refill.cpp) ----

  Ref<HexaObject> SpawnBlocks(DataPos cell, DropObjectType kind, ObstacleLayerType layer,
                              Node& parent, int isSub = 0);
  // Bare, on the board in play.
  Ref<HexaObject> SpawnBlocks(DataPos cell, DropObjectType kind);
  // Lets a new piece fall into an empty cell: a generator's product, or else the column's next.
  void MakeNormalBlock_Re(DataPos cell, const std::optional<DropObjectType>& genObject);
  // Replaces what stands on the match's cell, and restarts the drop when its effect ends.
  void MakeSpecialBlock(const Data_SpecialMatch& match, Action onComplete = {});

 private:
  void OnCreate() override;
  void SpawnBackgroundTile(const TileDataObject& record, Node& parent, int isSub);
  Routine FinishCreation(Action onComplete);
  void RegisterEntryCells(const std::vector<TileDataObject>& tiles);
  CellMap<Ref<HexaObject>>& BlockMap(int isSub);
  CellMap<Ref<TileObject>>& TileMap(int isSub);
};
