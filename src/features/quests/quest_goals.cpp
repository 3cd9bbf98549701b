/*
 * Answers from one table, kGoals, which counter tracks a goal, which icons show it and which
 * levels can advance it. QuestGoal::Of finds the row, CheckGoal runs the row's level test, and
 * FindLevelForGoal repeats that test from the player's level downwards. The tests for pieces,
 * covers, sand and drops share Lists, which decodes one text of a level's record and searches the
 * result. No answer is kept here, so each test decodes its text afresh.
 */
#include "features/quests/quest_goals.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/player_state.h"
#include "puzzle/board/data_parsing_manager.h"

namespace {

using namespace DataParsingManager;

// In the star points that GetStarPoint returns for a level.
constexpr int kGold = 3;

// Whether one of the things that a text of the level's record lists passes the test.
template <class Decoder, class Test>
bool Lists(int level, std::string GameInfoBase_Json::* text, Decoder decode, Test test) {
  // The field is passed as a pointer to member, so one function serves block_data, tile_data and
  // drop_rate. A level without a record has no text to decode and fails the test.
  const GameInfo_Json* record = GameDataManager::FindLevel(level);
  try {
    return record && std::ranges::any_of(decode(record->*text), test);
  } catch (const LevelFormatError&) {
    // A text that can't be decoded counts as holding nothing, so one bad level is passed over and
    // the search in FindLevelForGoal goes on to the next.
    return false;
  }
}

// Looks at the pieces the level's block_data lists, not at what may drop in during play.
template <class Test>
bool HasPiece(int level, Test test) {
  return Lists(level, &GameInfoBase_Json::block_data, ConvertTextToBlockDataObjectList, test);
}

// The kind is a template argument and not a parameter, so that each instance is a plain function
// of the level and fits the levelTest pointer in the table. HasCover and Drops are templates for
// the same reason.
template <ObstacleType kind>
bool Has(int level) {
  return HasPiece(level, [](const BlockDataObject& piece) { return piece.obstacleType == kind; });
}

// Tests the layer on a piece, not the piece itself. It takes a predicate instead of one value, so
// a cover made up of several layer types can share a row.
template <bool (*isKind)(ObstacleLayerType)>
bool HasCover(int level) {
  return HasPiece(level,
                  [](const BlockDataObject& piece) { return isKind(piece.obstacleLayerType); });
}

// A single layer type, wrapped in a function because HasCover expects a predicate.
constexpr bool IsBubble(ObstacleLayerType layer) { return layer == ObstacleLayerType::Bubble; }

// One column that can drop the colour is enough. An entry with a rate of 0 doesn't count, so a
// level that lists red at 0 in every column fails Drops<ColorType::Red>. Pieces of the colour that
// merely lie on the board at the start are not considered.
template <ColorType color>
bool Drops(int level) {
  return Lists(level, &GameInfoBase_Json::drop_rate, ParseDropBlockString,
               [](const DropPoint& column) {
                 return std::ranges::any_of(column, [](const DropRateObject& drop) {
                   return drop.dropRate > 0 && drop.dropObjectType.colorType == color;
                 });
               });
}

// Either of the two sand tile types will do, and one such cell is enough.
bool HasSand(int level) {
  return Lists(level, &GameInfoBase_Json::tile_data, ConvertTextToTileDataObjectList,
               [](const TileDataObject& cell) {
                 return cell.tileType == TileType::Sand_Tile_Lv1 ||
                        cell.tileType == TileType::Sand_Tile_Lv2;
               });
}

// Decided by the level's mode alone, with no text to decode, so it needs no guard against a format
// error.
bool HasBoats(int level) {
  const GameInfo_Json* record = GameDataManager::FindLevel(level);
  return record && record->game_mode == GameGlobalData::GAME_BRINGDOWN;
}

// Exact equality on purpose: a level with 2 points hasn't reached gold, and one with 4 is already
// past it. The answer changes with the player's results, unlike that of the tests which read the
// level's record.
bool AwaitsCrystal(int level) { return GameDataManager::Instance()->GetStarPoint(level) == kGold; }

// For the kinds that no level can hold.
bool Nowhere(int /*level*/) { return false; }

// These five paths recur in the rows for creating, pairing and removing specials, so a renamed
// picture is changed in one place.
constexpr const char* kRocket = "pieces/rocket_column@red";
constexpr const char* kBoomerang = "pieces/boomerang@green";
constexpr const char* kTnt = "pieces/tnt@purple";
constexpr const char* kTurtle = "items/booster_turtle";
constexpr const char* kUfo = "pieces/ufo";

using Q = QuestCounters;
using Kind = ObstacleType;

// clang-format off
constexpr QuestGoal kGoals[] = {
    {1,  nullptr,                              "quests/levels"},
    {2,  &Q::quest_red_block_remove,           "pieces/red",    "", Drops<ColorType::Red>},
    {3,  &Q::quest_orange_block_remove,        "pieces/orange", "", Drops<ColorType::Orange>},
    {4,  &Q::quest_yellow_block_remove,        "pieces/yellow", "", Drops<ColorType::Yellow>},
    {5,  &Q::quest_green_block_remove,         "pieces/green",  "", Drops<ColorType::Green>},
    {6,  &Q::quest_blue_block_remove,          "pieces/blue",   "", Drops<ColorType::Blue>},
    {7,  &Q::quest_purple_block_remove,        "pieces/purple", "", Drops<ColorType::Purple>},
    {8,  &Q::quest_rocket_create,              kRocket},
    {9,  &Q::quest_boomerang_create,           kBoomerang},
    {10, &Q::quest_tnt_create,                 kTnt},
    {11, &Q::quest_turtle_create,              kTurtle},
    {12, &Q::quest_ufo_create,                 kUfo},
    {13, &Q::quest_rocket_rocket_create,       kRocket,    kRocket},
    {14, &Q::quest_rocket_boomerang_create,    kRocket,    kBoomerang},
    {15, &Q::quest_rocket_tnt_create,          kRocket,    kTnt},
    {16, &Q::quest_rocket_turtle_create,       kRocket,    kTurtle},
    {17, &Q::quest_rocket_ufo_create,          kRocket,    kUfo},
    {18, &Q::quest_boomerang_boomerang_create, kBoomerang, kBoomerang},
    {19, &Q::quest_boomerang_tnt_create,       kBoomerang, kTnt},
    {20, &Q::quest_boomerang_turtle_create,    kBoomerang, kTurtle},
    {21, &Q::quest_boomerang_ufo_create,       kBoomerang, kUfo},
    {22, &Q::quest_tnt_tnt_create,             kTnt,       kTnt},
    {23, &Q::quest_tnt_turtle_create,          kTnt,       kTurtle},
    {24, &Q::quest_tnt_ufo_create,             kTnt,       kUfo},
    {25, &Q::quest_turtle_turtle_create,       kTurtle,    kTurtle},
    {26, &Q::quest_turtle_ufo_create,          kTurtle,    kUfo},
    {27, &Q::quest_ufo_ufo_create,             kUfo,       kUfo},
    {28, &Q::quest_topspin_remove,             "obstacles/spring",    "", Nowhere},
    {29, &Q::quest_jack_remove,                "obstacles/jack_icon", "", Has<Kind::JackInTheBox>},
    {30, &Q::quest_pocketball_remove,          "obstacles/pocket_ball_icon", "", Has<Kind::PocketBall>},
    {31, nullptr,                              "quests/levels",       "", HasBoats},
    {32, &Q::quest_paperflight_remove,         "quests/sand",         "", HasSand},
    {33, &Q::quest_colorpaperflight_remove,    "play/paper_plane",    "", Nowhere},
    {34, &Q::quest_tick_remove,                "quests/rope",         "", HasCover<IsClay>},
    {35, &Q::quest_legoblock_remove,           "obstacles/brick_1",   "", Has<Kind::WoodBlock>},
    {36, &Q::quest_pack_remove,                "pieces/pack_3",       "", HasCover<IsPack>},
    {37, &Q::quest_bear_remove,                "pieces/teddy_bear",   "", Has<Kind::TeddyBear>},
    {38, &Q::quest_3move_use,                  "items/booster_rocket"},
    {39, &Q::quest_ufo_use,                    "items/booster_ufo"},
    {40, &Q::quest_turtle_use,                 "items/booster_tnt"},
    {41, &Q::quest_punchgun_use,               "items/punch_gun"},
    {42, &Q::quest_sandshovel_use,             "items/shovel"},
    {43, &Q::quest_crossdart_use,              "items/dart"},
    {44, &Q::quest_netgun_use,                 "items/net_gun"},
    {45, &Q::quest_over_mypoint},
    {46, &Q::quest_over_friends_point},
    {47, &Q::quest_random_remove,              "icons/gift",          "", Nowhere},
    {48, &Q::quest_shiled_remove,              "obstacles/shield",    "", Has<Kind::Shield>},
    {49, &Q::quest_gold_trophy,                "icons/trophy_gold"},
    {50, &Q::quest_cristal_trophy,             "icons/trophy_crystal", "", AwaitsCrystal},
    {51, &Q::quest_bubble_remove,              "pieces/bubble_icon",  "", HasCover<IsBubble>},
    {52, nullptr,                              "quests/levels"},
    {53, &Q::quest_scissors_use,               "items/scissors"},
    {54, &Q::quest_bunny_remove,               "obstacles/nibs",      "", Has<Kind::Nibs>},
    {55, &Q::quest_jandi_remove,               "obstacles/grass_3",   "", HasCover<IsGrass>},
    {56, &Q::quest_rocket_remove,              kRocket},
    {57, &Q::quest_boomerang_remove,           kBoomerang},
    {58, &Q::quest_tnt_remove,                 kTnt},
    {59, &Q::quest_turtle_remove,              kTurtle},
    {60, &Q::quest_ufo_remove,                 kUfo},
    {61, &Q::quest_pink_block_remove,          "pieces/pink",   "", Drops<ColorType::Pink>},
    {64, &Q::quest_button_remove},
    {65, &Q::quest_popcorn_remove},
};
// clang-format on

}  // namespace

// A linear search by id, so the rows need no order and may have gaps: 62 has no row and gives the
// default, with id 0, no counter and empty icons. The row is returned as a copy.
QuestGoal QuestGoal::Of(int id) {
  const QuestGoal* goal = std::ranges::find(kGoals, id, &QuestGoal::id);
  return goal == std::end(kGoals) ? QuestGoal{} : *goal;
}

// A row without a test passes on any level.
bool CheckGoal(int goal, int level) {
  const auto test = QuestGoal::Of(goal).levelTest;
  return !test || test(level);
}

int FindLevelForGoal(int goal) {
  // The start is capped at the last level of the game: with game_level 120 and a maximum of 100
  // the search begins at 100. If the player is at 40 and the nearest match is 35, six levels are
  // tested and 35 is returned. A goal without a test stops at the first.
  int level = std::min(PlayerState::userInfo()->game_level, Globals().GameMaxLevel);
  while (level > 0 && !CheckGoal(goal, level)) --level;
  return level;
}
