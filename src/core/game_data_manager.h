// The store of the player's state, the catalogue and the levels.
//
// It is filled from the server's game-init reply or, offline, from the copy that it keeps on the
// device, and failing that from the data that ships with the game. Data that cannot be read never
// replaces good data. A later game init overwrites the data in place, so GameData() and its
// `userInfo` stay valid for the run; elements of their lists do not.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/level_ranking_info.h"
#include "core/records/game_init_records.h"
#include "core/singleton.h"

class GameDataManager final : public Singleton<GameDataManager> {
 public:
  // In the data folder.
  static constexpr const char* PATH_PREVIOUS_GAME_INIT = "gameinit.z";
  static constexpr const char* PATH_UPDATED_LEVEL_DATA = "GameLevelData.txt";
  static constexpr const char* PATH_UPDATED_LEVEL_DATA_COUNT = "GameLevelData_Count.txt";

  // Each is null until it has been loaded.
  static UserGameDataContainer* GameData();
  static GameLevelDataContainer* LevelData();
  static LevelRankingInfo* LevelRnakingManager();
  static void SetLevelData(GameLevelDataContainer levels);
  static bool IsDataInitialized();
  static std::string MyBRUID();
  // Null when there is no such level.
  static GameInfo_Json* FindLevel(int level);

  // Applies a game-init reply. A refusal or an unreadable text changes nothing and gives false.
  bool SetAllGameData(std::string_view data);
  // Applies the cached copy, or else the first-run data.
  void SetOfflineGameData();
  // Writes the cached copy. Call it whenever the player has gained something offline.
  void SaveTextFileFromJsonData();
  // The cached copy when it is sound, else the first-run data.
  static std::string LoadTextFileFromLocalCache();
  static std::string LoadSavedGameInitFileData();
  static std::string LoadFirstInitData();

  // Starts decoding the packed levels; LevelData() appears some frames later.
  void SetGameLevelDataFromFile();
  static int LoadFirstInitDataCount();
  // 0 when the downloaded levels are missing or damaged.
  static int LoadCachedLevelDataCount();
  // How many levels the device has, packed and downloaded.
  static int GetCachedLevelDataCount();
  static void SaveUpdatedLevelDataToFile(const NewGameLevelDataContainer& dataToSave);
  // Adds newly sent levels to those downloaded before, and all of them to the level list.
  void CompareAndUpdateCachedLevelDataFile(const NewGameLevelDataContainer& newUpdatedLevelData);
  void UpdateNewLevelData(const NewGameLevelDataContainer& newLevelInfo);
  void SetOffLineMaxLevel(int maxLevel);

  static void InitADInfo(const std::vector<ADList_Json>& paramADList);
  void PostParseOptionList();

  // The best grade won on a level; -1 when there is none.
  int GetStarPoint(int nLevel);
  // Records a grade for the level `nIdx` + 1, unless it has a higher one.
  void ADdStarPointToList(int nIdx, int nStartPoint);

  std::map<std::string, std::string, std::less<>> OptionList;

 private:
  void OnCreate() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override;

  void SaveOutsideTitle();
  static void InitializeEvents();
  static void InitializeAdRewards();

  std::optional<UserGameDataContainer> gameDataContainer;
  std::optional<GameLevelDataContainer> gameLevelInfo;
  std::unique_ptr<LevelRankingInfo> levelRnakingManager;
  std::string myBRUID = GameConstant::EMPTY_BR_UID;
};
