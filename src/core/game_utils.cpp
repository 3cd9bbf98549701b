/*
 * Turns moments and spans of seconds into display text, stored dates and analytics values, and
 * answers questions about the player's level. Spans given in seconds are built up from shared
 * pieces: hours and minutes, then seconds, then days. The helpers that need a level read it
 * through one function that copes with there being no player yet. Little is kept between calls:
 * the costume event and the mascot's unsaid texts live in the run's state, while the rest works
 * from its arguments, the clock and the game's current data.
 */
#include "core/game_utils.h"

#include <algorithm>
#include <map>
#include <numeric>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "core/player_state.h"
#include "engine/strings.h"

namespace GameUtils {
namespace {

using GameConstant::kLevelsPerStage;
using GameConstant::ONE_DAY;
using GameConstant::ONE_HOUR;
using GameConstant::ONE_MINUTE;

// A stored date counts ticks of 100 ns from the year 1, and keeps its kind in the top two bits.
constexpr std::int64_t kTicksPerMillisecond = 10'000;
// The span from 1 January of year 1 to 1 January 1970 is 719,162 days of 86,400 seconds.
constexpr std::int64_t kMillisecondsBeforeUnix = 62'135'596'800'000;
// Utc sets bit 62. Local sets bit 63, the sign bit, so a local date is stored as a negative
// number.
constexpr int kDateKindShift = 62;

// Both codes are negative, which a measured span never is, so callers can test for them before
// using the number.
constexpr int kNoEarlierSession = -100;
constexpr int kSessionInFuture = -101;

struct CostumeReset {
  Event<> event;
};

// By mood, the numbers of the texts that the mascot has not said yet.
struct UnsaidTexts {
  // An empty list means that every text of the mood has been said, or that none was asked for yet;
  // both lead to a refill.
  std::array<std::vector<int>, GameConstant::DULCIE_MENTS.size()> numbers;
};

// Counts whole units and drops the rest: 47 hours give 1 day. A stored time that is not a number
// counts as no earlier session.
int TimeSinceLastSession(int unitSeconds) {
  const auto last = UnixMillisecondsOfBinaryDate(LocalDataManager::GetLastSessionTime());
  if (!last) return kNoEarlierSession;
  const std::int64_t span = UnixMilliseconds() - *last;
  return span < 0 ? kSessionInFuture : static_cast<int>(span / 1000 / unitSeconds);
}

// Integer division rounds down to the half hour: 14:47 becomes 14:30 and 14:29 becomes 14:00.
std::string HalfHourOf(const DateTime& time) {
  return fmt::format("{:02}:{:02}", time.hour, time.minute / 30 * 30);
}

// The analytics ask before there is a player.
int PlayerLevel() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  return player ? player->game_level : 0;
}

}  // namespace

int ConvertToTimestamp(const DateTime& value) { return static_cast<int>(value.ToUnixSeconds()); }

DateTime UnixTimeStampToDateTime(double unixTimeStamp) {
  // The offset is added so that the fields read as local time. ConvertToTimestamp takes its input
  // as UTC, so passing this result to it does not give back the same number.
  return DateTime::FromUnixMilliseconds(
      static_cast<std::int64_t>((unixTimeStamp + UtcOffsetSeconds()) * 1000));
}

std::string ToBinaryDateText(std::int64_t unixMilliseconds, DateKind kind) {
  // The arithmetic is unsigned so that the kind can reach the top bit. Unix time 0 gives
  // 621,355,968,000,000,000 ticks; with Utc the stored text is 5233041986427387904.
  const auto ticks =
      static_cast<std::uint64_t>(unixMilliseconds + kMillisecondsBeforeUnix) * kTicksPerMillisecond;
  return std::to_string(
      static_cast<std::int64_t>(ticks | static_cast<std::uint64_t>(kind) << kDateKindShift));
}

// Only text that is not a number gives nullopt. "0" is a valid date in the year 1 and gives a
// large negative result.
std::optional<std::int64_t> UnixMillisecondsOfBinaryDate(std::string_view text) {
  const auto binary = ParseInt64(text);
  if (!binary) return std::nullopt;
  // The mask removes the kind, which also makes the negative numbers of local dates usable. The
  // caller is not told which kind it was.
  const std::int64_t ticks = *binary & ((std::int64_t{1} << kDateKindShift) - 1);
  return ticks / kTicksPerMillisecond - kMillisecondsBeforeUnix;
}

int GetPlayerHoursSinceLastSession() { return TimeSinceLastSession(ONE_HOUR); }

int GetPlayerDaysSinceLastSession() { return TimeSinceLastSession(ONE_DAY); }

std::string SetCommaText(int number) { return WithThousandsSeparators(number); }

std::string MakeHourTimeString(int restTime) {
  return fmt::format("{}:{:02}", SecToHM(restTime), restTime % ONE_MINUTE);
}

std::string SecToMinSec(int rawSec) {
  return fmt::format("{:02}:{:02}", rawSec / ONE_MINUTE, rawSec % ONE_MINUTE);
}

// For 90,061 seconds, one day is split off and the remaining 3,661 give 01:01:01, hence "1D
// 01:01:01".
std::string SecToDHMS(int rawSec) {
  const std::string clock = MakeHourTimeString(rawSec % ONE_DAY);
  return rawSec < ONE_DAY ? clock : fmt::format("{}D {}", rawSec / ONE_DAY, clock);
}

// The switch comes at 360,000 seconds: one second less is still 99:59:59, then it reads 4D
// 04:00:00.
std::string SecToHoursOrDays(int rawSec) {
  constexpr int kHoursBeforeDays = 100;
  return rawSec < kHoursBeforeDays * ONE_HOUR ? MakeHourTimeString(rawSec) : SecToDHMS(rawSec);
}

std::string SecToHM(int rawSec) {
  return fmt::format("{:02}:{:02}", rawSec / ONE_HOUR, rawSec % ONE_HOUR / ONE_MINUTE);
}

std::string SecToHour(int rawSec) { return fmt::format("{}Hour", rawSec / ONE_HOUR); }

// Rounds up, so the last level of a stage still belongs to it. If a stage had 20 levels, level 20
// would give 1 and level 21 would give 2. Level 0 gives 0.
int LevelToStage(int level) {
  return level / kLevelsPerStage + (level % kLevelsPerStage != 0 ? 1 : 0);
}

std::string GetAppEventPayCount() {
  const UserInfo_Jons* player = PlayerState::userInfo();
  return player && player->pay_count != 0 ? "YES" : "NO";
}

std::string GetAppEventNowDayOfWeek() {
  constexpr std::array kDays{"SUN", "MON", "TUE", "WED", "THU", "FRI", "SAT"};
  return kDays.at(UtcNow().DayOfWeek());
}

std::string GetAppEventNowTime() { return HalfHourOf(UtcNow()); }

std::string GetAppEventNowLocalTime() { return HalfHourOf(LocalNow()); }

// Without a player this is 1, which GetAppEventHighestStage reports as "01-1".
int GetAppEventHighestLevel() { return PlayerLevel() + 1; }

std::string GetAppEventHighestStage() {
  const int level = GetAppEventHighestLevel();
  // Taking 1 off before the remainder and adding it back numbers a stage's levels from 1;
  // otherwise its last level would come out as 0.
  return fmt::format("{:02}-{}", LevelToStage(level), (level - 1) % kLevelsPerStage + 1);
}

std::string GetGoalString(const CollectObject& obj) {
  static const std::map<ObstacleType, const char*> kObstacles = {
      {ObstacleType::WoodBlock, "Wood Block"},
      {ObstacleType::JackInTheBox, "Jack In The Box"},
      {ObstacleType::TeddyBear, "Teddy Bear"},
      {ObstacleType::Shield, "Shield"},
      {ObstacleType::Nibs, "Nibs"},
      {ObstacleType::MiddleLayerObstacle, "Tile Layer"},
      {ObstacleType::BringDown_1, "Bring Down"},
      {ObstacleType::SplashTile, "Splash Tile"},
      {ObstacleType::ButtonBlock, "Button Block"},
      {ObstacleType::Popcorn, "Popcorn"},
  };
  static const std::map<BlockType, const char*> kBlocks = {
      {BlockType::Normal, "Normal Block"},
      {BlockType::Boomerang, "Boomerang Block"},
      {BlockType::HorizontalRocket, "Rocket Block"},
      {BlockType::VerticalRocket, "Rocket Block"},
      {BlockType::TNT, "TNT Block"},
      {BlockType::UFO, "UFO Block"},
  };
  const ObjectType kind = obj.collectObjectType;
  // The obstacle is looked up first, so it decides the name when both types are in the tables. A
  // goal in neither table gives an empty text.
  if (kObstacles.contains(kind.obstacleType)) return kObstacles.at(kind.obstacleType);
  return kBlocks.contains(kind.blockType) ? kBlocks.at(kind.blockType) : "";
}

bool IsLobbyScene() { return Globals().CURRENT_SCENE == GameGlobalData::LOBBY_SCENE; }

// A level equal to the maximum does not count: with a maximum of 150, this turns true at 151.
bool IsUserReachedMaxLevel() { return Globals().GameMaxLevel < PlayerLevel(); }

// An unknown item, or a catalogue that is not loaded, counts as locked. The item opens at exactly
// its unlock level.
bool IsItemLocked(int iid) {
  const UserGameDataContainer* data = GameDataManager::GameData();
  const ItemList_Json* item = data ? data->FindCatalogueItem(iid) : nullptr;
  return !item || PlayerLevel() < item->unlock_level;
}

Event<>& lastCostumeIIDResetNotification() { return RunState<CostumeReset>().event; }

std::string GetDulcieFeelingDescKey(int mood) {
  std::vector<int>& unsaid = RunState<UnsaidTexts>().numbers.at(mood);
  if (unsaid.empty()) {
    // At least one number is put in, because RandomPick needs something to pick from even when the
    // count is 0. With a count of 3 the list is 1, 2, 3, and picking 2 leaves 1 and 3. A changed
    // count takes effect at the next refill, and the text said last may then come up again at
    // once.
    unsaid.resize(std::max(Globals().dulcieFeelingDescCount.at(mood), 1));
    std::iota(unsaid.begin(), unsaid.end(), 1);
  }
  const int number = RandomPick(unsaid);
  std::erase(unsaid, number);
  return GameConstant::DULCIE_MENTS.at(mood) + std::to_string(number);
}

// The condition is taken by value so that it stays alive while the routine is suspended. One false
// frame puts the held time back to 0, however close it was to the delay. With a delay of 0 the
// condition must still hold for a frame whose time is above 0.
Routine WaitFor(std::function<bool()> condition, float delay) {
  for (float held = 0; held <= delay;) {
    held = condition() ? held + UnscaledDeltaTime() : 0;
    co_await NextFrame();
  }
}

}  // namespace GameUtils
