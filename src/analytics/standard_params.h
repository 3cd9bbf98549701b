// The facts about the player and the moment that many analytics events share. Each is written under
// the name of its `ParamType`; facts of a player who has no record yet read as 0 or "N/A".
#pragma once

#include <initializer_list>
#include <string>

#include "analytics/event_params.h"

namespace AppEventParam {

enum class ParamType {
  TIME_STAMP_DAY,
  TIME_STAMP_TIME_IN_A_DAY,
  PLATFORM,
  PLAYER_APP_VERSION,
  PLAYER_UID,
  PLAYER_LOGGED_IN_AS,
  PLAYER_NUMBER_OF_GAME_FRIENDS,
  PLAYER_LEVEL_HIGHEST_PLAYABLE,
  PLAYER_STAGE_HIGHEST_PLAYABLE,
  PLAYER_COIN_BALANCE_BEFORE_EVENT,
  PLAYER_DAYS_SINCE_INSTALL,
  PLAYER_DAYS_SINCE_LAST_PURCHASE,
  PLAYER_DAYS_SINCE_LAST_LOGIN,
  PLAYER_TOTAL_SPENT_IN_DOLLAR,
  PLAYER_TOTAL_PURCHASE_COUNT,
  PLAYER_AVERAGE_PRICE_PER_PURCHASE,
  PLAYER_TOTAL_MEDAL_POINT,
  PLAYER_LIFE_REMAINS,
  DID_PLAYER_EVER_PAY,
  IS_PARTY_TIME,
  IS_FPS_BELOW_10,
  TIME_ELAPSED_SINCE_LAUNCH_IN_SECONDS,
  TIME_ELAPSED_SINCE_LAST_STEP_IN_SECONDS,
  OLD_PLAYER_FB_LOGIN_LAST_STEP,
  PLAYER_VIP_TIER,
  WHERE,
  NEEDED_COINS_FOR_WHAT,
  LEVEL_PLAY_TYPE,
  LEVEL_NUMBER,
  STAGE_NUMBER,
  IS_CHAMP_LEAGUE_PLAYER,
  PLAYER_WHICH_LEAGUE,
  IS_TBOX_BUFF_ON,
  IS_HARD_LEVEL,
  NUMBER_OF_MOVES_USED,
  NUMBER_OF_SHUFFLES,
  IS_THIS_LEVEL_EVER_CLEARED,
  SESSION_TIME_IN_SECONDS,
  SESSION_COUNT_PLAY,
  SESSION_COUNT_CLEAR,
  SESSION_COUNT_FAIL,
  IS_UNLIMITED_LIFE_ON,
  IS_FIRST_SESSION,
  PLACE_LAST_PLAYED,
  LEVEL_LAST_PLAYED,
  COUNT_FAIL_STREAK,
};

struct AppEventParameters {
  // With `bPretendIngame` the place is reported as a level's even while the lobby is shown.
  static void SetParam(EventParams& dicParam, ParamType type, bool bPretendIngame = false);
  static std::string GetPlatformName();
  static std::string GetPlayerUID();
};

}  // namespace AppEventParam

using AppEventParam::ParamType;

// Standard parameters as they read during a level, for events sent on the way into one.
EventParams InLevel(std::initializer_list<ParamType> types);
