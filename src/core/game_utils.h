// Small helpers that the whole game shares: times and their texts, values for analytics, the
// current scene's blocker, and granting items.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/clock.h"
#include "engine/event.h"
#include "engine/node.h"
#include "engine/random.h"
#include "engine/routine.h"

struct CollectObject;

namespace GameUtils {

// Effect templates that several managers spawn.
inline constexpr const char* EFFECT_DUMMY_BLOCK = "DummyBlock";
inline constexpr const char* EFFECT_BLOCK_SPECIAL_GLOW = "FX_BlockSpecialGlow";
inline constexpr const char* EFFECT_ONE_TRY_IN_GAME = "FX_OneTryIngame";

// Reads `value` as UTC.
int ConvertToTimestamp(const DateTime& value);
// In local time.
DateTime UnixTimeStampToDateTime(double unixTimeStamp);
// The form in which the settings store keeps a moment.
enum class DateKind { Utc = 1, Local = 2 };
std::string ToBinaryDateText(std::int64_t unixMilliseconds, DateKind kind);
std::optional<std::int64_t> UnixMillisecondsOfBinaryDate(std::string_view text);
// -100 when there was no earlier session, -101 when it lies in the future.
int GetPlayerHoursSinceLastSession();
int GetPlayerDaysSinceLastSession();

std::string GetCurrencyNumberString(int number);   // 1,234 or 1.234, by the language
std::string SetCommaText(int number);              // 1,234 in every language
std::string MakeHourTimeString(int restTime);      // 100:00:00
std::string SecToMinSec(int rawSec);               // 62:05
std::string SecToDHMS(int rawSec);                 // 23:59:59, 1D 01:01:01
std::string SecToHoursOrDays(int rawSec);          // 99:59:59, 4D 04:00:00
std::string SecToHM(int rawSec);                   // 00:59
std::string SecToHour(int rawSec);                 // 2Hour
std::string RewardCountToString(int rewardCount);  // x299, 5min, 1hr
int LevelToStage(int level);

std::string GetAppEventPayCount();
int GetAppEventCurrentLife();
std::string GetAppEventNowDayOfWeek();
std::string GetAppEventNowTime();
std::string GetAppEventNowLocalTime();
int GetAppEventHighestLevel();
std::string GetAppEventHighestStage();
// The English name under which results report a goal.
std::string GetGoalString(const CollectObject& obj);

void ShowPopupBlocker(bool bShow);
bool IsLobbyScene();
bool IsUserReachedMaxLevel();
// A copy of a template. An unknown name is logged and gives null.
Node* CreateFX(std::string_view name, Node& parent);
Node* CreateUI(std::string_view name, Node& parent);
template <class T>
T* CreateUI(std::string_view name, Node& parent) {
  const Node* copy = CreateUI(name, parent);
  return copy ? copy->Get<T>() : nullptr;
}

// The name of a sprite.
std::string GetItemIcon(int iid);
// For timed buffs `count` is seconds. Telling the server is left to the caller.
void EarnItemByIID(int iid, int count);
// Unlimited lives or a buff, which only the device keeps count of.
bool IsTimedReward(int iid);
void SetInfinityLife(int sec);
bool IsItemLocked(int iid);
bool IgnoreStartPack();
Event<>& lastCostumeIIDResetNotification();
// The text key of something that the mascot says in a mood; all are said before one repeats.
std::string GetDulcieFeelingDescKey(int mood);

// Ends once the condition has held for more than `delay` seconds of real time without a break.
Routine WaitFor(std::function<bool()> condition, float delay);

template <class List>
void Shuffle(List& list) {
  for (int n = static_cast<int>(list.size()); n > 1; --n)
    std::swap(list[RandomInt(0, n)], list[n - 1]);
}

}  // namespace GameUtils
