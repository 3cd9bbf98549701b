/*
 * Reads server replies into the player's state and answers questions about it. The player and the
 * level lists are reached through GameDataManager; before login userInfo answers null, while the
 * accessors that return references into that data throw. Update methods read the JSON first and
 * then spread the result to the other places that hold it, such as the league row or the treasure
 * box fields. StockRefreshes counts the replies that bring coins or items.
 */
#include "core/player_state.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/game_data_manager.h"
#include "core/stock_refreshes.h"

namespace {

using Player = UserInfo_Jons;

// What `user_info` may change. Lives, items, flags and the profile have commands of their own.
constexpr std::pair<const char*, std::string Player::*> kTextKeys[] = {
    {"br_uid", &Player::br_uid},       {"fb_uid", &Player::fb_uid},
    {"fname", &Player::fname},         {"name", &Player::name},
    {"fb_imgsrc", &Player::fb_imgsrc}, {"vip_grade", &Player::vip_grade},
};
// SetUserInfo walks these tables, so a key listed here is all it takes to accept it, and keys in
// neither table are ignored.
constexpr std::pair<const char*, int Player::*> kNumberKeys[] = {
    {"game_level", &Player::game_level},
    {"star_point", &Player::star_point},
    {"gold_star_point", &Player::gold_star_point},
    {"crystal_star_point", &Player::crystal_star_point},
    {"coin", &Player::coin},
    {"league_honor_point", &Player::league_honor_point},
    {"pay_count", &Player::pay_count},
    {"reg_since_ago", &Player::reg_since_ago},
    {"pay_price", &Player::pay_price},
};

template <class T>
void ReadMember(const Json& object, const char* key, T& field) {
  // A missing or null member keeps the field's old value, which lets a reply carry only what
  // changed.
  const Json* value = FindMember(object, key);
  if (value && !value->is_null() && !ReadJson(*value, field))
    LogWarning("[GameData] Skipped an unreadable {}", key);
}

template <class T>
bool ReadPayload(const Json& payload, std::optional<T>& field) {
  const bool isRead = ReadJson(payload, field);
  if (!isRead) LogWarning("[GameData] Skipped a reply that is no object");
  return isRead;
}

template <class T>
T& Loaded(T* data) {
  // Data and the two level lists return references and so have no null to answer with, which is
  // why they throw.
  if (!data) throw std::logic_error("The player's state was asked for before login");
  return *data;
}

}  // namespace

UserGameDataContainer& PlayerState::Data() { return Loaded(GameDataManager::GameData()); }

UserInfo_Jons* PlayerState::userInfo() {
  UserGameDataContainer* data = GameDataManager::GameData();
  return data ? &data->userInfo : nullptr;
}

std::vector<GameInfo_Json>& PlayerState::levelInfoList() {
  return Loaded(GameDataManager::LevelData()).gameRankList;
}

std::vector<SubGameInfo_Json>& PlayerState::subLevelInfo() {
  return Loaded(GameDataManager::LevelData()).subGameList;
}

void PlayerState::SetUserInfo(const Json& result) {
  Player* player = userInfo();
  if (!player) return;
  // Kept because the loops below overwrite game_level before it can be judged; a rejected level
  // goes back to this one while the other fields keep their new values.
  const int level = player->game_level;
  for (const auto& [key, field] : kTextKeys) ReadMember(result, key, player->*field);
  for (const auto& [key, field] : kNumberKeys) ReadMember(result, key, player->*field);
  if (!player->HasPlausibleLevel()) {
    LogWarning("[GameData] Skipped a game_level of {}", player->game_level);
    player->game_level = level;
  }
  if (FindMember(result, "coin")) ++StockRefreshes::SoFar().coins;
  if (!FindMember(result, "league_honor_point")) return;
  // The league list holds its own copy of the honor points, so the player's row there is brought
  // in line.
  const auto own = std::ranges::find(leagueMemberList, player->br_uid, &UserInfo::br_uid);
  if (own != leagueMemberList.end()) own->honor_point = player->league_honor_point;
}

UserInfo_Jons* PlayerState::GetUserInfoByFBUid(std::string_view fb_uid) {
  // The pointer leads into the friends list and lasts only until that list changes.
  const auto found = std::ranges::find(friendsList(), fb_uid, &Player::fb_uid);
  return found == friendsList().end() ? nullptr : &*found;
}

bool PlayerState::SetMyItems(const Json& result) {
  Player* player = userInfo();
  // A refused reply leaves the old items and the refresh count as they were.
  if (!player || !result.is_array()) return false;
  ++StockRefreshes::SoFar().items;
  player->myItemList.clear();
  for (const Json& element : result) player->myItemList.push_back(ParseMyItem(element));
  CheckInGameItem(player->myItemList);
  return true;
}

MyItem_Json PlayerState::ParseMyItem(const Json& element) { return FromJson<MyItem_Json>(element); }

void PlayerState::CheckInGameItem(std::vector<MyItem_Json>& items) {
  // Gives each in-game item at least one row, with 0 for those the reply left out; existing rows
  // are untouched.
  for (const int iid : ItemId::kInGameItems) {
    if (std::ranges::count(items, iid, &MyItem_Json::iid) == 0) items.push_back({iid, 0});
  }
}

void PlayerState::DatatParseForNimbus_MyGachaReward(const Json& payload) {
  ReadPayload(payload, myAllRewardList);
}

void PlayerState::DataParseForNimbus_GachaRewardItem(const Json& payload) {
  ReadPayload(payload, gachaRewardItemList);
}

void PlayerState::DataParseForNimbus_CostuemSpec(const Json& payload) {
  ReadPayload(payload, costuemSpecList);
}

void PlayerState::DataParseForNimbus_WelcomebackOver7Days(const Json& payload) {
  ReadPayload(payload, welcomebackOver7DaysRewardInfo);
}

void PlayerState::DataParseForNimbus_treasureResult(const Json& payload) {
  ReadPayload(payload, treasureResult);
}

void PlayerState::DataParseForNimbus_ExtraQuestReward(const Json& payload) {
  ReadPayload(payload, extraQuestreward);
}

void PlayerState::DataParseForNimbus_treasureCheck(const Json& payload) {
  // A failed read has to stop here, or the copies below would be taken from a reply that was not
  // understood.
  if (!ReadPayload(payload, treasureCheckInfo)) return;
  tBoxlevelInfoList() = treasureCheckInfo->tboxGameRankList;
  tBoxsubLevelInfo() = treasureCheckInfo->subTboxGameList;
  tBoxRemainTime() = treasureCheckInfo->tboxRemainTime;
  tBoxRewardList() = treasureCheckInfo->tboxRewardList;
  tboxID() = treasureCheckInfo->tboxID;
}

void PlayerState::DataParseForNimbus_CoinSaleResult(const Json& payload) {
  if (!ReadPayload(payload, coinSaleResult)) return;
  coinSaleInfo() = coinSaleResult->coinSaleInfo;
  coinSaleList() = coinSaleResult->coinSaleList;
}

WelcomebackRewardInfo* PlayerState::TryToGetWelcomeOver7Days() {
  // Points into the optional itself, so a later reply can change or invalidate what it shows.
  return welcomebackOver7DaysRewardInfo ? &*welcomebackOver7DaysRewardInfo : nullptr;
}

bool PlayerState::IsWelcomebackOver7DaysUser() const {
  return welcomebackOver7DaysRewardInfo && !welcomebackOver7DaysRewardInfo->rewardInfo.empty();
}

bool PlayerState::CanReceiveOver7DaysReward() const {
  // Does not look at the reward list, so this can differ from IsWelcomebackOver7DaysUser.
  return welcomebackOver7DaysRewardInfo && welcomebackOver7DaysRewardInfo->can_receive == 1;
}
