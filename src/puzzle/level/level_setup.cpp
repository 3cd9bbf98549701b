// From a level's record to a board: its cells and pieces, the refill's bags and the colours left to
// chance.
#include <algorithm>
#include <utility>

#include "core/board/level_parts.h"
#include "core/game_global_data.h"
#include "core/game_utils.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/hexa_object.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/tutorial_manager.h"

namespace {

constexpr float kSmallBoardScale = 1.1f;
// Entries that AddDropColoList puts into every column's bag for the new colour.
constexpr int kAddedColorWeight = 20;
// The order decides which colour AddDropColoList brings in: the first one that the level does not
// use yet.
constexpr ColorType kColors[] = {ColorType::Red,   ColorType::Orange, ColorType::Yellow,
                                 ColorType::Green, ColorType::Blue,   ColorType::Purple,
                                 ColorType::Pink};

template <class T>
bool Holds(const std::vector<T>& list, const T& value) {
  return std::ranges::find(list, value) != list.end();
}

// Where every colour makes a match the last one stays, and the first cascade takes it.
void ColorWithoutMatch(HexaObject& piece, std::vector<ColorType> colors) {
  // The list is a copy, so shuffling it leaves the level's own colours in their order.
  GameUtils::Shuffle(colors);
  for (const ColorType color : colors) {
    // The match test looks at the board, so the piece has to wear the colour before it can be
    // tried.
    piece.hexaObjectAttribute.colorType = color;
    piece.ChangeColor(color);
    if (!ObjectUtils::isStreak_1(piece.Cell().x, piece.Cell().y)) return;
  }
}

}  // namespace

// The steps build on each other. Old colours are forgotten first, because SettingDropRate appends
// to those lists. The pieces must be on the board before SettingMode looks for pockets, and the
// drop rates must be read before SettingDoNotMatch, which draws from the colours they name.
void GameManager::GameStart(const std::vector<BlockDataObject>& resultBlockDataList,
                            const std::vector<TileDataObject>& resultTileDataList,
                            const std::string& dropRateData) {
  givenMoveCount = MoveManager::Instance()->moveCount;
  JackBlockList.clear();
  ForgetBoardColors();
  SetNextMapInit();
  GlobalDataManager::Instance()->BlockDataList.Clear();
  CreateManager::Instance()->SetBackgroundTiles(resultTileDataList);
  CreateManager::Instance()->SetBlocks(resultBlockDataList);
  SettingMode();
  SettingDropRate(dropRateData);
  SettingDoNotMatch();
  if (!Globals().isTreauseLevel)
    TutorialManager::Instance()->firstCheckTutorial(Globals().NowPlayLevel);
  SetBringDownMode();
  SetBringDownCount();
}

void GameManager::ForgetBoardColors() {
  Globals().dropAbleColor.clear();
  Globals().randomColorList.clear();
}

void GameManager::SetNextMapInit() { GlobalDataManager::Instance()->TileDataList.Clear(); }

void GameManager::QueueExtraPieces(const std::string& blockDataAdd) {
  // A level without extra pieces leaves the queue as it is; only a new list replaces it.
  if (blockDataAdd.empty()) return;
  dropAddList = {};
  for (const QueuedRow& row :
       DataParsingManager::ConvertTextToExtraBlockDataObjectList(blockDataAdd)) {
    for (std::size_t column = 0; column < row.size(); ++column) {
      // Gaps in a row are skipped, so the pieces of a column close up. If the first row fills only
      // column 0 and the second fills both, column 0 queues two pieces and column 1 just one.
      if (const auto& piece = row[column]) {
        dropAddList.at(column).push_back(
            {piece->blockType, piece->colorType, piece->obstacleType, piece->modeIndex});
      }
    }
  }
}

void GameManager::SettingMode() {
  poketIndex = 0;
  PocketList.clear();
  for (const DataPos cell : kCellsByColumn) {
    const Ref<HexaObject> piece = BlockAt(cell);
    if (piece && piece->hexaObjectAttribute.obstacleType == ObstacleType::PocketBall) {
      PocketList.push_back(piece);
    }
  }
  // Comes after the scan, once the list of pockets is complete.
  SetPoketIndex();
}

void GameManager::SettingDropRate(const std::string& dropRateData) {
  dropPointList = DataParsingManager::ParseDropBlockString(dropRateData);
  GetRandomBlockList.clear();
  isBringLineDown = {};
  std::vector<ColorType>& levelColors = Globals().randomColorList;
  for (std::size_t column = 0; column < dropPointList.size(); ++column) {
    auto& bag = GetRandomBlockList.emplace_back();
    auto& columnColors = Globals().dropAbleColor.emplace_back();
    for (const auto& [kind, weight] : dropPointList[column]) {
      if (weight < 1) continue;
      // Weights become copies: a kind of weight 3 lies in the bag three times, so an even draw
      // from the bag follows the weights. Kinds with a weight below 1 are left out altogether.
      bag.insert(bag.end(), weight, kind);
      if (kind.obstacleType == ObstacleType::BringDown_1) isBringLineDown.at(column) = true;
      if (kind.colorType == ColorType::None) continue;
      // Repeated by weight like the bag, while the level's list below holds each colour once, so
      // that SettingDoNotMatch tries none of them twice.
      columnColors.insert(columnColors.end(), weight, static_cast<int>(kind.colorType));
      if (IsRealColor(kind.colorType) && !Holds(levelColors, kind.colorType)) {
        levelColors.push_back(kind.colorType);
      }
    }
  }
}

void GameManager::SettingDoNotMatch() {
  for (const DataPos cell : kCellsByColumn) {
    const Ref<HexaObject> piece = BlockAt(cell);
    // Pieces are coloured one after another, so each is tested against those that already have
    // their colour.
    if (piece && piece->hexaObjectAttribute.colorType == ColorType::Random) {
      ColorWithoutMatch(*piece, Globals().randomColorList);
    }
  }
}

void GameManager::SetBringDownMode() {
  if (Globals().GAME_MODE != GameGlobalData::GAME_BRINGDOWN) return;
  for (const Ref<TileObject>& tile : GlobalDataManager::Instance()->TileDataList) {
    if (tile) tile->SetBringDownMode();
  }
}

// With all seven colours falling, the finale's cascades die down soon.
void GameManager::SettingFinaleDropMode() {
  for (std::vector<DropObjectType>& bag : GetRandomBlockList) {
    std::vector<DropObjectType> kept;
    for (const DropObjectType& kind : bag) {
      // Obstacles stay, but once each, and the weights are lost. A bag of 20 red, 10 blue and 3
      // equal obstacles ends with 8 entries: the obstacle and the seven colours.
      if (kind.obstacleType != ObstacleType::None && !Holds(kept, kind)) kept.push_back(kind);
    }
    for (const ColorType color : kColors) kept.push_back({BlockType::Normal, color});
    bag = std::move(kept);
  }
}

void GameManager::AddDropColoList() {
  std::vector<ColorType>& colors = Globals().randomColorList;
  const auto* unused =
      std::ranges::find_if(kColors, [&](ColorType color) { return !Holds(colors, color); });
  // With all seven colours in use there is nothing to add.
  if (unused == std::end(kColors)) return;
  colors.push_back(*unused);
  const DropObjectType kind{BlockType::Normal, *unused};
  for (auto& point : dropPointList) point.insert(point.end(), kAddedColorWeight, {kind, 0});
  // A bag of 100 entries grows to 120, so the new colour then makes up one draw in six.
  for (auto& bag : GetRandomBlockList) bag.insert(bag.end(), kAddedColorWeight, kind);
}

void GameManager::SetScale(bool isScale) {
  // Count 0 means the first board; the further boards keep their tiles in SubTiles, where board 1
  // is at index 0.
  const Ref<Node> tiles =
      showedSubLevelCount == 0 ? TilesObject : SubTiles.at(showedSubLevelCount - 1);
  // Pieces, tiles and effects lie in separate holders and must be scaled together, or they would
  // no longer line up.
  for (const Ref<Node>& holder : {Ref<Node>(CreateManager::Instance()->LiveBlocks()), tiles,
                                  EffectObject1, EffectObject2, specialBlockPool}) {
    holder->SetScale(isScale ? kSmallBoardScale : 1);
  }
}
