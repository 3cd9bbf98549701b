/*
 * Runs a game with its analytics started, gives it a known player and reads back the events it
 * recorded. The constructor starts the analytics, LogIn replaces the game data, and both end by
 * clearing the events so that a test begins with an empty list. The events belong to the local
 * social network service. Events() looks that service up on each call, and Last and Describe turn
 * its newest event into text to compare.
 */
#include "reporting_game.h"

#include <utility>

#include "analytics/app_event_manager.h"
#include "analytics/facebook_manager.h"
#include "analytics/tune_manager.h"
#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "features/store/lives/life_manager.h"
#include "standins/social/local_social_network.h"

ReportingGame::ReportingGame(GameOptions options) : Game(std::move(options)) { StartAnalytics(); }

void ReportingGame::StartAnalytics() {
  // The results are ignored because the calls are made for their effect.
  TuneManager::Instance();
  AppEventManager::Instance();
  FacebookManager::Instance();
  // Setup is not finished when Instance returns. Clearing before this flag is set could leave
  // events of the launch in the list.
  Until([] { return FacebookManager::Instance()->isLaunchFunnel; });
  Events().clear();
}

UserInfo_Jons& ReportingGame::LogIn() {
  // The reply must be a list whose entry says success, or the store would refuse it and keep its
  // old player.
  GameDataManager::Instance()->SetAllGameData(R"([{"success": true, "result": {
      "userInfo": {"br_uid": "77", "game_level": 20, "game_level_tbox": 3, "coin": 150,
                   "star_point": 41, "pay_count": 3, "pay_price": 1000, "vip_grade": "2",
                   "league_type": 1, "league_honor_point": 600, "reg_since_ago": 9,
                   "last_pay_since_ago": 6, "last_login_since_ago": 2},
      "myItemList": [{"iid": 5, "item_cnt": 3}],
      "itemList": [{"iid": 1, "bundle_1_price": 30}, {"iid": 5, "bundle_1_price": 50}]}}])");
  // Differs from the br_uid "77" in the reply, so a report shows which of the two ids it used.
  LocalDataManager::SetBRUID("stored-77");
  LifeManager::Instance()->life = 4;
  Events().clear();
  return GameDataManager::GameData()->userInfo;
}

std::deque<RecordedEvent>& ReportingGame::Events() {
  // Hands out the live list, which callers may clear. The cast throws if another kind of social
  // network is in place.
  return dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>()).events;
}

std::string ReportingGame::Last(std::string_view key) {
  // With no events, size() - 1 wraps round to a huge index and at() throws, where back() would be
  // undefined.
  for (const EventField& field : Events().at(Events().size() - 1).parameters) {
    if (field.key == key) return Describe(field.value);
  }
  return "absent";
}

std::string Describe(const EventValue& value) {
  // The marks keep types apart that would otherwise read the same: the text '100', the number 100
  // and the float 100f.
  if (std::holds_alternative<std::string>(value)) return "'" + ToText(value) + "'";
  if (std::holds_alternative<float>(value)) return ToText(value) + "f";
  return ToText(value) + (std::holds_alternative<double>(value) ? "d" : "");
}
