// The side of NetworkManager through which the game reads and updates the player's state. The state
// itself lives in the game-data store: the accessors hand out its live objects, so changing one
// changes the player's state.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "core/records/costume_info.h"
#include "core/records/game_init_records.h"

class PlayerState {
 public:
  // Null before login has filled the store. The other accessors throw then.
  static UserInfo_Jons* userInfo();
  static auto& friendsList() { return Data().friendsList; }
  static auto& messageList() { return Data().messageInfo; }
  static auto& itemList() { return Data().itemList; }
  static auto& lifeList() { return Data().lifeList; }
  static auto& coinList() { return Data().coinList; }
  static auto& packageList() { return Data().packageList; }
  static auto& coinSaleList() { return Data().coinSaleList; }
  static auto& coinSaleInfo() { return Data().coinSaleInfo; }
  static auto& shopListInfo() { return Data().shopInfo; }
  static auto& tutorialList() { return Data().tutorialList; }
  static auto& gameOptionList() { return Data().gameOptionList; }
  static auto& toolTipList() { return Data().tooltipList; }
  static auto& hintInfoList() { return Data().hintorderList; }
  static auto& questBasicInfo() { return Data().questBasicInfo; }
  static auto& questExtraInfo() { return Data().questExtraInfo; }
  static auto& leagueHonorPointInfo() { return Data().leagueHonorPointInfo; }
  static auto& leagueRewardInfo() { return Data().leagueRewardInfo; }
  static auto& leagueResultInfo() { return Data().leagueResultInfo; }
  static auto& adList() { return Data().ADList; }
  static auto& adRewardTable() { return Data().adRewardTable; }
  static auto& tBoxlevelInfoList() { return Data().tboxGameRankList; }
  static auto& tBoxsubLevelInfo() { return Data().subTboxGameList; }
  static auto& tBoxRemainTime() { return Data().tboxRemainTime; }
  static auto& ad_honor_double_available_cnt() { return Data().ad_honor_double_available_cnt; }
  static auto& receiveHWShareReward() { return Data().receiveHWShareReward; }
  static auto& questInfoList() { return Data().questProcessList; }
  static auto& tBoxRewardList() { return Data().tboxRewardList; }
  static auto& tboxID() { return Data().tboxID; }
  static auto& ad_life_available_cnt() { return Data().ad_life_available_cnt; }
  static auto& ad_booster_available_cnt() { return Data().ad_booster_available_cnt; }
  static auto& ad_coin_available_cnt() { return Data().ad_coin_available_cnt; }
  static auto& ad_game_fail_tbox_available_cnt() { return Data().ad_game_fail_tbox_available_cnt; }
  static std::vector<GameInfo_Json>& levelInfoList();
  static std::vector<SubGameInfo_Json>& subLevelInfo();

  // Applies the result of `user_info`. A value that cannot be read is logged and skipped.
  void SetUserInfo(const Json& result);
  static UserInfo_Jons* GetUserInfoByFBUid(std::string_view fb_uid);

  // Rebuilds the owned items from the result of `user_item`; false when that is no list.
  static bool SetMyItems(const Json& result);
  static MyItem_Json ParseMyItem(const Json& element);
  // Appends the in-level items that the list lacks, with a count of 0.
  static void CheckInGameItem(std::vector<MyItem_Json>& items);

  // Each reads one reply's payload into a field below; one that is no object changes nothing.
  void DatatParseForNimbus_MyGachaReward(const Json& payload);
  void DataParseForNimbus_GachaRewardItem(const Json& payload);
  void DataParseForNimbus_CostuemSpec(const Json& payload);
  void DataParseForNimbus_WelcomebackOver7Days(const Json& payload);
  void DataParseForNimbus_treasureResult(const Json& payload);
  void DataParseForNimbus_ExtraQuestReward(const Json& payload);
  // These also copy what they read into the game data.
  void DataParseForNimbus_treasureCheck(const Json& payload);
  void DataParseForNimbus_CoinSaleResult(const Json& payload);
  void DataParseForNimbus_GameResultForQuest(const Json& payload);
  // Tells the analytics how each quest stands; `route` becomes Globals().questProcessBy.
  static void ReportQuests(int route);

  // Null until the calendar of a long absence has arrived.
  WelcomebackRewardInfo* TryToGetWelcomeOver7Days();
  bool IsWelcomebackOver7DaysUser() const;
  bool CanReceiveOver7DaysReward() const;

  std::string user_group_1;
  int gacha_free_since_ago = 0;
  std::vector<UserInfo> leagueMemberList;
  std::optional<TreasureCheckInfo> treasureCheckInfo;
  std::optional<TreasureResult_Json> treasureResult;
  std::optional<CoinSaleResult_Json> coinSaleResult;
  std::optional<QuestResult_Json> gameResultQuest;
  std::optional<ExtraQuestResult_Json> extraQuestreward;
  std::optional<GachRewardAllList> myAllRewardList;
  std::optional<GachaList> gachaRewardItemList;
  std::optional<CostumeInfo> costuemSpecList;
  std::optional<WelcomebackRewardInfo> welcomebackOver7DaysRewardInfo;

 private:
  static UserGameDataContainer& Data();
};
