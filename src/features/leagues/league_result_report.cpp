/*
 * Turns a finished season into one analytics event and keeps a running count of how often the
 * player has had that result, loaded and saved by the pair of tiers. The result selects a row of
 * kReports, which holds the event's name, two of its parameter names and the functions for the
 * count. The count is raised and saved before the event is sent, so the number reported includes
 * the present season.
 */
#include <fmt/format.h>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "features/leagues/league_result_popup.h"
#include "features/leagues/league_tiers.h"

namespace {

using namespace EventFacts;

struct Report {
  const char* event;
  const char* tierKey;
  const char* countKey;
  int (*loadCount)(int from, int to);
  void (*saveCount)(int from, int to, int count);
};

// By the result, from a demotion up.
constexpr Report kReports[] = {
    {"LEAGUE_RESULT_DOWN_M", "PLAYER_DOWN_LEAGUE", "PLAYER_LEAGUE_DOWN_COUNT",
     LocalDataManager::LoadLeagueRankDown, LocalDataManager::SaveLeagueRankDown},
    {"LEAGUE_RESULT_STAY_M", "PLAYER_STAY_LEAGUE", "PLAYER_LEAGUE_STAY_COUNT",
     LocalDataManager::LoadLeagueRankStay, LocalDataManager::SaveLeagueRankStay},
    {"LEAGUE_RESULT_UP_M", "PLAYER_UP_LEAGUE", "PLAYER_LEAGUE_UP_COUNT",
     LocalDataManager::LoadLeagueRankUp, LocalDataManager::SaveLeagueRankUp},
};

// An id the catalogue does not know is looked up as type 0. Whatever Pick finds no text for is
// reported as "ETC".
std::string_view RewardType(int itemID) {
  if (itemID == 0) return "Coin Only";
  const ItemList_Json* item = GameDataManager::GameData()->FindCatalogueItem(itemID);
  return Pick(item ? item->item_type : 0, {"Coin and Start Item", "Coin and Ingame Item"}, 1)
      .value_or("ETC");
}

// 500 coins with two of item 7 give "Coin +500 Type 7 +2" as the whole prize and "Type 7 +2" as
// the item; without an item these are "Coin +500" and "None".
EventParams Prize(const LeagueResultPopup& result) {
  const bool hasItem = result.earnedItemID != 0;
  const std::string coins = fmt::format("Coin +{0}", result.earnedCoinCount);
  const std::string item =
      fmt::format("Type {0} +{1}", result.earnedItemID, result.earnedItemCount);
  return {{"REWARD_TYPE", RewardType(result.earnedItemID)},
          {"REWARD_TYPE_SPECIFIC", hasItem ? coins + " " + item : coins},
          {"REWARD_COIN_SPECIFIC", result.earnedCoinCount},
          {"REWARD_ITEM_SPECIFIC", hasItem ? item : "None"}};
}

}  // namespace

void ReportLeagueResult(const LeagueResultPopup& result, int rank) {
  // The result must be one of the three SeasonResult values: taking away kDown, which is -1, turns
  // -1, 0 and 1 into rows 0, 1 and 2.
  const Report& report = kReports[result.upOrDown - SeasonResult::kDown];
  const int count = report.loadCount(result.curreuntTier, result.nextTier) + 1;
  report.saveCount(result.curreuntTier, result.nextTier, count);

  // The level progression is sent exactly once, but its place depends on the result: right after
  // the tier for a promotion, after the prize for the others.
  const bool isUp = result.upOrDown == SeasonResult::kUp;
  const EventParams progress{{"LEAGUE_LEVEL_PROGRESSION", Player().game_level - result.at_level}};
  FacebookManager::SendAppEvent(
      report.event, Player().league_honor_point,
      {PLAYER_UID,
       DID_PLAYER_EVER_PAY,
       PLAYER_LOGGED_IN_AS,
       {"PLAYER_COIN_BALANCE_BEFORE_EVENT", Player().coin - result.earnedCoinCount},
       PLAYER_LEVEL_HIGHEST_PLAYABLE,
       TIME_STAMP_DAY,
       TIME_STAMP_TIME_IN_A_DAY,
       {report.tierKey, result.nextTier},
       OnlyIf(isUp, progress),
       {report.countKey, count},
       PLAYER_TOTAL_MEDAL_POINT,
       {"PLAYER_RANKING_IN_LEAGUE", rank},
       Prize(result),
       OnlyIf(!isUp, progress),
       {"DAYS_SPENT_GETTING_REWARD", result.league_day_spent}});
}
