// The toys that lie under the sand, and come free when the last of it has gone.
#include <algorithm>
#include <utility>

#include "core/board/tile_object_define.h"
#include "puzzle/board/data_parsing_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/tile_object.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"

namespace {

constexpr int kToyPoints = 150;

// Holes are left out.
std::vector<Ref<TileObject>> CellsOver(const MiddleObject& toy) {
  const ToySize size = SizeOfToy(toy.type);
  std::vector<Ref<TileObject>> tiles;
  // The toy's x and y are its lowest column and row: with 2 columns and 3 rows at (4, 1), it
  // covers x 4 to 5 and y 1 to 3.
  for (int x = toy.x; x < toy.x + size.columns; ++x) {
    for (int y = toy.y; y < toy.y + size.rows; ++y) {
      if (const Ref<TileObject> tile = TileAt({x, y})) tiles.push_back(tile);
    }
  }
  return tiles;
}

bool IsUncovered(const MiddleObject& toy) {
  const std::vector<Ref<TileObject>> tiles = CellsOver(toy);
  // all_of is true for an empty list, so without the first test a toy with no cells under it would
  // come free at once.
  return !tiles.empty() && std::ranges::all_of(tiles, [](const Ref<TileObject>& tile) {
    return tile->Is(TileType::Tile_Normal);
  });
}

}  // namespace

void GameManager::SettingMiddleLayer(std::string_view middleStr) {
  // Returns before anything is cleared, so a board without toys keeps the lists of the one before.
  // CheckMiddleTile has to allow for that.
  if (middleStr.empty()) return;
  middleObjects = DataParsingManager::ParseToyList(middleStr);
  midddleLayerDatas.clear();
  middleTile.clear();
  for (const MiddleObject& toy : middleObjects) {
    const Ref<TileObject> tile = TileAt({toy.x, toy.y});
    // A toy whose corner cell is a hole gets no layer and no entry in middleTile. It stays in
    // middleObjects but can't come free.
    if (!tile) continue;
    tile->SetMiddleLayer(toy.type);
    SetMiddleDatas(toy);
    middleTile.push_back(tile);
  }
}

void GameManager::SetMiddleDatas(const MiddleObject& toy) {
  for (const Ref<TileObject>& tile : CellsOver(toy)) midddleLayerDatas.push_back(tile);
}

void GameManager::CheckMiddleTile() {
  // The member list is emptied first and refilled with the toys that must wait, so nothing is
  // erased from a list while it is being walked. A freed toy is simply not put back, which is why
  // it is scored and reported once.
  for (const MiddleObject& toy : std::exchange(middleObjects, {})) {
    const Ref<TileObject> tile = TileAt({toy.x, toy.y});
    // A toy left behind on an earlier board is not under this one's cells.
    const bool isOnThisBoard = tile && std::ranges::find(middleTile, tile) != middleTile.end();
    if (!isOnThisBoard || !IsUncovered(toy)) {
      middleObjects.push_back(toy);
      continue;
    }
    ScoreManager::Instance()->AddScore(kToyPoints, nullptr, false, tile);
    tile->ClearMiddleTile();
    GoalManager::Instance()->CollectCheck(BlockType::None, ColorType::None,
                                          ObstacleType::MiddleLayerObstacle, nullptr, tile,
                                          toy.type);
  }
}
