/*
 * Collects what the event catalogue reports about player, session and device, and shapes it into
 * single values or ready groups of parameters. Readers that ask an optional manager fall back to a
 * neutral value while it does not exist, so an event sent during start-up still finds an answer.
 * The groups further down build on the small readers above them and can be placed inside an
 * event's own parameter list. Player data passes through Player, which always has a record to
 * return.
 */
#include "analytics/catalogue/facts.h"

#include <algorithm>
#include <utility>

#include "analytics/facebook_manager.h"
#include "core/game_utils.h"
#include "core/local_data_manager.h"
#include "core/version_qf.h"
#include "features/events/one_clear/one_clear_booster_info.h"
#include "features/store/lives/life_manager.h"
#include "features/teams/team_data_storage.h"
#include "net/network_manager.h"
#include "puzzle/level/hard_level_manager.h"
#include "ui/locale_manager.h"

namespace EventFacts {
namespace {

// 0 for a moment that has not been noted yet.
int SecondsSince(const DateTime& localTime) {
  if (localTime == DateTime{}) return 0;
  const DateTime now = LocalNow();
  // Milliseconds are included before dividing, so that only full seconds count. From 10.900 to
  // 12.100 gives 2000 + 100 - 900 = 1200, hence 1 second, where the whole seconds alone would give
  // 2.
  const std::int64_t milliseconds = (now.ToUnixSeconds() - localTime.ToUnixSeconds()) * 1000 +
                                    now.millisecond - localTime.millisecond;
  return static_cast<int>(milliseconds / 1000);
}

}  // namespace

bool HasPlayer() { return NetworkManager::userInfo() != nullptr; }

// Three forms count as having no account: an empty id, the placeholder constant and the text
// "off".
bool HasAccount() {
  const std::string& id = Player().br_uid;
  return !id.empty() && id != GameConstant::EMPTY_BR_UID && id != "off";
}

// Returns a default record when no game data is loaded, so callers can read fields without a null
// test. Where a missing player must be told from a real one, ask HasPlayer.
const UserInfo_Jons& Player() {
  static const UserInfo_Jons kNobody;
  return HasPlayer() ? *NetworkManager::userInfo() : kNobody;
}

std::string RecordId() { return HasPlayer() ? Player().br_uid : kNotApplicable; }

// The three buffs count as active only at exactly 1, while isFreeLife is passed on as it is.
LivesClock Lives() {
  const auto lives = LifeManager::Existing();
  if (!lives) return {};
  return {lives->life, lives->isFreeLife, lives->isMedalBuff == 1, lives->isTurtleBuff == 1,
          lives->isUFOBuff == 1};
}

int AppVersion() {
  const auto version = Version_QF::Existing();
  return version ? version->GetVersion() : 0;
}

std::string DeviceText() {
  const auto version = Version_QF::Existing();
  return version ? version->Device_Text() : kNotApplicable;
}

bool IsDevelopmentBuild() {
  const auto version = Version_QF::Existing();
  return version && version->isDevVersion;
}

bool IsSocialLogin() {
  const auto social = FacebookManager::Existing();
  return social && social->isFBLogin;
}

bool IsFirstRun() {
  const auto social = FacebookManager::Existing();
  return social && social->isFirstAppEvent;
}

bool IsHardLevel(int level) {
  const auto hardLevels = HardLevelManager::Existing();
  return hardLevels && hardLevels->IsHardLevel(level);
}

int FriendCount() {
  return HasPlayer() ? static_cast<int>(NetworkManager::friendsList().size()) : 0;
}

// Needs the oneClearInfo record to be in place, as it is read without a fallback.
int PartyStep() { return Globals().oneClearInfo->step.Get(); }

int Stock(int itemId) { return Player().ItemCount(itemId); }

// An empty result means that the price is unknown, either because no game data is loaded or
// because the item is not listed. This keeps it apart from a price of 0.
std::optional<int> Price(int itemId) {
  if (!HasPlayer()) return std::nullopt;
  const auto& items = NetworkManager::itemList();
  const auto item = std::ranges::find(items, itemId, &ItemList_Json::iid);
  return item == items.end() ? std::nullopt : std::optional(item->bundle_1_price);
}

// Treasure levels have a number of their own, so the flag decides which of the two counters
// applies.
int LevelInPlay() {
  return Globals().isTreauseLevel ? Globals().NowPlayTreasureLevel : Globals().NowPlayLevel;
}

// The player's current level is the one not yet cleared. With game_level 30, playing 12 gives
// true, playing 30 gives false, and 0, for no level, gives false.
bool WasLevelEverCleared() {
  return Globals().NowPlayLevel != 0 && Globals().NowPlayLevel != Player().game_level;
}

int InLevelItemsUsed() {
  const GameGlobalData& game = Globals();
  return game.quest_punchgun_use + game.quest_sandshovel_use + game.quest_crossdart_use +
         game.quest_netgun_use + game.quest_scissors_use;
}

int SessionSeconds() { return SecondsSince(Globals().SessionStartTime); }

// The division drops the remainder, so a minute counts only once it is complete.
int SessionMinutes() { return SessionSeconds() / GameConstant::ONE_MINUTE; }

const char* UpperYesNo(bool yes) { return yes ? "YES" : "NO"; }

const char* YesNo(bool yes) { return yes ? "Yes" : "No"; }

// Unlike the map's own count, this puts level 0 (none in play) in the first stage.
int StageOf(int level) { return (level - 1) / GameConstant::kLevelsPerStage + 1; }

// Rounds halves up for times from 0: 44 gives (4 + 0) * 10 = 40, and 45 gives (4 + 1) * 10 = 50.
int NearestTen(int seconds) { return (seconds / 10 + (seconds % 10 >= 5 ? 1 : 0)) * 10; }

// Dividing by a whole number is fine because the cents are converted first: 499 gives 4.99, not 4.
float Dollars(int cents) { return static_cast<float>(cents) / 100; }

// The texts are counted from OutOfMoves: that reason and the next give NO, and the third gives YES
// or YES-Retry depending on isQuit. Other reasons give nothing, so the order of ResultReason
// matters here.
std::optional<std::string_view> DidPlayerQuit(int resultReason, bool isQuit) {
  return Pick(resultReason, {"NO", "NO", isQuit ? "YES" : "YES-Retry"},
              static_cast<int>(ResultReason::OutOfMoves));
}

// Selects by position, with the first text standing for the number first: with first = 2, index 3
// gives the second text. Numbers outside the list give an empty result. The returned view outlives
// the list but not the characters it points to, so pass literals or other lasting text.
std::optional<std::string_view> Pick(int index, std::initializer_list<std::string_view> texts,
                                     int first) {
  if (index < first || index >= first + std::ssize(texts)) return std::nullopt;
  return texts.begin()[index - first];
}

// The position in the list is the location's number: 0 is not applicable, 3 is "Move+" and 6 is
// the last one known.
std::optional<std::string_view> CoinsNeededFor() {
  return Pick(Globals().CoinShopLocation, {kNotApplicable, "Booster", "Ingame Item", "Move+",
                                           "Life", "Automatic Popup", "Premium Gacha"});
}

// The comparison is exact, including case. The not-applicable text that DeviceText gives without
// version data matches none of the three, so the result is then empty.
std::optional<std::string_view> ByDevice(std::string_view ios, std::string_view android,
                                         std::string_view amazon) {
  const std::string device = DeviceText();
  if (device == "iOS") return ios;
  if (device == "android") return android;
  if (device == "aws") return amazon;
  return std::nullopt;
}

// The rows are built before the call even when the condition is false, so their expressions must
// be valid in either case.
EventParams OnlyIf(bool condition, EventParams rows) {
  return condition ? std::move(rows) : EventParams();
}

// Reads the id stored on the device, whereas RecordUid below takes the one in the loaded game
// data. Both use the same key, so an event should include only one of them.
EventParams StoredUid() { return {{"PLAYER_UID", LocalDataManager::GetBRUID()}}; }

EventParams RecordUid() { return {{"PLAYER_UID", RecordId()}}; }

EventParams KnownBruid() {
  return {{"PLAYER_BRUID", AppEventParam::AppEventParameters::GetPlayerUID()}};
}

// Knows two outcomes only: whatever is not marked as Amazon, including absent version data, is
// reported as Android. DevicePlatform is the one that tells iOS apart.
EventParams StorePlatform() {
  const auto version = Version_QF::Existing();
  return {{"PLATFORM", version && version->isAmazon ? "Mobile Amazon" : "Mobile Android"}};
}

EventParams DevicePlatform() {
  return {{"PLATFORM", ByDevice("Mobile iOS", "Mobile android", "Mobile Amazon")}};
}

// While isFreeLife is nonzero, the text "100" replaces the count; otherwise the count goes out as
// a number, such as 3.
EventParams LivesOrText100() {
  return {{"PLAYER_LIFE_REMAINS", Lives().isFreeLife != 0 ? EventValue("100") : Lives().life}};
}

EventParams LocalTimeStamp() { return {TIME_STAMP_DAY, TIME_STAMP_TIME_IN_A_DAY}; }

EventParams UtcTimeStamp() {
  return {{"TIME_STAMP_DAY", GameUtils::GetAppEventNowDayOfWeek()},
          {"TIME_STAMP_TIME_IN_A_DAY", GameUtils::GetAppEventNowTime()}};
}

EventParams SinceLastSession() {
  return {{"PLAYER_HOURS_SINCE_LAST_SESSION_END", GameUtils::GetPlayerHoursSinceLastSession()},
          {"PLAYER_DAYS_SINCE_LAST_SESSION_END", GameUtils::GetPlayerDaysSinceLastSession()}};
}

EventParams LanguageAndCountry() {
  return {{"PLAYER_LANGUAGE", LocaleManager::NameOf(LocaleManager::LoadLocaleCode())},
          {"PLAYER_COUNTRY", LocalDataManager::GetCountryCode()}};
}

// In a scene that is neither the lobby nor the level scene, the result has no rows, so the event
// lacks the WHERE key altogether.
EventParams SceneWhere() {
  if (GameUtils::IsLobbyScene()) return {{"WHERE", "Lobby"}};
  return OnlyIf(Globals().CURRENT_SCENE == GameGlobalData::INGAME_SCENE, {{"WHERE", "In-game"}});
}

EventParams Progress() { return {PLAYER_LEVEL_HIGHEST_PLAYABLE, PLAYER_STAGE_HIGHEST_PLAYABLE}; }

EventParams PlayerDays() {
  return {PLAYER_DAYS_SINCE_INSTALL, PLAYER_DAYS_SINCE_LAST_PURCHASE, PLAYER_DAYS_SINCE_LAST_LOGIN};
}

// The amount paid is held in cents, so 1250 is reported as 12.5.
EventParams RecordSpending() {
  return {{"PLAYER_TOTAL_SPENT_IN_DOLLAR", Dollars(Player().pay_price)},
          PLAYER_TOTAL_PURCHASE_COUNT};
}

EventParams Session() {
  return {SESSION_TIME_IN_SECONDS, SESSION_COUNT_PLAY, SESSION_COUNT_CLEAR, SESSION_COUNT_FAIL};
}

EventParams Place() { return {WHERE, LEVEL_PLAY_TYPE, LEVEL_NUMBER, STAGE_NUMBER}; }

// Rounded to tens, so a level that took 47 seconds is reported as 50 and one of 4 seconds as 0. A
// start time not yet noted also gives 0.
EventParams PlayTime() {
  return {{"PLAYTIME_IN_SECONDS", NearestTen(SecondsSince(Globals().GameStartTime))}};
}

EventParams LobbyIconClick() {
  return {PLAYER_UID,          PLAYER_VIP_TIER, PLAYER_LOGGED_IN_AS,      PLATFORM,
          PLAYER_WHICH_LEAGUE, Progress(),      PLAYER_DAYS_SINCE_INSTALL};
}

// Without team data the rows are still present, filled from a default TeamInfo and an empty rank,
// so the event keeps the same keys for players outside a team.
EventParams Team() {
  const auto teams = TeamDataStorage::Existing();
  const TeamInfo team = teams ? teams->myTeamInfo.team_info : TeamInfo();
  return {PLAYER_LEVEL_HIGHEST_PLAYABLE,
          {"TEAM_ID", team.team_id},
          {"TEAM_LEVEL_CONDITION", team.team_level_min},
          {"RANK_IN_TEAM", teams ? teams->myMemberInfo.rank : ""},
          {"TEAM_SCORE", team.team_point},
          {"NUMBER_OF_MEMBERS", team.member_count}};
}

// Sends 1 only if team data exists and holds a team id; otherwise it sends 0.
EventParams TeamJoined() {
  const auto teams = TeamDataStorage::Existing();
  return {{"TEAM_JOINED", int{teams && !teams->myTeamInfo.team_info.team_id.empty()}}};
}

}  // namespace EventFacts
