/*
 * Gives access to the player's data and writes it to the device. The static getters go through the
 * existing store and give null while it or its data is absent. Losing focus or quitting saves the
 * data as compressed JSON, except in MAIN_SCENE. Grades are listed by level number minus 1, and
 * recording one never lowers it.
 */
#include "core/game_data_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/zip_util.h"
#include "engine/scene.h"

namespace {

constexpr int kCacheBlockSize = 1;
constexpr int kNoGrade = -1;

}  // namespace

bool UserGameDataContainer::SaveToTextFile(const std::string& path) const {
  const ItemsToSaveFile items{.result = *this};
  // The brackets make the text a JSON array with these items as its one element.
  return ZipUtil::CompressBytesToFile("[" + ToJsonText(items) + "]", path, kCacheBlockSize);
}

UserGameDataContainer* GameDataManager::GameData() {
  const auto store = Existing();
  return store && store->gameDataContainer ? &*store->gameDataContainer : nullptr;
}

LevelRankingInfo* GameDataManager::LevelRnakingManager() {
  const auto store = Existing();
  return store ? store->levelRnakingManager.get() : nullptr;
}

bool GameDataManager::IsDataInitialized() { return GameData() && LevelData(); }

std::string GameDataManager::MyBRUID() {
  const auto store = Existing();
  std::string id = store ? store->myBRUID : GameConstant::EMPTY_BR_UID;
  // Such an id is only logged; the caller still receives it.
  if (id.empty() || id == GameConstant::EMPTY_BR_UID || id == GameConstant::OFF_BR_UID)
    LogInfo("BRUID is not initialized");
  return id;
}

void GameDataManager::OnCreate() { KeepAcrossScenes(*node); }

void GameDataManager::OnFocus(bool hasFocus) {
  if (!hasFocus) SaveOutsideTitle();
}

void GameDataManager::OnQuit() { SaveOutsideTitle(); }

void GameDataManager::SaveOutsideTitle() {
  if (gameDataContainer && Globals().CURRENT_SCENE != GameGlobalData::MAIN_SCENE)
    SaveTextFileFromJsonData();
}

void GameDataManager::SaveTextFileFromJsonData() {
  if (gameDataContainer) {
    gameDataContainer->SaveToTextFile(PATH_PREVIOUS_GAME_INIT);
  } else {
    LogError("failed to SaveTextFileFromJsonData. gameDataContainer is null");
  }
}

int GameDataManager::GetStarPoint(int nLevel) {
  if (!gameDataContainer || !levelRnakingManager || nLevel < 1) return kNoGrade;
  const std::vector<int>& grades = gameDataContainer->starPointList;
  const int saved = nLevel <= std::ssize(grades) ? grades[nLevel - 1] : kNoGrade;
  const GameRank_Json* own = levelRnakingManager->GetLevelRankingData(nLevel - 1);
  // The higher one counts: a saved 2 and a ranking of 3 give 3. Without a ranking entry the saved
  // grade stands, or -1 past the list's end.
  return own ? std::max(own->star_point, saved) : saved;
}

void GameDataManager::ADdStarPointToList(int nIdx, int nStartPoint) {
  if (!gameDataContainer || nIdx < 0) return;
  std::vector<int>& grades = gameDataContainer->starPointList;
  // Grows the list to reach the index: with 2 entries and index 4 it becomes 5 long, and the
  // skipped levels hold -1.
  if (nIdx >= std::ssize(grades)) grades.resize(nIdx + 1, kNoGrade);
  grades[nIdx] = std::max(grades[nIdx], nStartPoint);
}
