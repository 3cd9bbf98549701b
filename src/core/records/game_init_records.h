// The game-init data: the player's state and the catalogue, as the server sends them at login.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/game_constant.h"
#include "core/records/ad_records.h"
#include "core/records/event_records.h"
#include "core/records/league_records.h"
#include "core/records/level_record.h"
#include "core/records/quest_records.h"
#include "core/records/shop_records.h"
#include "core/records/tuning_records.h"
#include "core/records/user_records.h"
#include "engine/record.h"

// The part that is cached on the device for playing offline.
struct UserGameDataToSave {
  std::string user_group;
  std::string appevent_daily_status;
  UserInfo_Jons userInfo;
  std::vector<GameOptionInfo_List> gameOptionList;
  std::vector<OptionInfo_List> optionList;
  std::vector<TutorialInfo_Json> tutorialList;
  std::vector<QuestInfo_Json> questProcessList;
  QuestBasicInfo_Json questBasicInfo;
  QuestExtraInfo_Json questExtraInfo;
  ShopList shopInfo;
  std::vector<PackageList_Json> packageList;
  std::vector<ItemList_Json> itemList;
  std::vector<LifList_json> lifeList;
  std::vector<CoinList_Json> coinList;
  int receiveHWShareReward = 0;
  std::vector<UserInfo_Jons> friendsList;
  std::vector<ToolTipInfo_Json> tooltipList;
  std::vector<HintInfo_Json> hintorderList;
  std::vector<tBoxGameInfo_Json> tboxGameRankList;
  std::vector<tBoxSubGameInfo_Json> subTboxGameList;
  std::vector<TreasureRewardsInfo> tboxRewardList;
  int tboxRemainTime = 0;
  int tboxID = 0;
  std::vector<ADList_Json> ADList;
  std::vector<AdReward_Json> ADRewardList;
  std::vector<AdRewardTable_Json> adRewardTable;
  int ad_life_available_cnt = 0;
  int ad_booster_available_cnt = 0;
  int ad_coin_available_cnt = 0;
  int ad_game_play_available_cnt = 0;
  int ad_game_quit_available_cnt = 0;
  int ad_honor_double_available_cnt = 0;
  int ad_game_fail_tbox_available_cnt = 0;
  int ad_game_booster_available_cnt = 0;
  std::vector<PackageList_Json> ev_labor_expose_list;
  std::vector<EventSalePurchasedInfo> ev_labor_purchase_list;
  EventSaleExposeInfo ev_labor_expose_info;
  std::optional<OneClearInfo_Json> oneClearInfo;
  std::optional<std::vector<OneClearStepReward_Json>> oneClearRewardInfo;
  std::vector<NoticeInfo_Json> notice;
  std::vector<HardLevelInfo> hardLevelList;
  std::vector<CoinSaleList_Json> coinSaleList;
  CoinSaleInfo_Json coinSaleInfo;
  std::vector<PopupList_Json> popupList;
  std::vector<TutorialFlag> logTutorial;
  Respnse_Welcomeback welcomeback;
  int ad_game_fail_available_cnt = 0;
  std::vector<int> starPointList;  // the grade of level n is element n - 1
  NewGameLevelDataContainer newLevelsInfo;
  int MaxLevelData = 0;
  std::vector<LeagueHonorInfo_Json> leagueHonorPointInfo;
  std::vector<LeagueRewardInfo_Json> leagueRewardInfo;
  std::vector<LeagueResultInfo_Json> leagueResultInfo;
  RECORD_FIELDS(userInfo.myItemList, user_group, appevent_daily_status, userInfo, gameOptionList,
                optionList, tutorialList, questProcessList, questBasicInfo, questExtraInfo,
                shopInfo, packageList, itemList, lifeList, coinList, receiveHWShareReward,
                friendsList, tooltipList, hintorderList, tboxGameRankList, subTboxGameList,
                tboxRewardList, tboxRemainTime, tboxID, ADList, ADRewardList, adRewardTable,
                ad_life_available_cnt, ad_booster_available_cnt, ad_coin_available_cnt,
                ad_game_play_available_cnt, ad_game_quit_available_cnt,
                ad_honor_double_available_cnt, ad_game_fail_tbox_available_cnt,
                ad_game_booster_available_cnt, ev_labor_expose_list, ev_labor_purchase_list,
                ev_labor_expose_info, oneClearInfo, oneClearRewardInfo, notice, hardLevelList,
                coinSaleList, coinSaleInfo, popupList, logTutorial, welcomeback,
                ad_game_fail_available_cnt, starPointList, newLevelsInfo, MaxLevelData,
                leagueHonorPointInfo, leagueRewardInfo, leagueResultInfo)

  // The catalogue entry of an item, or null.
  const ItemList_Json* FindCatalogueItem(int iid) const;
  // The first placement of a kind, or null.
  const ADList_Json* FindAdPlacement(GameConstant::ADType type) const;
  // The first row of `gameOptionList` with this key; as a number, empty too when it is none.
  std::optional<std::string> GameOption(std::string_view key) const;
  std::optional<int> GameOptionInt(std::string_view key) const;
};

// All of it; what is added here comes back empty from the cache.
struct UserGameDataContainer : UserGameDataToSave {
  std::vector<GameRankList> gameLevelRankingList;
  std::vector<MessageInfo_Json> messageInfo;
  LeaguInfo_Json leagueInfo;
  OptimoveExposeInfo ev_optimove_expose_info;
  std::vector<PackageList_Json> ev_optimove_expose_list;
  RECORD_FIELDS_AFTER(UserGameDataToSave, gameLevelRankingList, messageInfo, leagueInfo,
                      ev_optimove_expose_info, ev_optimove_expose_list)

  std::map<GameConstant::FlagType, int> dicFlag;

  // Among the shop's packages, the event sale's and the targeted offers; null when it is in none.
  const PackageList_Json* FindPackage(int pid) const;
  // Rebuilds `dicFlag` from `logTutorial`.
  void ParseFlag();
  // Applies the in-level options and opens the play session.
  void UpdateAfterInitialization();
  // Writes the cached part as a compressed file; false, and logged, when that fails.
  bool SaveToTextFile(const std::string& path) const;
};

// The first element of a game-init reply.
struct NewItems {
  bool success = false;
  UserGameDataContainer result;
  RECORD_FIELDS(success, result)
};

// The only element of the cache file, which thus reads like a reply.
struct ItemsToSaveFile {
  bool success = true;
  UserGameDataToSave result;
  RECORD_FIELDS(success, result)
};
