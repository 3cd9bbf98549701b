/*
 * Turns requests for remembered values into reads and writes of the settings store, where the key
 * does much of the work. Plain names serve single values, while a level, a treasure box, a pair of
 * numbers or the day of the year is added to a prefix to give each its own value. Item histories
 * pack several counts into one text, which is read, changed and written back as a whole. The
 * costume information goes to a file of its own, and a few methods consult PlayerState.
 */
#include "core/local_data_manager.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "core/game_utils.h"
#include "core/game_variables.h"
#include "core/player_state.h"
#include "core/timeout_limits.h"
#include "engine/strings.h"
#include "platform/files.h"
#include "platform/settings_store.h"

namespace {

constexpr const char* KEY_START_ITEM_HISTORY = "START_ITEM_USE_HISTORY_";
constexpr const char* KEY_INGAME_ITEM_HISTORY = "INGAME_ITEM_USE_HISTORY_";
constexpr const char* KEY_INGAME_ITEM_PURCHASE_HISTORY = "INGAME_ITEM_PURCHASE_HISTORY_";
constexpr const char* KEY_BUYING_MOVE5_HISTORY = "BUYING_MOVE5_HISTORY_";
constexpr const char* kCostumeFile = "costumeInfo.json";

SettingsStore& Store() { return Service<SettingsStore>(); }

std::string Numbered(std::string_view prefix, int number) {
  return fmt::format("{}{}", prefix, number);
}

// With box 7 the key is "treasureOpenAni_7", so a box with another id has a flag of its own.
std::string TreasureOpenKey() { return Numbered("treasureOpenAni_", PlayerState::tboxID()); }

// A history is its counts joined by "_". A text of another shape reads as all zeros.
template <std::size_t Size>
std::array<int, Size> ReadHistory(std::string_view prefix, int level) {
  const std::vector<int> stored = SplitInts(Store().GetString(Numbered(prefix, level)), '_');
  std::array<int, Size> counts{};
  // For a Size of 3, "1_0_2" is copied, while "1_0" or a missing text leaves the zeros.
  if (stored.size() == Size) std::ranges::copy(stored, counts.begin());
  return counts;
}

template <std::size_t Size>
void WriteHistory(std::string_view prefix, int level, const std::array<int, Size>& counts) {
  Store().SetString(Numbered(prefix, level), fmt::format("{}", fmt::join(counts, "_")));
}

// Index 1 and a count of 2 turn "0_1_0_0_0" into "0_3_0_0_0". An index outside 0 to 4 changes no
// count, though the text is still written back.
void AddToItemHistory(std::string_view prefix, int level, int index, int count) {
  auto counts = ReadHistory<5>(prefix, level);
  if (index >= 0 && index < std::ssize(counts)) counts[index] += count;
  WriteHistory(prefix, level, counts);
}

int StoredTimeout(const char* key, double usual) {
  // The limits apply on reading, so a value stored too low or too high, and the usual value as
  // well, comes back within them.
  return std::clamp(Store().GetInt(key, static_cast<int>(usual)), kShortestTimeout,
                    kLongestTimeout);
}

}  // namespace

// Defined here because the header only forward-declares GameVariables, and creating the object
// needs the full type.
const GameVariables LocalDataManager::var{};

void LocalDataManager::SetRegSinceAgo() {
  // Without a loaded player the stored value stays as it was.
  if (const UserInfo_Jons* player = PlayerState::userInfo())
    Put("RegSinceAgo", player->reg_since_ago);
}

int LocalDataManager::GetTimeout() {
  return StoredTimeout(GameConstant::OPTION_ID_TIMEOUT, GameConstant::NETWORK_DEFAULT_TIMEOUT);
}

int LocalDataManager::GetConnectionTimeout() {
  return StoredTimeout(GameConstant::OPTION_ID_CONNECTION_TIMEOUT,
                       GameConstant::NETWORK_DEFAULT_CONNECTION_TIMEOUT);
}

void LocalDataManager::SetLastSessionTime() {
  Put("LastSessionTime", GameUtils::ToBinaryDateText(UnixMilliseconds(), GameUtils::DateKind::Utc));
}

bool LocalDataManager::IsAbleToClaimShareReward() {
  return PlayerState::receiveHWShareReward() == 0;
}

void LocalDataManager::SetClaimedQuestNumber() {
  // One claim raises two counters, the running total and the one whose key holds today's day
  // number.
  Increment("QUEST_NUM");
  Increment(Today("QUEST_NUMONE"));
}

int LocalDataManager::GetTresureOpenAni() { return Int(TreasureOpenKey()); }

void LocalDataManager::SetTresureOpenAni() { Put(TreasureOpenKey(), 1); }

void LocalDataManager::SetCostumeWearItem(int id) {
  Put("CostumeWearItem", id);
  // Sent after the id is stored, so whoever reads the setting in response already finds 0.
  if (id == 0) GameUtils::lastCostumeIIDResetNotification()();
}

void LocalDataManager::SaveCostumeInfo(std::string_view jsonString) {
  Service<Files>().Write(kCostumeFile, jsonString);
}

void LocalDataManager::SetAdSourceData(std::string_view mediaSource, std::string_view isOrganic,
                                       std::string_view adCampaign) {
  Put("AppEventAdMediaSource", mediaSource);
  Put("AppEventIsOrganic", isOrganic);
  Put("AppEventAdCampaign", adCampaign);
}

std::map<std::string, std::string> LocalDataManager::GetAdSourceData() {
  return {{"ad_media_source", Text("AppEventAdMediaSource")},
          {"ad_is_organic", Text("AppEventIsOrganic")},
          {"ad_campaign", Text("AppEventAdCampaign")}};
}

std::array<int, 3> LocalDataManager::GetStartItemUseHistory(int level) {
  return ReadHistory<3>(KEY_START_ITEM_HISTORY, level);
}

void LocalDataManager::UpdateStartItemUseHistory(int level, bool move3Used, bool ufoUsed,
                                                 bool turtleUsed) {
  auto counts = GetStartItemUseHistory(level);
  // The slots are fixed as moves, UFO, turtle; with "1_0_2" stored, a start using UFO and turtle
  // writes "1_1_3".
  if (move3Used) ++counts[0];
  if (ufoUsed) ++counts[1];
  if (turtleUsed) ++counts[2];
  WriteHistory(KEY_START_ITEM_HISTORY, level, counts);
}

void LocalDataManager::ClearStartItemUseHistory(int level) {
  // A deleted history reads as three zeros again.
  Store().DeleteKey(Numbered(KEY_START_ITEM_HISTORY, level));
}

std::array<int, 5> LocalDataManager::GetInGameItemUseHistory(int level) {
  return ReadHistory<5>(KEY_INGAME_ITEM_HISTORY, level);
}

void LocalDataManager::UpdateInGameItemUseHistory(int level, int index) {
  AddToItemHistory(KEY_INGAME_ITEM_HISTORY, level, index, 1);
}

void LocalDataManager::ClearInGameItemUseHistory(int level) {
  Store().DeleteKey(Numbered(KEY_INGAME_ITEM_HISTORY, level));
}

std::array<int, 5> LocalDataManager::GetInGameItemPurchaseHistory(int level) {
  return ReadHistory<5>(KEY_INGAME_ITEM_PURCHASE_HISTORY, level);
}

void LocalDataManager::UpdateInGameItemPurchaseHistory(int level, int index, int count) {
  AddToItemHistory(KEY_INGAME_ITEM_PURCHASE_HISTORY, level, index, count);
}

void LocalDataManager::ClearInGameItemPurchaseHistory(int level) {
  Store().DeleteKey(Numbered(KEY_INGAME_ITEM_PURCHASE_HISTORY, level));
}

std::string LocalDataManager::GetKeyBuyingMove5Histroy(int level, bool isTreasure) {
  // Level 12 gives "BUYING_MOVE5_HISTORY_12", or "BUYING_MOVE5_HISTORY_12_T" in a treasure hunt,
  // so the two counts do not mix.
  return Numbered(KEY_BUYING_MOVE5_HISTORY, level) + (isTreasure ? "_T" : "");
}

int LocalDataManager::GetBuyingMove5History(int level, bool isTreasure) {
  return Int(GetKeyBuyingMove5Histroy(level, isTreasure));
}

void LocalDataManager::UpdateBuyingMove5History(int level, bool isTreasure) {
  Increment(GetKeyBuyingMove5Histroy(level, isTreasure));
}

void LocalDataManager::ClearBuyingMove5History(int level, bool isTreasure) {
  Store().DeleteKey(GetKeyBuyingMove5Histroy(level, isTreasure));
}

int LocalDataManager::Int(std::string_view key, int fallback) {
  return Store().GetInt(key, fallback);
}

float LocalDataManager::Float(std::string_view key) { return Store().GetFloat(key); }

std::string LocalDataManager::Text(std::string_view key, std::string_view fallback) {
  return Store().GetString(key, fallback);
}

void LocalDataManager::Put(std::string_view key, int value) { Store().SetInt(key, value); }

void LocalDataManager::Put(std::string_view key, float value) { Store().SetFloat(key, value); }

void LocalDataManager::Put(std::string_view key, std::string_view value) {
  Store().SetString(key, value);
}

// A missing key counts as 0, so the first call stores 1.
void LocalDataManager::Increment(std::string_view key) { Put(key, Int(key) + 1); }

std::string LocalDataManager::Today(std::string_view prefix) {
  // On day 45 the prefix "FBOneDay" gives "FBOneDay45"; the key changes at local midnight, which
  // puts a flag set the day before out of sight.
  return Numbered(prefix, LocalNow().DayOfYear());
}

std::string LocalDataManager::PairKey(std::string_view prefix, int first, int second) {
  // The underscore keeps 1 and 12 apart from 11 and 2.
  return fmt::format("{}{}_{}", prefix, first, second);
}

std::string LocalDataManager::TreasureKey(std::string_view prefix, int level) {
  // tboxID is read only once a player is loaded; before that box 0 stands in, so level 3 gives the
  // prefix followed by "0_3".
  return PairKey(prefix, PlayerState::userInfo() ? PlayerState::tboxID() : 0, level);
}

void LocalDataManager::DeleteBeginnerEndLevel() { Store().DeleteKey("BeginnerLeagueEndLevel"); }
