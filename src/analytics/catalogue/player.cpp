// The player's state, sessions and lives.

#include <fmt/format.h>

#include <cmath>

#include "analytics/app_event_manager.h"
#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "net/network_manager.h"
#include "platform/device.h"

using namespace EventFacts;

namespace {

// In dollars with four decimals.
float AveragePrice(const UserInfo_Jons& player) {
  // Without a purchase there is nothing to divide by, so the average is 0.
  if (player.pay_count < 1) return 0;
  const float cents = static_cast<float>(player.pay_price) / static_cast<float>(player.pay_count);
  // Rounds to hundredths of a cent before turning cents into dollars. A pay_price of 1000 over 3
  // purchases is 333.3333 cents, which becomes 33333, then 333.33, and is returned as 3.3333.
  return static_cast<float>(std::nearbyint(cents * 100.0) / 100) / 100;
}

// A scene other than these three is reported as kNotApplicable, so a new scene needs a line here
// to show up under its own name.
const char* SceneName() {
  const int scene = Globals().CURRENT_SCENE;
  if (scene == GameGlobalData::MAIN_SCENE) return "Title";
  if (scene == GameGlobalData::LOBBY_SCENE) return "Lobby";
  return scene == GameGlobalData::INGAME_SCENE ? "In-Game" : kNotApplicable;
}

}  // namespace

void FacebookManager::SendAppEventPlayerState() {
  // While offline the status is dropped: nothing is sent, and this method keeps nothing to send
  // later.
  if (NetworkManager::IsOffLine()) return;
  SendAppEvent("DAILY_PLAYER_STATUS_M_1", Player().coin,
               {StoredUid(),
                PLAYER_LOGGED_IN_AS,
                PLATFORM,
                PLAYER_APP_VERSION,
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                RecordSpending(),
                {"PLAYER_AVERAGE_PRICE_PER_PURCHASE", AveragePrice(Player())},
                PlayerDays(),
                PLAYER_LEVEL_HIGHEST_PLAYABLE,
                LanguageAndCountry(),
                {"PLAYER_NUMBER_OF_GAME_FIRENDS", FriendCount()},
                DID_PLAYER_EVER_PAY,
                {"COUNT_STARS_EARNED_IN_TOTAL", Player().star_point},
                {"PLAYER_ITEM_REMAINS_PUNCHGUN", Stock(kPunchGun)},
                {"PLAYER_ITEM_REMAINS_SANDSHOVEL", Stock(kSandShovel)},
                {"PLAYER_ITEM_REMAINS_DART", Stock(kCrossDart)},
                {"PLAYER_ITEM_REMAINS_NETGUN", Stock(kNetGun)},
                {"PLAYER_ITEM_REMAINS_SCISSORS", Stock(kScissors)},
                {"PLAYER_ITEM_REMAINS_START_PLUS3MOVE", Stock(kThreeMoves)},
                {"PLAYER_ITEM_REMAINS_START_UFO", Stock(kUfo)},
                {"PLAYER_ITEM_REMAINS_START_TURTLE", Stock(kTurtle)},
                TeamJoined()});
}

void FacebookManager::SendAppEventPlayerSessionState() {
  // y is written before x and without decimals, so x 1080 and y 1920 read "1920 x 1080".
  const Vec2 pixels = Service<Device>().ScreenResolution();
  SendAppEvent("DAILY_PLAYER_SESSION_START_M", 0,
               {StoredUid(),
                PLATFORM,
                PLAYER_APP_VERSION,
                {"DEVICE_MODEL", Service<Device>().Model()},
                {"SCREEN_RESOLUTION", fmt::format("{:.0f} x {:.0f}", pixels.y, pixels.x)},
                PLAYER_LOGGED_IN_AS,
                LanguageAndCountry(),
                RecordSpending(),
                PlayerDays(),
                Progress(),
                DID_PLAYER_EVER_PAY,
                LocalTimeStamp()});
}

// The uid is the device's own identifier here, where the neighbouring events use StoredUid or
// PLAYER_UID. The time goes out twice, as the sum and as a parameter.
void FacebookManager::SendAppEventFirsteSessonTime(float time) {
  SendAppEvent("FIRST_SESSION_TIME", time,
               {{"PLAYER_UID", Service<Device>().UniqueIdentifier()},
                {"WHERE", SceneName()},
                {"SESSIONT_TIME_SO_FAR", time}});
}

// level, stage and playType are sent as the caller wrote them and are not looked up, so they have
// to fit the place given in where. Only an isUnlimitLife of exactly 1 is reported as yes.
void FacebookManager::SendAppEventTimeSpent(TimeSpent::WHERE where, int sec, Text level, Text stage,
                                            Text playType, int isUnlimitLife) {
  // The texts follow the order of TimeSpent::WHERE, whose numbers start at -1 here: -1 is "Etc", 0
  // is "Lobby" and 1 is "Ingame - Level". A new place has to be added at the matching position.
  const auto place = Pick(
      static_cast<int>(where),
      {"Etc", "Lobby", "Ingame - Level", "Ingame - TreasureHunt", "Ingame - Champs League"}, -1);
  SendAppEvent("TIME_SPENT_M", sec,
               {{"TIME_SPENT_IN_SECOND", sec},
                {"WHERE", place},
                {"LEVEL_NUMBER", level},
                {"STAGE_NUMBER", stage},
                {"LEVEL_PLAY_TYPE", playType},
                PLAYER_UID,
                PLATFORM,
                PLAYER_VIP_TIER,
                PLAYER_LOGGED_IN_AS,
                PlayerDays(),
                {"IS_UNLIMITED_LIFE_ON", YesNo(isUnlimitLife == 1)}});
}

// The location stays a bare number and both levels are texts from the caller; only the uid is
// looked up.
void FacebookManager::SendAppEventFreeLife(int location, Text startLevel, Text endLevel) {
  SendAppEvent("EMPTY_LIFE_EARLY_LEVEL_M", 0,
               {StoredUid(),
                {"USER_LOCATION", location},
                {"LOCATION_LEVEL", startLevel},
                {"END_LEVEL", endLevel}});
}

void FacebookManager::SendAppEventFirstZeroLife() {
  // The mark is read here but not set, so each call sends the event until other code has put
  // life_once_received to 1.
  if (Player().life_once_received == 1) return;
  SendAppEvent("ZERO_LIFE_IN_LIFETIME_M", 0, {StoredUid(), {"LEVEL_INFO", Player().game_level}});
}

void FacebookManager::AppsFlyerRetentionEvent(Text retentionString) {
  const std::string name(retentionString);
  // One name is reported once, for as long as LocalDataManager keeps its mark. The mark is set
  // before the tracker is called, so a repeated call with the same name returns here.
  if (LocalDataManager::GetAppsFlyerEventLog(name) == 1) return;
  LocalDataManager::SetAppsFlyerEventLog(name);
  // This goes straight to the ad tracker and not through SendAppEvent, so it carries a name but no
  // parameters.
  AppEventManager::LogAdTrackerEvent(name);
}
