/*
 * Turns a ParamType into a one-entry set of event parameters whose value is read from the global
 * game, player and life state at the time of the call. RowOf picks the value, with small helpers
 * for those that need working out, and SetParam adds the resulting row to the caller's parameters.
 * InLevel does this for a list of types with the pretend flag on. Nothing is kept between calls,
 * so the same type can read differently a moment later.
 */
#include "analytics/standard_params.h"

#include <fmt/format.h>

#include <array>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "analytics/initial_launch_funnel_manager.h"
#include "analytics/performance_checker.h"
#include "core/game_utils.h"
#include "engine/clock.h"

using namespace EventFacts;
using Standard = AppEventParam::AppEventParameters;

namespace {

// Indexed by DayOfWeek(), so the order of the names must follow its numbering.
constexpr std::array kDayNames = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                  "Thursday", "Friday", "Saturday"};
// One frame in 0.1 seconds is a rate of 10 frames per second, which is where IS_FPS_BELOW_10 gets
// its limit.
constexpr float kSlowFrameSeconds = 0.1f;

// Prices are held in hundredths, hence the factor 0.01. Taking off 0.05 before rounding to one
// decimal cuts the average down instead of rounding it up: 1497 over 3 purchases is 4.99, then
// 4.94, and is written "4.9" where plain rounding would give "5.0". The early return keeps a
// player without purchases from dividing by zero.
std::string AveragePrice() {
  const UserInfo_Jons& player = Player();
  if (player.pay_count < 1) return "0";
  return fmt::format("{:.1f}",
                     static_cast<double>(player.pay_price) / player.pay_count * 0.01 - 0.05);
}

// A missing grade can arrive as an empty text or as the word "null"; both count as a non-payer. A
// grade of "3" becomes "VIP 3".
std::string VipTier() {
  const std::string& grade = Player().vip_grade;
  return grade.empty() || grade == "null" ? "Non-payer" : "VIP " + grade;
}

// The lobby is tested first, and RowOf never passes it as true while pretending. Pretending also
// skips the scene test, because the level's scene may not be current yet; without that the answer
// would be "Etc".
const char* Where(bool isInLobby, bool pretendInLevel) {
  if (isInLobby) return "Lobby";
  if (!pretendInLevel && Globals().CURRENT_SCENE != GameGlobalData::INGAME_SCENE) return "Etc";
  return Globals().isTreauseLevel ? "Ingame - TreasureHunt" : "Ingame - Level";
}

// A treasure level is named as such before difficulty or challenge is looked at, so those two
// flags matter for ordinary levels only.
std::string LevelPlayType() {
  if (Globals().isTreauseLevel) return "Treasure Level";
  if (IsHardLevel(Globals().NowPlayLevel))
    return Globals().isChallenge ? "Hard Crystal Level" : "Hard Level";
  return Globals().isChallenge ? "Normal Crystal Level" : "Normal Level";
}

// The type of the value varies: a text such as "Treasurehunt 12" in a treasure level, otherwise
// the plain level number.
EventValue LevelNumber() {
  if (Globals().isTreauseLevel) return fmt::format("Treasurehunt {}", Player().game_level_tbox);
  return Globals().NowPlayLevel;
}

EventValue StageNumber() {
  if (Globals().isTreauseLevel) return "Treasurehunt";
  return StageOf(Globals().NowPlayLevel);
}

// Both conditions must hold, so a later session on the day of creation does not count.
bool IsFirstSession() {
  return FacebookManager::GetDurationAfterAccountCreated() == 0 && Globals().popupSession == 1;
}

// The key of a standard parameter is the name of its type.
#define PARAMETER(type, value) \
  case type:                   \
    return {                   \
      {                        \
        #type, value           \
      }                        \
    }

// Each PARAMETER case returns at once, so only the value asked for is computed. The key is the
// enumerator's own spelling, which means that renaming an enumerator renames the key in the events
// that are sent.
EventParams RowOf(ParamType type, bool pretendInLevel) {
  const GameGlobalData& game = Globals();
  const UserInfo_Jons& player = Player();
  // Pretending overrides the real scene here, so that the place, play type, level and stage below
  // all read as a level's.
  const bool isInLobby = GameUtils::IsLobbyScene() && !pretendInLevel;
  switch (type) {
    PARAMETER(TIME_STAMP_DAY, kDayNames.at(LocalNow().DayOfWeek()));
    PARAMETER(TIME_STAMP_TIME_IN_A_DAY, GameUtils::GetAppEventNowLocalTime());
    PARAMETER(PLATFORM, Standard::GetPlatformName());
    PARAMETER(PLAYER_APP_VERSION, AppVersion());
    PARAMETER(PLAYER_UID, Standard::GetPlayerUID());
    PARAMETER(PLAYER_LOGGED_IN_AS, IsSocialLogin() ? "Facebook" : "Guest");
    PARAMETER(PLAYER_NUMBER_OF_GAME_FRIENDS, FriendCount());
    PARAMETER(PLAYER_LEVEL_HIGHEST_PLAYABLE, player.game_level);
    PARAMETER(PLAYER_STAGE_HIGHEST_PLAYABLE, StageOf(player.game_level));
    PARAMETER(PLAYER_COIN_BALANCE_BEFORE_EVENT, player.coin);
    PARAMETER(PLAYER_DAYS_SINCE_INSTALL, player.reg_since_ago);
    PARAMETER(PLAYER_DAYS_SINCE_LAST_PURCHASE, player.last_pay_since_ago);
    PARAMETER(PLAYER_DAYS_SINCE_LAST_LOGIN, player.last_login_since_ago);
    // Hundredths again: 1497 is reported as 14.97.
    PARAMETER(PLAYER_TOTAL_SPENT_IN_DOLLAR, static_cast<float>(player.pay_price) * 0.01f);
    PARAMETER(PLAYER_TOTAL_PURCHASE_COUNT, player.pay_count);
    PARAMETER(PLAYER_AVERAGE_PRICE_PER_PURCHASE, AveragePrice());
    PARAMETER(PLAYER_TOTAL_MEDAL_POINT, player.league_honor_point);
    // Any nonzero isFreeLife replaces the number of lives with the unlimited mark.
    PARAMETER(PLAYER_LIFE_REMAINS, Lives().isFreeLife != 0 ? kUnlimitedLives : Lives().life);
    PARAMETER(DID_PLAYER_EVER_PAY, UpperYesNo(player.pay_count >= 1));
    PARAMETER(IS_PARTY_TIME, PartyStep());
    PARAMETER(IS_FPS_BELOW_10, UnscaledDeltaTime() >= kSlowFrameSeconds);
    PARAMETER(TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS, int(PerformanceChecker::SinceCheckStart()));
    PARAMETER(TIME_ELAPSED_SINCE_LAST_STEP_IN_SECONDS, int(PerformanceChecker::SinceTimeLap()));
    PARAMETER(OLD_PLAYER_FB_LOGIN_LAST_STEP, InitialLaunchFunnelManager::GetSLastStep());
    PARAMETER(PLAYER_VIP_TIER, VipTier());
    PARAMETER(WHERE, Where(isInLobby, pretendInLevel));
    PARAMETER(NEEDED_COINS_FOR_WHAT, CoinsNeededFor());
    PARAMETER(LEVEL_PLAY_TYPE, isInLobby ? kNotApplicable : LevelPlayType());
    // -1 stands for "no level" in the lobby, here and for the stage.
    PARAMETER(LEVEL_NUMBER, isInLobby ? -1 : LevelNumber());
    PARAMETER(STAGE_NUMBER, isInLobby ? -1 : StageNumber());
    PARAMETER(PLAYER_WHICH_LEAGUE, player.league_type);
    PARAMETER(IS_TBOX_BUFF_ON, UpperYesNo(Lives().isMedalBuff));
    PARAMETER(IS_HARD_LEVEL, YesNo(IsHardLevel(game.NowPlayLevel)));
    PARAMETER(NUMBER_OF_MOVES_USED, game.NUMBER_OF_MOVES_USED);
    PARAMETER(NUMBER_OF_SHUFFLES, game.NUMBER_OF_SHUFFLES);
    PARAMETER(IS_THIS_LEVEL_EVER_CLEARED,
              GameUtils::IsLobbyScene() ? kNotApplicable : UpperYesNo(WasLevelEverCleared()));
    PARAMETER(SESSION_TIME_IN_SECONDS, NearestTen(SessionSeconds()));
    PARAMETER(SESSION_COUNT_PLAY, game.sessionPlayCount);
    PARAMETER(SESSION_COUNT_CLEAR, game.sessionCleartCount);
    PARAMETER(SESSION_COUNT_FAIL, game.sessionFailCount);
    PARAMETER(IS_UNLIMITED_LIFE_ON, YesNo(Lives().isFreeLife == 1));
    PARAMETER(IS_FIRST_SESSION, UpperYesNo(IsFirstSession()));
    PARAMETER(PLACE_LAST_PLAYED,
              Pick(int(game.LastPlayType), {"NONE", "NORMAL", "TREASURE", "CHAMPION"}, -1));
    PARAMETER(LEVEL_LAST_PLAYED, game.LastPlayLevel);
    PARAMETER(COUNT_FAIL_STREAK, game.continuous_fail_count);
    // This type has no value: it logs an error and leaves the switch for the empty row, so
    // SetParam has no entry to add.
    case IS_CHAMP_LEAGUE_PLAYER:
      LogError("[QF] Appevent not handled!! IS_CHAMP_LEAGUE_PLAYER");
  }
  return {};
}

#undef PARAMETER

}  // namespace

void Standard::SetParam(EventParams& dicParam, ParamType type, bool bPretendIngame) {
  dicParam.Add(RowOf(type, bPretendIngame));
}

// There are two answers only; any device text other than "android" is reported as Amazon.
std::string Standard::GetPlatformName() {
  return DeviceText() == "android" ? "Mobile Android" : "Mobile Amazon";
}

std::string Standard::GetPlayerUID() { return HasAccount() ? Player().br_uid : kNotApplicable; }

// Useful just before a level opens: with the lobby still shown, WHERE gives "Ingame - Level" or
// its treasure form, and LEVEL_NUMBER gives the level instead of -1.
EventParams InLevel(std::initializer_list<ParamType> types) {
  EventParams params;
  for (const ParamType type : types) Standard::SetParam(params, type, true);
  return params;
}
