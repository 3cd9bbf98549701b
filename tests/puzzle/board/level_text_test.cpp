/*
 * Checks the stored form of a level and the readable text that is parsed into it. The codec tests
 * convert known strings and then damage a sound record one field at a time. The text tests parse
 * small levels and read the result back through the same conversion functions, so a fault in the
 * codec can show up there too. A bad record is logged and refused, while a bad text throws a
 * LevelTextError that carries its line.
 */
#include "puzzle/board/level_text.h"

#include <gmock/gmock.h>

#include "puzzle/board/data_parsing_manager.h"
#include "support/test_log.h"

namespace {

using namespace DataParsingManager;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

TEST(LevelCodec, ReadsAndWritesTheStoredForms) {
  const BlockDataObject piece{BlockType::Normal, ColorType::Yellow, {}, {}, 2, 5};
  EXPECT_EQ(piece.Serialize(), "AQADAAAAAgAFAAAAAAA=");
  // The doubled underscore leaves an empty entry between the pieces, which must not become an
  // element.
  EXPECT_THAT(ConvertTextToBlockDataObjectList("AQADAAAAAgAFAAAAAAA=__AQADAAAAAgAFAAAAAAA="),
              ElementsAre(piece, piece));
  // Here an empty entry does count: the nothing before the ampersand becomes a row with one
  // nullopt, so that later rows keep their place.
  EXPECT_THAT(ConvertTextToExtraBlockDataObjectList("&AQADAAAAAgAFAAAAAAA="),
              ElementsAre(ElementsAre(std::nullopt), ElementsAre(piece)));

  const TileDataObject entry{.isDropStartPoint = true};
  EXPECT_EQ(entry.Serialize(), "ZQDIAAAAAAAAAAE=");
  EXPECT_EQ(TileDataObject::DeSerialize("ZQDIAAAAAAAAAAE="), entry);

  const auto drops = ParseDropBlockString("1^0^0:10_0^-1^7:1&&74^-1^0:3");
  // The empty part between the two ampersands is skipped, so 74^-1^0:3 lands in column 1, and the
  // list is filled up to nine columns.
  ASSERT_THAT(drops, SizeIs(9));
  EXPECT_EQ(drops[0][1].dropObjectType.obstacleType, ObstacleType::BringDown_1);
  EXPECT_THAT(drops[1], ElementsAre(DropRateObject{{BlockType::Fake}, 3}));
  // The second entry has two numbers instead of three, and one toy comes out.
  EXPECT_THAT(ParseToyList("2_3_4/5_5"), SizeIs(1));
  EXPECT_EQ(ParseGeneratorList("2_2_0_0_3_0_0_50_0_0")[1].products[0].prob, 50);
}

TEST(LevelCodec, AMalformedRecordIsLoggedAndRefused) {
  using Record = GameInfoBase_Json;
  const GameInfo_Json sound = ParseLevelText("R G").record;
  EXPECT_TRUE(IsWellFormed(sound));
  // A row names a field through a pointer to member and gives the text that replaces it. Some
  // texts are malformed, others decode well but hold a value out of range, such as column 9 on a
  // board whose columns run from 0 to 8.
  const std::pair<std::string Record::*, std::string> kDamage[] = {
      {&Record::tile_data, sound.tile_data + "_"},
      {&Record::tile_data, TileDataObject{.positionY = -1}.Serialize()},
      {&Record::block_data, BlockDataObject{.positionX = 9}.Serialize()},
      {&Record::block_data, "AQAD"},
      {&Record::block_data, "not base 64!"},
      {&Record::block_data_add, "_________"},
      {&Record::drop_rate, sound.drop_rate + "&1^1^0:1"},
      {&Record::drop_rate, "1^1:1"},
      {&Record::collect_data, "1^1^0:40000"},
      {&Record::middle_data, "9_0_1"},
      {&Record::generate_data, "10_1_0_0_0_0_0_0_0_0"},
  };
  for (const auto& [field, text] : kDamage) {
    GameInfo_Json record = sound;
    record.*field = text;
    EXPECT_FALSE(IsWellFormed(record)) << text;
    // Exactly one error for each row also shows that TakeErrors empties the log; otherwise the
    // second row would find two.
    EXPECT_THAT(TestLog().TakeErrors(), SizeIs(1));
  }
}

TEST(LevelText, SymbolsBecomePieces) {
  using B = BlockType;
  using C = ColorType;
  using O = ObstacleType;
  using L = ObstacleLayerType;
  // The digit after a symbol is stored differently by kind. B2 and m2 keep their 2 in the last
  // member, w3 is stored there as 2, and t2 and c3 go into the layer as Pack_2 and Clay_3.
  const std::pair<const char*, BlockDataObject> kCases[] = {
      {".", {B::Normal, C::Random}},
      {"K-", {B::VerticalRocket, C::Pink}},
      {"@", {B::UFO, C::None}},
      {"G!", {B::None, C::Green, O::MagicPotion}},
      {"B2", {B::None, C::Blue, O::PocketBall, L::None, 0, 0, 2}},
      {"w3", {B::None, C::None, O::WoodBlock, L::None, 0, 0, 2}},
      {"t2", {B::None, C::None, O::TeddyBear, L::Pack_2}},
      {"n", {B::None, C::None, O::Nibs, L::Jandi_1}},
      {"R / cover / c3", {B::Normal, C::Red, O::None, L::Clay_3}},
      {"m2 = / = =", {B::None, C::None, O::Pumpkin, L::None, 0, 0, 2}},
  };
  for (const auto& [text, piece] : kCases) {
    EXPECT_EQ(ConvertTextToBlockDataObjectList(ParseLevelText(text).record.block_data).at(0), piece)
        << text;
  }
}

TEST(LevelText, AWholeLevelMovesWithItsOffset) {
  const LevelSource level = ParseLevelText(R"(
    moves 12 / stars 10 20 30 / hard turtle / offset 2,1
    goals bringdown 2  splash
    generator 3 tnt 20% max 4 shield 10%
    column 1 drops R d:1
    queue 2 G B*
      -  R  G
      y2 =  ~
      =  =  .
    floor / . s . / . . . / . . v
    gates / . . o1 / g3 . . / . . i1
    say First
      swap 1,0 2,0
    next
    goals toy 1 / settle
      . .
    say Title Page / show jack)",
                                           7);

  const auto cells = ConvertTextToTileDataObjectList(level.record.tile_data);
  // The hole in the corner has no entry, which leaves eight of the nine cells. The first entry is
  // column 1, row 0 of the text, and the offset 2,1 moves it to 3,1.
  ASSERT_THAT(cells, SizeIs(8));
  EXPECT_EQ(cells[0], (TileDataObject{TileType::Splash_Tile, TopLayerType::None, 3, 1, 0, true}));
  // The exit of a warp is fed through the warp, so it is no drop start point although it tops its
  // column.
  EXPECT_EQ(cells[1],
            (TileDataObject{TileType::Tile_Normal, TopLayerType::Warp_End, 4, 1, 1, false}));
  // Pieces are listed by rows: R, G, y2 and then the first equals sign, which is stored as a part
  // of the yarn.
  EXPECT_EQ(ConvertTextToBlockDataObjectList(level.record.block_data)[3].obstacleType,
            ObstacleType::YarnNear);
  // The offset moves columns too, so what the text says of column 1 is found in column 3.
  EXPECT_THAT(ParseDropBlockString(level.record.drop_rate)[3], SizeIs(2));
  // The queue of column 2 moves to column 4, and B* is second in it, hence row 1.
  EXPECT_EQ(
      ConvertTextToExtraBlockDataObjectList(level.record.block_data_add)[1][4].value().blockType,
      BlockType::TNT);
  // Splash is written without a number; its count of 6 is worked out from the board.
  EXPECT_EQ(level.record.collect_data, "0^-1^7:2_0^-1^8:6");
  // The generator's number is followed by three kinds, three limits and three chances. The tnt
  // gives 5, 4 and 20, the shield gives 7, 0 for no limit and 10, and the third place stays empty.
  EXPECT_EQ(level.record.generate_data, "3_5_7_0_4_0_0_20_10_0");
  EXPECT_EQ(level.record.game_mode, 3);
  EXPECT_EQ(level.hard.value().best_iid, 7);

  ASSERT_THAT(level.subBoards, SizeIs(1));
  // The main board counts as 1, so the first board after it has order 2.
  EXPECT_EQ(level.subBoards[0].order, 2);
  EXPECT_TRUE(level.subBoards[0].is_drop);
  ASSERT_THAT(level.tutorial, SizeIs(2));
  EXPECT_EQ(level.tutorial[0].move_position, "3_1^4_1");
  EXPECT_EQ(level.tutorial[0].coordination, "3_1^4_1");
  EXPECT_EQ(level.tutorial[0].is_action, 1);
  // The level number 7 leads the id and the step's order ends it: 7 times 100000 plus 1.
  EXPECT_EQ(level.tutorial[1].gid, 700001);
  EXPECT_EQ(level.tutorial[1].order, 1);
  // Spaces in the spoken text are stored as carets.
  EXPECT_EQ(level.tutorial[1].text_key, "Title^Page");
}

TEST(LevelText, ABadLevelIsRefusedWithItsLineAndReason) {
  // The reason need only be a part of the message. In the offset case the second piece would land
  // in column 9, one past the last; in the wood case the goal asks for two blocks where the board
  // has one.
  const std::pair<const char*, const char*> kCases[] = {
      {"R Z", "no piece"},
      {"R R / G", "first has 2"},
      {"R R / offset 8,0", "does not fit"},
      {"R / movse 3", "no keyword"},
      {"R / stars 5 4 6", "must not fall"},
      {"R / goals red 1 red 1 red 1 red 1", "at most four"},
      {"w / goals wood 2", "the board has 1"},
      {"w / goals jack 1", "never has"},
      {"R1 j / goals bubble 1", "never has"},
      {"R / goals pink 2", "never drops"},
      {".!", "fixed colour"},
      {"y = / = R", "2 x 2"},
      {"R =", "part of nothing"},
      {"R / ~", "cell below"},
      {"R / floor / 3", "no floor"},
      {"R1 G3", "ball 2 is missing"},
      {"R G / gates / i1 .", "one way out"},
      {"R G / gates / i1 o1 / next / goals red 1 / R G / gates / i1 o1", "used twice"},
      {"R / gates / g2", "generator 2"},
      {"R / toy 1x1 0,0", "needs sand"},
      {". R / say Key / swap 0,0 1,0", "fixed colours"},
      {"drops R G B / R R . G G / - - B - - / - - B - -", "every colour"},
  };
  for (const auto& [text, reason] : kCases) {
    try {
      ParseLevelText(std::string("moves 5 / stars 1 2 3 / goals red 1\n") + text, 1,
                     LevelChecks::Strict);
      ADD_FAILURE() << "accepted: " << text;
    } catch (const LevelTextError& error) {
      EXPECT_THAT(error.what(), HasSubstr(reason)) << text;
      EXPECT_EQ(error.line, 2) << text;
    }
  }
}

}  // namespace
