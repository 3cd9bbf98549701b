// The vocabulary of the event catalogue: the game state that events read, the forms in which they
// write it, and the rows that several of them share.
//
// Reading a fact never fails and never creates a manager; what is missing reads as 0 or empty.
// Where two forms of one fact exist, both are in use and the reports built on them expect each.
#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "analytics/standard_params.h"
#include "core/game_global_data.h"
#include "core/records/user_records.h"

namespace EventFacts {

using enum AppEventParam::ParamType;
using namespace ItemId;

inline constexpr char kNotApplicable[] = "N/A";
inline constexpr int kUnlimitedLives = 100;

struct LivesClock {
  int life = 0;
  int isFreeLife = 0;
  bool isMedalBuff = false;
  bool isTurtleBuff = false;
  bool isUFOBuff = false;
};

// The state.
bool HasPlayer();
bool HasAccount();
const UserInfo_Jons& Player();
std::string RecordId();  // "N/A" without a record.
LivesClock Lives();
int AppVersion();
std::string DeviceText();
bool IsDevelopmentBuild();
bool IsSocialLogin();
bool IsFirstRun();
bool IsHardLevel(int level);
int FriendCount();
int PartyStep();
int Stock(int itemId);
std::optional<int> Price(int itemId);
int LevelInPlay();  // Of the treasure hunt, if that is being played.
bool WasLevelEverCleared();
int InLevelItemsUsed();
int SessionSeconds();
int SessionMinutes();

// The forms.
const char* UpperYesNo(bool yes);  // "YES" or "NO"
const char* YesNo(bool yes);       // "Yes" or "No"
int StageOf(int level);
int NearestTen(int seconds);
float Dollars(int cents);
std::optional<std::string_view> DidPlayerQuit(int resultReason, bool isQuit);
// The text at `index` of a list that is numbered from `first`, if there is one.
std::optional<std::string_view> Pick(int index, std::initializer_list<std::string_view> texts,
                                     int first = 0);
std::optional<std::string_view> CoinsNeededFor();
std::optional<std::string_view> ByDevice(std::string_view ios, std::string_view android,
                                         std::string_view amazon);
EventParams OnlyIf(bool condition, EventParams rows);

// The rows.
EventParams StoredUid();
EventParams RecordUid();
EventParams KnownBruid();
EventParams StorePlatform();   // "Mobile Android" or "Mobile Amazon", by the store built for.
EventParams DevicePlatform();  // "Mobile android" and its like; left out for an unknown device.
EventParams LivesOrText100();
EventParams LocalTimeStamp();
EventParams UtcTimeStamp();
EventParams SinceLastSession();
EventParams LanguageAndCountry();
EventParams SceneWhere();  // Left out in any scene but the lobby and a level.
EventParams Progress();
EventParams PlayerDays();
EventParams RecordSpending();
EventParams Session();
EventParams Place();
EventParams PlayTime();
EventParams LobbyIconClick();
EventParams Team();
EventParams TeamJoined();

}  // namespace EventFacts
