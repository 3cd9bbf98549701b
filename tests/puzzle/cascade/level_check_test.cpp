/*
 * Checks that FindLevelFault passes a sound level and names the fault in damaged ones. A Spoil
 * changes a parsed level; most decode a field, alter one entry and encode it again, so that the
 * damage arrives in the stored form. The cases start from a fresh SoundLevel and pick entries by
 * index, so its layout must not change without them. One test plays a level instead, to see how
 * default entry cells work out.
 */
#include "puzzle/cascade/level_check.h"

#include <gtest/gtest.h>

#include <functional>

#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/level_text.h"
#include "puzzle/cascade/create_manager.h"
#include "support/play.h"

namespace {

using Spoil = std::function<void(LevelSource&)>;

// On the first board R is piece 0 and w piece 1. Cells are counted by rows, so the warp leads from
// cell 3 to cell 2. The second board is subBoards[0].
LevelSource SoundLevel() {
  return ParseLevelText("board / R w . / . . . / gates / . . o1 / i1 . . / next / board / . . .");
}

Spoil OfPiece(int index, std::function<void(BlockDataObject&)> change) {
  // Copies the index and the change, because the Spoil runs long after OfPiece has returned.
  return [=](LevelSource& level) {
    auto pieces = DataParsingManager::ConvertTextToBlockDataObjectList(level.record.block_data);
    change(pieces.at(index));
    level.record.block_data = DataParsingManager::Encode(pieces);
  };
}

Spoil OfCell(int index, std::function<void(TileDataObject&)> change) {
  return [=](LevelSource& level) {
    auto cells = DataParsingManager::ConvertTextToTileDataObjectList(level.record.tile_data);
    change(cells.at(index));
    level.record.tile_data = DataParsingManager::Encode(cells);
  };
}

TEST(LevelCheck, PassesASoundLevel) {
  const LevelSource level = SoundLevel();
  EXPECT_EQ(FindLevelFault(level.record, level.subBoards), std::nullopt);
}

TEST(LevelCheck, ACellOffTheBoardStandsForTheDefaultEntryCells) {
  LevelSource level = Board("R R B G / G Y R O / K O K P");
  auto cells = DataParsingManager::ConvertTextToTileDataObjectList(level.record.tile_data);
  for (TileDataObject& cell : cells) cell.isDropStartPoint = false;
  // With the marks of the real cells cleared, this entry is the only drop start point in the
  // record.
  cells.push_back({.positionX = -1, .positionY = -1, .isDropStartPoint = true});
  level.record.tile_data = DataParsingManager::Encode(cells);
  auto game = Play(level);
  EXPECT_TRUE(CreateManager::Instance()->CheckAddMakinBlockPosition(3, 0));
  // The default is not simply the whole top row: 3,0 is in it and 0,0 is not.
  EXPECT_FALSE(CreateManager::Instance()->CheckAddMakinBlockPosition(0, 0));
  // Columns 0 and 3 must lie equally far from the middle, so the extra cell at -1 may not widen
  // the board.
  EXPECT_NEAR(ScreenPositionOf({0, 0}).x, -ScreenPositionOf({3, 0}).x, 1) << "still in the middle";
}

TEST(LevelCheck, NamesWhatIsWrong) {
  // The expected text is part of the message. Turning cell 3 into a plain cell leaves the warp's
  // exit without an entrance, and moving the second board to order 3 leaves a gap at 2.
  const std::pair<const char*, Spoil> kCases[] = {
      {"unknown colour", OfPiece(0, [](auto& piece) { piece.colorType = ColorType::COLOR_MAX; })},
      {"unknown kind", OfPiece(0, [](auto& piece) { piece.blockType = BlockType::None; })},
      {"no stage 5", OfPiece(1, [](auto& piece) { piece.modeIndex = 5; })},
      {"missing cell", OfPiece(0, [](auto& piece) { piece.positionY = 7; })},
      {"off the board", OfCell(0, [](auto& cell) { cell.positionX = 9; })},
      {"no entrance", OfCell(3, [](auto& cell) { cell.topLayerType = TopLayerType::None; })},
      {"two entrances", [](auto& level) { level.subBoards[0].tile_data = level.record.tile_data; }},
      {"column 1 has nothing", [](auto& level) { level.record.drop_rate = "1^1^0:5&1^1^0:0"; }},
      {"no colour", [](auto& level) { level.record.drop_rate = "1^0^0:5&1^0^0:5"; }},
      {"board 2: its record is missing", [](auto& level) { level.subBoards[0].order = 3; }},
      {"board 1", [](auto& level) { level.record.tile_data += "_"; }},
  };
  for (const auto& [expected, spoil] : kCases) {
    LevelSource level = SoundLevel();
    spoil(level);
    // If no fault is found the word none takes its place, so the check fails with a readable
    // message.
    const std::string fault = FindLevelFault(level.record, level.subBoards).value_or("none");
    EXPECT_NE(fault.find(expected), std::string::npos) << expected << ", but: " << fault;
  }
}

}  // namespace
