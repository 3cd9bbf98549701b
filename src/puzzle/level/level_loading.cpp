// Finding the record of the chosen level, and putting it on the board.
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>

#include "core/board/level_parts.h"
#include "core/game_global_data.h"
#include "core/records/level_record.h"
#include "engine/log.h"
#include "engine/record.h"
#include "engine/strings.h"
#include "net/network_manager.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/level_check.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"

namespace {

using MapToolFields = std::map<std::string, std::string, std::less<>>;

template <class Record>
const Record& Numbered(const std::vector<Record>& levels, int number) {
  // Levels count from 1, so level 1 is the first entry. Zero, negative numbers and numbers past
  // the end throw, and an empty list refuses every number.
  if (number < 1 || number > std::ssize(levels)) throw LevelFormatError("there is no such level");
  return levels[number - 1];
}

// Lets treasure levels run through the same loading code as map levels. Their single star
// threshold fills all three, and fields that a treasure record lacks keep their defaults.
GameInfo_Json AsMapLevel(const tBoxGameInfo_Json& treasure) {
  GameInfo_Json level;
  static_cast<GameInfoBase_Json&>(level) = treasure;
  level.star_point_1 = level.star_point_2 = level.star_point_3 = treasure.star_point;
  level.moves = treasure.moves;
  level.is_drop = treasure.is_drop;
  return level;
}

// The level editor nests its fields as it pleases, and writes numbers as texts.
void accessData(const Json& obj, MapToolFields& gameData) {
  // Ends the recursion at plain values. It also stops at once for text that is not JSON, as the
  // parser then returns a discarded value.
  if (!obj.is_structured()) return;
  for (const auto& [key, value] : obj.items()) {
    // Of several fields with the same name the first one met stays, because emplace does not
    // overwrite. Strings that stand directly in an array have no name and are passed over.
    if (obj.is_object() && value.is_string()) gameData.emplace(key, value.get<std::string>());
    accessData(value, gameData);
  }
}

GameInfo_Json ReadMapToolLevel(const std::string& json) {
  MapToolFields gameData;
  // Parsing is told not to throw. Unreadable text leaves the map empty, and the first lookup below
  // then reports that block_data is missing.
  accessData(Json::parse(json, nullptr, false), gameData);
  const auto text = [&](std::string_view key) {
    const auto field = gameData.find(key);
    if (field == gameData.end()) throw LevelFormatError(fmt::format("{} is missing", key));
    return field->second;
  };
  const auto number = [&](std::string_view key) {
    const std::optional<int> value = ParseInt(text(key));
    if (!value) throw LevelFormatError(fmt::format("{} is not a number", key));
    return *value;
  };
  GameInfo_Json level;
  level.block_data = text("block_data");
  level.tile_data = text("tile_data");
  level.drop_rate = text("drop_rate");
  level.block_data_add = text("block_data_add");
  level.collect_data = text("collect_data");
  level.middle_data = text("middle_data");
  // The square brackets yield an empty text if the field is absent, which makes this one optional
  // where text() would throw.
  level.random_data = gameData["random_data"];
  // Every value other than a plain 0 switches dropping on.
  level.is_drop = text("is_drop") != "0";
  level.moves = number("moves");
  if (gameData.contains("moves_crystal")) level.moves_crystal = number("moves_crystal");
  level.game_mode = number("game_mode");
  level.star_point_1 = number("star_point_1");
  level.star_point_2 = number("star_point_2");
  level.star_point_3 = number("star_point_3");
  return level;
}

GameInfo_Json ChosenLevel() {
  const int number = GamePlay::LevelNumber();
  // A level from the editor takes precedence over both lists, whatever number was chosen.
  if (!Globals().mapToolData.empty()) return ReadMapToolLevel(Globals().mapToolData);
  if (Globals().isTreauseLevel)
    return AsMapLevel(Numbered(NetworkManager::tBoxlevelInfoList(), number));
  return Numbered(NetworkManager::levelInfoList(), number);
}

// In their order. Of two records for one board the first counts.
std::vector<SubGameInfo_Json> FurtherBoardsOf(int level) {
  std::vector<SubGameInfo_Json> boards;
  const auto& records = Globals().isTreauseLevel ? NetworkManager::tBoxsubLevelInfo()
                                                 : NetworkManager::subLevelInfo();
  for (const SubGameInfo_Json& record : records) {
    // Compares with the boards already taken for this level, so records of other levels do not
    // count as repeats. Orders 2, 1, 2 keep the first 2 and the 1, and sorting then gives 1, 2.
    const bool isRepeat = std::ranges::count(boards, record.order, &SubGameInfo_Json::order) > 0;
    if (record.gid == level && !isRepeat) boards.push_back(record);
  }
  std::ranges::sort(boards, {}, &SubGameInfo_Json::order);
  return boards;
}

struct Boards {
  GameInfo_Json first;
  std::vector<SubGameInfo_Json> further;
};

// Throws if they cannot be built.
Boards CheckedBoards() {
  Boards boards{.first = ChosenLevel()};
  // A level is found by its place in the list, and its further boards by that number.
  boards.first.gid = GamePlay::LevelNumber();
  // A level from the editor stands alone, since the server's further boards belong to a different
  // level with that number.
  if (Globals().mapToolData.empty()) boards.further = FurtherBoardsOf(boards.first.gid);
  if (const auto fault = FindLevelFault(boards.first, boards.further))
    throw LevelFormatError(*fault);
  return boards;
}

}  // namespace

// Runs the same checks as LoadLevel and throws the boards away, so it can be asked before anything
// on the screen changes.
bool GamePlay::CanBuildLevel() {
  try {
    CheckedBoards();
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

bool GamePlay::LoadLevel() {
  try {
    // The checks run before any state is touched, so a fault found here leaves the current board
    // as it was.
    Boards boards = CheckedBoards();
    subLevels = std::move(boards.further);
    LoadMapDataToShow(boards.first);
    CheckForSubLevel();
    return true;
  } catch (const std::exception& fault) {
    LogError("[PLAY] Level {} cannot be built: {}", LevelNumber(), fault.what());
    return false;
  }
}

// The order matters. GameStart copies the move count and reads the game mode, so both are set
// before it, and the anchor is shifted before the tiles are made. The goals need the collect list,
// which is therefore filled just before their Init.
void GamePlay::LoadMapDataToShow(const GameInfo_Json& level) {
  GameGlobalData& globals = Globals();
  const Ref<GameManager> game = GameManager::Instance();
  const auto pieces = DataParsingManager::ConvertTextToBlockDataObjectList(level.block_data);
  const auto tiles = DataParsingManager::ConvertTextToTileDataObjectList(level.tile_data);
  StringToGenerateData(level.generate_data);
  CheckBoradSize(tiles);
  game->QueueExtraPieces(level.block_data_add);
  GlobalDataManager::Instance()->isStartDropBlock = level.is_drop;
  // A crystal level may bring its own move count. With 20 moves and 15 for crystal, a challenge
  // starts with 15; if the crystal value is 0, it starts with 20.
  const bool hasOwnMoves = globals.isChallenge && level.moves_crystal > 0;
  MoveManager::Instance()->moveCount = hasOwnMoves ? level.moves_crystal : level.moves;
  globals.star_point_1 = level.star_point_1;
  globals.star_point_2 = level.star_point_2;
  globals.star_point_3 = level.star_point_3;
  globals.GAME_MODE = level.game_mode;
  bringDownMaxCount = level.bringdown_count;

  game->GameStart(pieces, tiles, level.drop_rate);
  MoveManager::Instance()->InitMoveCount();
  ScoreManager::Instance()->Init();
  game->SettingMiddleLayer(level.middle_data);
  globals.collectList = DataParsingManager::ConvertCollectObjectString(level.collect_data);
  GoalManager::Instance()->Init(globals.collectList);
  UIManager::Instance()->BotUIInit();
  UIManager::Instance()->InitPositions();
}

void GamePlay::StringToGenerateData(std::string_view datas) {
  // Writes over the entries from the start without growing the container, so the parsed list must
  // fit into it.
  std::ranges::copy(DataParsingManager::ParseGeneratorList(datas), genObjectList.begin());
}

// Centres the columns that the level uses.
void GamePlay::CheckBoradSize(const std::vector<TileDataObject>& tiles) {
  constexpr int kLastColumn = kBoardSize - 1;
  // The limits start crossed over, so the first tile counted sets both. If no tile counts, they
  // cancel out below and the board is not shifted.
  int minX = kLastColumn;
  int maxX = 0;
  for (const TileDataObject& tile : tiles) {
    if (tile.AsksForDefaultEntries()) continue;
    minX = std::min(minX, tile.positionX);
    maxX = std::max(maxX, tile.positionX);
  }
  // With a last column of 8 and columns 2 to 7 in use, the term is (8 - 2 - 7) / 2, so the anchor
  // changes by 0.5. A level of full width gives 0. The shift is relative to the anchor's present
  // value, so it must be applied once per level.
  GlobalDataManager::Instance()->TilePosAnchor_X -=
      static_cast<float>(kLastColumn - minX - maxX) / 2;
}

void GamePlay::CheckBringDownTrigger() {
  if (Globals().GAME_MODE == GameGlobalData::GAME_BRINGDOWN) {
    for (const Ref<TileObject>& tile : GlobalDataManager::Instance()->TileDataList) {
      // The list can hold empty entries, so each tile is tested before use.
      if (tile && tile->Is(TileType::Bringdown_Tile)) tile->SetBringDownTrigger();
    }
  }
  GameManager::Instance()->StartObstacleIdles();
}
