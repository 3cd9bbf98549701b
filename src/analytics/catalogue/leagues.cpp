// Leagues, medals and crystal trophies.

#include "analytics/app_event_info.h"
#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/game_utils.h"

using namespace EventFacts;

// Reports joining and finishing a league, medals earned and crystal trophies completed. Each
// sender gathers its rows at the moment of the call, from the standard parameters, the player's
// record, AppEventInfo or its own arguments, and passes them to SendAppEvent. Nothing is stored
// between calls, so the events do not depend on one another. What does matter is when a sender is
// called relative to updates of the player's record, because balances and levels are read as they
// stand.
void FacebookManager::SendAppEventChampLeagueJoined() {
  SendAppEvent("CHAMP_LEAGUE_JOINED_M", 0,
               {PLAYER_UID,
                PLAYER_LOGGED_IN_AS,
                PLATFORM,
                PLAYER_VIP_TIER,
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                PLAYER_TOTAL_SPENT_IN_DOLLAR,
                PLAYER_TOTAL_PURCHASE_COUNT,
                PLAYER_AVERAGE_PRICE_PER_PURCHASE,
                PlayerDays(),
                Progress(),
                {"PLAYER_BOOSTER_REMAINS_3MOVE", Stock(kThreeMoves)},
                {"PLAYER_BOOSTER_REMAINS_UFO", Stock(kUfo)},
                {"PLAYER_BOOSTER_REMAINS_TURTLE", Stock(kTurtle)},
                {"PLAYER_INGAME_ITEM_REMAINS_PUNCHGUN", Stock(kPunchGun)},
                {"PLAYER_INGAME_ITEM_REMAINS_SANDSHOVEL", Stock(kSandShovel)},
                {"PLAYER_INGAME_ITEM_REMAINS_DART", Stock(kCrossDart)},
                {"PLAYER_INGAME_ITEM_REMAINS_NETGUN", Stock(kNetGun)},
                {"PLAYER_INGAME_ITEM_REMAINS_SCISSORS", Stock(kScissors)}});
}

void FacebookManager::SendAppEventLeagueIconClick() {
  SendAppEvent("LEAGUE_ICON_CLICKED_M", 0, LobbyIconClick());
}

void FacebookManager::SendAppeventLeagueFinished() {
  const LeagueFinished& league = AppEventInfo::leagueFinished();
  // Both the league and the rank have to be known; one "N/A" is enough to treat the result as
  // unknown.
  const bool isKnown =
      league.FinishedLeague() != kNotApplicable && league.LeagueRank() != kNotApplicable;
  const int clicks = league.IconClickCount();
  // The value to sum must be a number, so an unknown result gives 0 there while the row says
  // "N/A". With a known result and 4 clicks, both are 4.
  SendAppEvent("LEAGUE_FINISHED_M", isKnown ? clicks : 0,
               {PLAYER_VIP_TIER,
                {"PLAYER_FINISHED_LEAGUE", league.FinishedLeague()},
                {"PLAYER_LEAGUE_RANK", league.LeagueRank()},
                {"LEAGUE_ICON_CLICK_COUNT", isKnown ? clicks : EventValue(kNotApplicable)},
                {"PLAYER_FINISHED_LEAGUE_MEDAL", league.Medal()}});
}

void FacebookManager::SendAppLeagueTimeFailed() {
  SendAppEvent("LEAGUE_TIME_FAILED", 0, {PLAYER_UID});
}

// The balance before the event is worked out from the record. If 30 medals earned in a level have
// brought it to 130, then 130 - 30 = 100 is reported; for "Quest" the record still says 100 and is
// sent unchanged. The location must be exactly "Quest" for this, and any other source has to call
// after the record is updated.
void FacebookManager::SendMedalPointEarned(int earned, Text location) {
  // A quest's medals are reported before they reach the player's record.
  const int before = Player().league_honor_point - (location == "Quest" ? 0 : earned);
  // The highest playable level is one past the record's game_level, so 41 is sent as 42.
  SendAppEvent("MEDAL_POINT_EARNED_M", earned,
               {PLAYER_UID,
                DID_PLAYER_EVER_PAY,
                PLAYER_LOGGED_IN_AS,
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                {"PLAYER_LEVEL_HIGHEST_PLAYABLE", Player().game_level + 1},
                LocalTimeStamp(),
                {"MEDAL_POINT_AMOUNT", earned},
                PLAYER_WHICH_LEAGUE,
                IS_TBOX_BUFF_ON,
                {"PLAYER_MEDAL_BALANCE_BEFORE_EVENT", before},
                {"EARNED_BY", location}});
}

// The four totals are plain integers that arrive from bronze up to crystal, while the rows run
// from crystal down to bronze. Two arguments in the wrong order would still compile and be sent
// under each other's keys.
void FacebookManager::SendAppEventCrystalComplete(int currentLevel, int totalBronze,
                                                  int totalSilver, int totalGold, int totalCrystal,
                                                  Text rewardType, Text rewardSpecific,
                                                  Text accessedBy) {
  // The payment, life, highest level and highest stage rows take their values from GameUtils, not
  // from the standard parameters used by the other league events. The two forms need not agree, so
  // exchanging one for the other may change what the reports receive.
  SendAppEvent("CRYSTAL_TROPHY_COMPLETED_M", 0,
               {StoredUid(),
                KnownBruid(),
                {"CRYSTAL_TROPHY_LEVEL_INFO", currentLevel},
                {"CRYSTAL_TROPHY_LEVEL_SUM", totalCrystal},
                {"GOLD_TROPHY_LEVEL_SUM", totalGold},
                {"SILVER_TROPHY_LEVEL_SUM", totalSilver},
                {"BRONZE_TROPHY_LEVEL_SUM", totalBronze},
                {"CRYSTAL_TROPHY_REWARD_TYPE", rewardType},
                {"CRYSTAL_TROPHY_TYPE_SPECIFIC", rewardSpecific},
                {"ACCESSED_BY", accessedBy},
                {"DID_PLAYER_EVER_PAY", GameUtils::GetAppEventPayCount()},
                SESSION_COUNT_PLAY,
                PLAYER_DAYS_SINCE_INSTALL,
                {"PLAYER_LIFE_BALANCE_BEFORE_EVENT", GameUtils::GetAppEventCurrentLife()},
                UtcTimeStamp(),
                {"PLAYER_LEVEL_HIGHEST_PLAYABLE", GameUtils::GetAppEventHighestLevel()},
                {"PLAYER_STAGE_HIGHEST_PLAYABLE", GameUtils::GetAppEventHighestStage()},
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                SinceLastSession()});
}
