// Takes in a game init, from the server, the cache or the first-run data, and hands each feature
// its share.
#include <algorithm>

#include "analytics/app_event_manager.h"
#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/progress_keeper.h"
#include "core/stock_refreshes.h"
#include "core/zip_util.h"
#include "engine/scene.h"
#include "features/ads/ad_reward_table.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/services/notices/notice_info.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"
#include "lobby/meta_contents_manager.h"
#include "net/network_manager.h"
#include "platform/files.h"
#include "puzzle/level/hard_level_manager.h"
#include "ui/popup_define.h"

namespace {

constexpr const char* kFirstRunData = "InitData/HexaGameInit_first";
constexpr int kContinueFailRewardTable = 0;
constexpr auto kStartBoosterPlacement = static_cast<GameConstant::ADType>(11);

// A reply may leave out the hard levels, and then the known ones stay.
std::optional<UserGameDataContainer> ReadGameInit(std::string_view text,
                                                  std::vector<HardLevelInfo> hardLevels = {}) {
  // Only the first element of the reply is read. Text that is no JSON, an empty list, a refusal
  // and an implausible level all end in nullopt, so a caller gets either a complete container or
  // nothing.
  const auto json = ParseJson(text);
  const Json* first = json ? FindElement(*json, 0) : nullptr;
  if (!first) return std::nullopt;
  NewItems reply;
  // Has to come before ReadJson, which overwrites the list if the reply brings one; afterwards,
  // the old levels would replace those just received.
  reply.result.hardLevelList = std::move(hardLevels);
  ReadJson(*first, reply);
  if (!reply.success || !reply.result.userInfo.HasPlausibleLevel()) return std::nullopt;
  return std::move(reply.result);
}

// From earlier in this run, or from the last one.
std::vector<HardLevelInfo> KnownHardLevels() {
  // The data in memory wins. The saved file is unpacked and parsed only while the store is empty,
  // and if it is missing or unreadable the list is empty too.
  if (const auto* game = GameDataManager::GameData()) return game->hardLevelList;
  const auto saved = ReadGameInit(GameDataManager::LoadSavedGameInitFileData());
  return saved ? saved->hardLevelList : std::vector<HardLevelInfo>();
}

}  // namespace

void GameGlobalData::SetBRUID(std::string id) {
  br_uid = std::move(id);
  AppEventManager::SetUserProperty();
}

// Everything is parsed before the store is touched, so a return of false leaves the former data in
// force. On success the whole container is replaced, and pointers into the old one must not be
// used any more.
bool GameDataManager::SetAllGameData(std::string_view data) {
  LogInfo("Start SetAllGameData : {}", RealTime());
  auto received = ReadGameInit(data, KnownHardLevels());
  if (!received) {
    LogWarning("[GameData] The game-init data is a refusal or cannot be read");
    return false;
  }
  gameDataContainer = std::move(*received);
  UserGameDataContainer& game = *gameDataContainer;

  NetworkManager::Instance()->user_group_1 = game.user_group;
  myBRUID = game.userInfo.br_uid;
  game.gameLevelRankingList.clear();
  // The old ranking is kept alive past its replacement because TakeOverFrom reads it near the end.
  // At the first init of a run it is null and there is nothing to take over.
  const auto previousRanking = std::exchange(
      levelRnakingManager, std::make_unique<LevelRankingInfo>(game.userInfo.game_level));
  game.ParseFlag();
  // Reads its input through GameData(), so it can run only after the new container has been moved
  // in. The same holds for InitializeAdRewards below.
  InitializeEvents();
  HardLevelManager::Instance()->Initialize(game.hardLevelList);
  InitADInfo(game.ADList);

  // Emptied first, so that an option the new reply no longer carries does not linger from the last
  // init.
  OptionList.clear();
  for (const OptionInfo_List& row : game.optionList)
    OptionList.emplace(row.option_id, row.option_value);
  game.UpdateAfterInitialization();
  PostParseOptionList();
  ++StockRefreshes::SoFar().coins;
  ++StockRefreshes::SoFar().items;

  LifeManager::Instance()->adCoinFeedTime = Globals().ad_coin_feed_time;
  AppEventManager::SetUserPaymentProperty();
  InitializeAdRewards();
  if (previousRanking) levelRnakingManager->TakeOverFrom(*previousRanking);
  LogInfo("Start SetAllGameData End: {}", RealTime());
  return true;
}

void GameDataManager::InitializeEvents() {
  const UserGameDataContainer& game = *GameData();
  EventSaleManager::Instance()->Initialize(game.ev_labor_expose_info, game.ev_labor_purchase_list,
                                           game.ev_labor_expose_list);
  MetaContentsManager::Instance()->optimoveManager.Initialize(game.ev_optimove_expose_info,
                                                              game.ev_optimove_expose_list);
  // Both one-clear parts are optional, and a reply without them leaves the earlier rewards and
  // values as they are.
  if (game.oneClearRewardInfo) Globals().oneClearInfo->UpdateRewards(*game.oneClearRewardInfo);
  if (game.oneClearInfo) Globals().oneClearInfo->UpdateValues(*game.oneClearInfo);
  Globals().noticeInfo->UpdateInfo(game.notice);
}

void GameDataManager::InitializeAdRewards() {
  const UserGameDataContainer& game = *GameData();
  // The first row of type 0 is taken. Without such a row, the table from an earlier init stays in
  // use.
  const auto table =
      std::ranges::find(game.adRewardTable, kContinueFailRewardTable, &AdRewardTable_Json::type);
  if (table != game.adRewardTable.end()) Globals().adRewardTableForContinueFail->Initialize(*table);

  InGameBoosterAdManager& boosters = MetaContentsManager::Instance()->ingameAdBoosterManager;
  // Without this placement the limits stay as they were, but the remaining count is still taken
  // from the reply. It is set after Initialize so that the reply's number has the last word.
  if (const ADList_Json* placement = game.FindAdPlacement(kStartBoosterPlacement)) {
    boosters.Initialize(placement->view_limit, placement->play_count, placement->unlock_level);
  }
  boosters.SetReaminAdCount(game.ad_game_booster_available_cnt);
}

void GameDataManager::SetOfflineGameData() {
  // Cached and first-run data take the same path as a server reply, with the same checks.
  if (!SetAllGameData(LoadTextFileFromLocalCache()))
    LogError("Failed to load {} file", kFirstRunData);
  // Placed after the load, because SetAllGameData replaces the whole container and would drop
  // anything booked into the former one.
  ProgressKeeper::BookNotedWin();
  POPUP_DEFINE::Clear();
  // Raised here without any download, so the flag is no proof that the server has answered.
  NetworkManager::Instance()->downloadGameInitCompleted = true;
  AppEventManager::SetUserPaymentProperty();
}

std::string GameDataManager::LoadTextFileFromLocalCache() {
  if (Service<Files>().Exists(PATH_PREVIOUS_GAME_INIT)) {
    std::string cached = LoadSavedGameInitFileData();
    // Parsed here only as a test; the text is returned and SetAllGameData parses it again. Without
    // the test, a damaged cache would be handed on instead of the first-run data.
    if (ReadGameInit(cached)) return cached;
    LogWarning("[GameData] {} is damaged; using the first-run data", PATH_PREVIOUS_GAME_INIT);
  }
  return LoadFirstInitData();
}

std::string GameDataManager::LoadSavedGameInitFileData() {
  // A file that is missing or cannot be unpacked becomes an empty text, which ReadGameInit turns
  // down.
  return ZipUtil::DecompressBytesFromFile(PATH_PREVIOUS_GAME_INIT).value_or("");
}

std::string GameDataManager::LoadFirstInitData() {
  return Files::ReadResource(kFirstRunData).value_or("");
}
