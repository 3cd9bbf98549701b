/*
 * Installs a level, loads the real play scene on it, and then drives it by touches and reads it
 * through the game's singletons. PlayedLevel puts the level data in place before the scene loads.
 * A swipe or tap does not wait for what it sets off, so a test calls UntilAtRest before it reads a
 * settled board. That wait polls the timeline event and the flags that hold a turn, and throws
 * with a picture of the board when the game gets stuck. As the state lives in singletons, the free
 * functions speak of whichever level is loaded.
 */
#include "support/play.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/records/level_record.h"
#include "core/records/user_records.h"
#include "features/events/one_clear/fx_one_try_booster.h"
#include "net/network_manager.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/level_text.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/position_type.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/score_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "support/sign_in.h"

namespace {

// Records are placed by number, counting from 1, so gid must be at least 1. The list only grows:
// gid 200 in an empty list makes 200 entries, of which the first 199 are default ones.
template <class Record>
void PutInList(std::vector<Record>& list, const Record& record) {
  list.resize(std::max<std::size_t>(list.size(), record.gid));
  list[record.gid - 1] = record;
}

void InstallTreasureLevel(const LevelSource& level) {
  tBoxGameInfo_Json record;
  // Assigning through the base copies just the fields that both record types share; the three
  // below have to be carried over by hand.
  static_cast<GameInfoBase_Json&>(record) = level.record;
  record.star_point = level.record.star_point_1;
  record.moves = level.record.moves;
  record.is_drop = level.record.is_drop;
  PutInList(NetworkManager::tBoxlevelInfoList(), record);
  NetworkManager::tBoxsubLevelInfo() = level.subBoards;
  Globals().isTreauseLevel = true;
  Globals().NowPlayTreasureLevel = record.gid;
}

std::string SymbolAt(DataPos cell) {
  if (!TileAt(cell)) return "-";
  if (!BlockAt(cell)) return "_";
  const HexaObjectAttribute& piece = BlockAt(cell)->hexaObjectAttribute;
  if (piece.obstacleType != ObstacleType::None) return "#";
  if (piece.blockType == BlockType::UFO) return "@";
  if (!IsRealColor(piece.colorType)) return "?";
  // Indexed by the value of the block type, as the letters below are by that of the colour, so
  // both must follow the order of the enums: colour 1 with block type 5 reads "R*".
  constexpr const char* kMarks[] = {"", "", ">", "|", "-", "*", "+"};
  return std::string(1, " ROYGBPK"[static_cast<int>(piece.colorType)]) +
         kMarks[static_cast<int>(piece.blockType)];
}

std::string BoardAsText() {
  DataPos last;
  for (const DataPos cell : kCellsByRow) {
    // Cells come row by row, so the last tile seen has the greatest y, while x needs a maximum
    // over all rows. Two rows of four tiles give {3, 1}, and cells beyond that are left out of the
    // text.
    if (TileAt(cell)) last = {std::max(last.x, cell.x), cell.y};
  }
  std::string grid;
  for (const DataPos cell : kCellsByRow) {
    if (cell.x > last.x || cell.y > last.y) continue;
    grid += (cell.x > 0 ? " " : cell.y > 0 ? " / " : "") + SymbolAt(cell);
  }
  return grid;
}

bool IsEvent(EventType event) { return TimelineManager::Instance()->Is(event); }

}  // namespace

void InstallLevel(const LevelSource& level, bool isTreasure) {
  constexpr int kTreasureHunter = 200;
  GameDataManager::Instance()->SetOfflineGameData();
  GameLevelDataContainer levels{.subGameList = level.subBoards};
  PutInList(levels.gameRankList, level.record);
  GameDataManager::SetLevelData(std::move(levels));
  NetworkManager::tutorialList() = level.tutorial;
  // A treasure level's own number goes to NowPlayTreasureLevel instead, and the player stands at
  // level 200 meanwhile.
  NetworkManager::userInfo()->game_level = Globals().NowPlayLevel =
      isTreasure ? kTreasureHunter : level.record.gid;
  // Every level is played to its very end.
  std::erase_if(NetworkManager::gameOptionList(),
                [](const auto& option) { return option.option_id.starts_with("skip_"); });
  if (isTreasure) InstallTreasureLevel(level);
}

LevelSource Board(std::string_view text, int number) { return ParseLevelText(text, number); }

Vec2 ScreenPositionOf(DataPos cell) {
  return CreateManager::Instance()->LiveBlocks().ScreenTransform().Apply(
      ObjectUtils::GetPos(cell.x, cell.y));
}

// ReadyInput alone is not enough: a fall, a pending special, a held turn, an active item or a
// booster still in flight each make the answer false.
bool IsAwaitingMove() {
  const Ref<GameManager> game = GameManager::Instance();
  const bool isBoosterFlying = std::ranges::any_of(
      GameEffectPool().SpawnedNodes(),
      [](const Ref<Node>& effect) { return effect->Get<FxOneTryBooster>() && IsTweening(effect); });
  return IsEvent(EventType::ReadyInput) && Globals().INGAME_STATE == GameGlobalData::GAME_PLAY &&
         !Globals().isCheckingTurn && !Globals().isDropStart && game->specialBlockCount == 0 &&
         !InputManager::Instance()->isItemActive && !isBoosterFlying;
}

bool IsLevelWon() { return IsEvent(EventType::GameSuccessEnd); }

bool IsLevelOver() {
  return IsLevelWon() || IsEvent(EventType::GameFailEnd) || IsEvent(EventType::Shuffle_Fail);
}

void WaitForRest(Game& game) {
  // An event is answered a frame after it is raised, and the answer may set things moving again.
  constexpr int kCalmFrames = 3;
  int calm = 0;
  // One restless frame sets the count back to 0: calm, calm, moving, calm counts 1, 2, 0, 1, and
  // three in a row are needed.
  if (game.RunUntil(
          [&] { return (calm = IsAwaitingMove() || IsLevelOver() ? calm + 1 : 0) >= kCalmFrames; }))
    return;
  throw std::runtime_error(fmt::format(
      "stuck at {} (falling {}, specials {}, turn held {}): {}",
      TimelineManager::NameOf(TimelineManager::Instance()->currentEventTypeRxProp.Get()),
      Globals().isDropStart, GameManager::Instance()->specialBlockCount, Globals().isCheckingTurn,
      BoardAsText()));
}

PlayedLevel::PlayedLevel(const LevelSource& level, const PlayOptions& options)
    : Game({.seed = options.seed, .screenSize = options.screenSize}) {
  device->isOnline = options.isOnline || options.isSignedIn;
  if (options.isSignedIn) SignIn(*this);
  // The order matters: installing overwrites the signed-in player's game_level, and prepare can
  // then adjust what both steps have set up before the scene loads.
  InstallLevel(level, options.isTreasure);
  if (options.prepare) options.prepare();
  Load("GamePlay");
  if (options.waitsForFirstTurn) UntilAtRest();
}

PlayedLevel& PlayedLevel::Swipe(DataPos from, PositionType direction) {
  return Swipe(from, from + direction);
}

PlayedLevel& PlayedLevel::Swipe(DataPos from, DataPos to) {
  Drag(ScreenPositionOf(from), ScreenPositionOf(to), 1);
  return *this;
}

PlayedLevel& PlayedLevel::TapCell(DataPos cell) {
  TapAt(ScreenPositionOf(cell));
  return *this;
}

PlayedLevel& PlayedLevel::Arm(int itemId) {
  GlobalDataManager& board = *GlobalDataManager::Instance();
  HintManager::Instance()->StopHint();
  GameManager::Instance()->SetItemUse(true, itemId);
  // Each flag is set from a comparison, so arming a second item clears the first one's flag, and
  // an id outside these five leaves all of them false.
  board.isPunchGunButton = itemId == ItemId::kPunchGun;
  board.isSapButton = itemId == ItemId::kSandShovel;
  board.isDartButton = itemId == ItemId::kCrossDart;
  board.isNetButton = itemId == ItemId::kNetGun;
  board.isScssorsButton = itemId == ItemId::kScissors;
  Globals().isUseInGameItem = true;
  return *this;
}

PlayedLevel& PlayedLevel::UntilAtRest() {
  WaitForRest(*this);
  return *this;
}

HexaObjectAttribute PlayedLevel::At(int x, int y) const {
  const Ref<HexaObject> piece = BlockAt({x, y});
  return piece ? piece->hexaObjectAttribute : HexaObjectAttribute{};
}

TileType PlayedLevel::FloorAt(int x, int y) const {
  const Ref<TileObject> tile = TileAt({x, y});
  return tile ? tile->tileObjectAttribute.tileType : TileType::Blank;
}

// Cells without a piece give default attributes, so asking for None counts them as well.
int PlayedLevel::Count(BlockType kind) const {
  return static_cast<int>(std::ranges::count(
      kCellsByRow, kind, [this](DataPos cell) { return KindAt(cell.x, cell.y); }));
}

int PlayedLevel::Count(ObstacleType kind) const {
  return static_cast<int>(std::ranges::count(
      kCellsByRow, kind, [this](DataPos cell) { return ObstacleAt(cell.x, cell.y); }));
}

std::string PlayedLevel::Grid() const { return BoardAsText(); }

int PlayedLevel::MovesLeft() const { return MoveManager::Instance()->moveCount; }
int PlayedLevel::Score() const { return ScoreManager::Instance()->currentScore; }
int PlayedLevel::GoalLeft(int slot) const { return GoalManager::Instance()->colCount.at(slot); }
