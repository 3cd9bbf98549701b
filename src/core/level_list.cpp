// GameDataManager's level list: the packed levels, and those that the server sent later.
#include <algorithm>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "core/zip_util.h"
#include "engine/strings.h"
#include "platform/files.h"

namespace {

constexpr const char* kMaxLevelOption = "MAX_LEVEL";

// The level data and its count must both get their names here, or a development build would pair
// one set's levels with the other's count.
std::string ResourceOfThisBuild(const std::string& name) {
  return Version_QF::Instance()->isDevVersion ? name + "_TS" : name;
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
  // The two lists must be different objects, since a vector cannot insert a range of its own
  // elements.
  list.insert(list.end(), more.begin(), more.end());
}

// Empty when the two files are missing, damaged or do not agree.
NewGameLevelDataContainer LoadDownloadedLevels() {
  const Files& files = Service<Files>();
  // A missing count file reads as 0 and ends quietly. Text that is not a number gives no value,
  // which is not equal to 0, so it goes on, fails the comparison below and is logged as damage.
  const auto count =
      ParseInt(files.Read(GameDataManager::PATH_UPDATED_LEVEL_DATA_COUNT).value_or("0"));
  if (count == 0) return {};
  const auto levels = ParseRecord<NewGameLevelDataContainer>(
      files.Read(GameDataManager::PATH_UPDATED_LEVEL_DATA).value_or(""));
  if (levels && count == std::ssize(levels->game)) return *levels;
  LogWarning("[GameData] The downloaded levels are damaged and will be asked for again");
  return {};
}

// Without the levels from `first` to `last`.
NewGameLevelDataContainer Without(NewGameLevelDataContainer levels, int first, int last) {
  // Both ends are included, and a range whose first is above its last removes nothing.
  const auto isAmong = [=](const auto& level) { return level.gid >= first && level.gid <= last; };
  std::erase_if(levels.game, isAmong);
  std::erase_if(levels.game_sub, isAmong);
  return levels;
}

// Each level must be numbered one above the one before: after 1000, the list 1001, 1002 passes and
// 1002 alone fails. An empty list passes.
bool RunOnFrom(const std::vector<GameInfo_Json>& levels, int lastGid) {
  return std::ranges::all_of(
      levels, [&lastGid](const GameInfo_Json& level) { return level.gid == ++lastGid; });
}

}  // namespace

GameLevelDataContainer* GameDataManager::LevelData() {
  const auto store = Existing();
  return store && store->gameLevelInfo ? &*store->gameLevelInfo : nullptr;
}

void GameDataManager::SetLevelData(GameLevelDataContainer levels) {
  Instance()->gameLevelInfo = std::move(levels);
}

// Finds a level by position, not by gid, so the list must start at 1 and have no gaps. The pointer
// leads into the vector and may dangle once UpdateNewLevelData appends to it.
GameInfo_Json* GameDataManager::FindLevel(int level) {
  GameLevelDataContainer* levels = LevelData();
  if (!levels || level < 1 || level > std::ssize(levels->gameRankList)) return nullptr;
  return &levels->gameRankList[level - 1];
}

// The bytes are handed to ZipUtil and this method does not set the level list itself, so callers
// must not count on LevelData being filled on return.
void GameDataManager::SetGameLevelDataFromFile() {
  const std::string name = ResourceOfThisBuild("InitData/GameLevelData");
  if (auto bytes = Files::ReadResource(name)) {
    ZipUtil::Instance()->AsyncLoadFileData(std::move(*bytes));
  } else {
    LogError("Failed to load {} file", name);
  }
}

int GameDataManager::LoadFirstInitDataCount() {
  const std::string name = ResourceOfThisBuild("InitData/GameLevelData_Count");
  const auto count = ParseInt(Files::ReadResource(name).value_or(""));
  if (!count) LogError("Failed to load {} file", name);
  return std::max(count.value_or(0), 0);
}

// Reads and parses the downloaded files on each call, so it is costly to call often.
int GameDataManager::LoadCachedLevelDataCount() {
  return static_cast<int>(LoadDownloadedLevels().game.size());
}

int GameDataManager::GetCachedLevelDataCount() {
  return LoadFirstInitDataCount() + LoadCachedLevelDataCount();
}

// The count is written last and only if the levels were. A stop between the two leaves a count
// that disagrees with a list of another length, and LoadDownloadedLevels then rejects both. An
// empty container stores a count of 0.
void GameDataManager::SaveUpdatedLevelDataToFile(const NewGameLevelDataContainer& dataToSave) {
  Files& files = Service<Files>();
  if (files.Write(PATH_UPDATED_LEVEL_DATA, ToJsonText(dataToSave)))
    files.Write(PATH_UPDATED_LEVEL_DATA_COUNT, std::to_string(dataToSave.game.size()));
}

void GameDataManager::CompareAndUpdateCachedLevelDataFile(
    const NewGameLevelDataContainer& newUpdatedLevelData) {
  NewGameLevelDataContainer downloaded = LoadDownloadedLevels();
  // After a crash, the cached game init may offer again what the file holds already.
  const NewGameLevelDataContainer sent =
      downloaded.game.empty()
          ? newUpdatedLevelData
          : Without(newUpdatedLevelData, downloaded.game.front().gid, downloaded.game.back().gid);
  // Only levels outside the file's range are added: if it holds 1001 to 1020 and 1011 to 1030 are
  // offered, 1021 to 1030 remain. The file is saved before the cached offer is cleared, so a stop
  // in between loses nothing.
  Append(downloaded.game_sub, sent.game_sub);
  Append(downloaded.game, sent.game);
  if (!sent.game.empty()) SaveUpdatedLevelDataToFile(downloaded);
  // The whole downloaded list is passed, not just the new part, so levels saved in an earlier run
  // also reach the list in memory.
  UpdateNewLevelData(downloaded);
  if (gameDataContainer) {
    // This must be read before the clearing below; it avoids rewriting the cache when there was no
    // offer in it.
    const bool mayBeCached = !gameDataContainer->newLevelsInfo.game.empty();
    gameDataContainer->newLevelsInfo.ClearAllData();
    if (mayBeCached) SaveTextFileFromJsonData();
  }

  // Cached options may still count levels whose file has since been lost.
  if (!gameLevelInfo) return;
  // With 1,000 levels present and a maximum of 1,040, the maximum drops to 1,000. An empty list
  // leaves it alone.
  const auto present = static_cast<int>(gameLevelInfo->gameRankList.size());
  if (present > 0 && Globals().GameMaxLevel > present) SetOffLineMaxLevel(present);
}

void GameDataManager::UpdateNewLevelData(const NewGameLevelDataContainer& newLevelInfo) {
  if (newLevelInfo.game.empty() || !gameLevelInfo || gameLevelInfo->gameRankList.empty()) return;
  const int maxLevel = gameLevelInfo->gameRankList.back().gid;
  // A second login of the run finds the downloaded levels in the list.
  const auto missing = Without(newLevelInfo, LoadFirstInitDataCount() + 1, maxLevel);
  // Checked before appending because FindLevel relies on unbroken numbering. Levels within the
  // packed count are not filtered out above, so if the packed levels grow to 1,020 while the file
  // still starts at 1001, the check fails and the file is emptied.
  if (!RunOnFrom(missing.game, maxLevel)) {
    // With the files emptied, the next game init asks for all that follows the packed levels.
    SetOffLineMaxLevel(maxLevel);
    SaveUpdatedLevelDataToFile({});
    return;
  }
  Append(gameLevelInfo->gameRankList, missing.game);
  Append(gameLevelInfo->subGameList, missing.game_sub);
}

// Keeps the shared state, the option list and the cached option row in step. A row is changed only
// if it exists, and nothing is written to disk here.
void GameDataManager::SetOffLineMaxLevel(int maxLevel) {
  Globals().SetMaxLevel(maxLevel);
  OptionList[kMaxLevelOption] = std::to_string(maxLevel);
  if (!gameDataContainer) return;
  for (OptionInfo_List& row : gameDataContainer->optionList) {
    if (row.option_id == kMaxLevelOption) row.option_value = std::to_string(maxLevel);
  }
}
