// What each notification says, and what the analytics call it.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "analytics/standard_params.h"
#include "engine/random.h"
#include "features/services/notifications/local_push_manager.h"
#include "net/network_manager.h"
#include "platform/notifications.h"
#include "ui/locale_manager.h"

namespace {

using enum LocalPushManager::Type;

constexpr const char* kTitle = "Fennelwick";
// How many numbered messages the VIP keys offer; TextOf draws one of the numbers, starting at 1.
constexpr int kVIPMessages = 5;

// One row for each kind of notification. The type is a plain int so that Find can also take the id
// of a clicked notification.
struct Reminder {
  int type;
  const char* analyticsName;
  // Left blank in the VIP row, because TextOf builds that key itself.
  const char* key;
  // Used as it stands when there is no locale manager or no translation for the key; nothing is
  // filled into it.
  const char* fallback;
  const char* ornament = "❤";  // Fills {0} and {1}.
  // Looked up for the title, with kTitle as its fallback.
  const char* titleKey = "";
};

// Test has no row, so it is never scheduled from here, and a click that carries its id would be
// reported as "Unknown". The row for AppExitAfter96H speaks of 72 hours, which matches the three
// days that RemindOfAbsence gives it.
constexpr Reminder kReminders[] = {
    {FullLife, "LIFE_LEFT_FULL", "Push_Description_Local_Life_Full",
     "You've got a full life! It's time to start the Fennelwick!\uFE0F", "❤❤❤❤❤"},
    {AppExitAfter24H, "RETENTION_24HOUR", "Push_Description_Local_End_24Hour",
     "Corvin is waiting for you! Hurry back and play with him!\uFE0F"},
    {AppExitAfter48H, "RETENTION_48HOUR", "Push_Description_Local_End_48Hour",
     "Corvin can't remember the last time he saw you! Hurry back and play with him!"},
    {AppExitAfter96H, "RETENTION_72HOUR", "Push_Description_Local_End_72Hour",
     "Corvin misses you! Hurry back and play with him!"},
    {OneLife, "LIFE_LEFT_1", "Push_Description_Local_Life_One",
     "You just got one life! Let's hurry back and play!"},
    {FirstLaunchAfter4H, "FirstLaunchAfter4H", "Push_Description_Local_End_4Hour",
     "Need some fun? :D Let's go Fennelwick!"},
    {MissGetQuestReward, "QUEST_BEFORE_REWARD", "Push_Description_Local_Quest_Reward",
     "You forgot to get your Quest Reward! Come claim it now!"},
    {StartLeague, "LEAGUE_START", "Push_Description_League_Started",
     "Contest started! Participate in the Medal Collection Contest!"},
    {EndLeagueBefore2Hours, "LEAGUE_BEFORE_END", "Push_Description_League_Inducement",
     "Contest ends soon! Come collect more medals!"},
    {EndLeague, "LEAGUE_END", "Push_Description_League_Ended",
     "Contest ended! Check your rankings and rewards!"},
    {VIP_AppExitAfter48H, "VIP_48HOUR", "",
     "Dulcie is throwing a tantrum because she misses you! Could you come play?"},
    {FreeGachaForget, "FORGET_GACHA", "Push_Description_Free_Gacha_Forget",
     "Your free capsule is still in the machine!", "", "Push_Title_Free_Gacha_Forget"},
    {FreeGachaRechargeComplete, "CHARGE_GACHA", "Push_Description_Free_Gacha_Recharge_Complete",
     "A new free capsule is ready!", "", "Push_Title_Free_Gacha_Recharge_Complete"},
};

const Reminder* Find(int type) {
  // Searches by the type member, so the order of the rows doesn't matter, but with two rows of one
  // type only the first would be found.
  const Reminder* found = std::ranges::find(kReminders, type, &Reminder::type);
  return found == std::end(kReminders) ? nullptr : found;
}

std::string Localised(std::string_view key, const char* fallback, std::string_view value = "") {
  const Ref<LocaleManager> locale = LocaleManager::Existing();
  // The raw translation is tested first, and only then does Tr produce the text. The value is
  // passed twice because a text may hold both {0} and {1}. Existing is used because a reminder can
  // be scheduled when there is no locale manager, and the fallback covers that case.
  return locale && !locale->GetStringLocalPush(key).empty() ? Tr(key, value, value) : fallback;
}

std::string TextOf(const Reminder& reminder) {
  // Every other type has a single key in its row; only this one picks among several and addresses
  // the player by name.
  if (reminder.type != VIP_AppExitAfter48H) {
    return Localised(reminder.key, reminder.fallback, reminder.ornament);
  }
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // A missing player and a player without a name are treated alike: both get a guest message.
  const std::string name = player ? player->fname : "";
  // The draw is made while scheduling, so a repeating reminder is handed over with one fixed text,
  // and a new one is drawn at the next scheduling.
  const int n = RandomInt(1, kVIPMessages + 1);
  // With n = 3, a named player gets the key ending in Facebook_3 with the name filled in, and a
  // nameless one the key ending in Guest_3.
  return Localised(name.empty() ? fmt::format("Push_Description_VIP_Local_Guest_{0}", n)
                                : fmt::format("Push_Description_VIP_Local_Facebook_{0}", n),
                   reminder.fallback, name);
}

}  // namespace

void LocalPushManager::ShowLocalNotification(Type type, int seconds, bool repeat) const {
  const Reminder* reminder = Find(type);
  if (!reminder) return;
  // The type doubles as the id, which is how a click finds its way back to the row. Title and text
  // are resolved now, in the language in use at scheduling.
  Service<NotificationService>().Schedule({.id = type,
                                           .title = Localised(reminder->titleKey, kTitle),
                                           .text = TextOf(*reminder),
                                           .seconds = seconds,
                                           .repeats = repeat,
                                           .badge = 1});
}

void LocalPushManager::OnNotificationClicked(const Notification& notification) {
  LogInfo("[QF PUSH] LocalClick Title {0}  Text {1}  id {2}  userData{3}", notification.title,
          notification.text, notification.id, notification.userData);
  SendLocalPushAppEvent(notification.id, notification.text);
}

void LocalPushManager::SendLocalPushAppEvent(int id, std::string_view text) {
  using enum ParamType;
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // The event needs the player's spending, so a click handled before there is player data is
  // logged but sends no event.
  if (!player) return;
  // The id comes from outside the table's control, so a missing row is reported under a substitute
  // name instead of being dropped.
  const Reminder* reminder = Find(id);
  FacebookManager::SendAppEvent("PUSH_NOTI_LOCAL_OPENED_M", 0,
                                {{"PUSH_ID", reminder ? reminder->analyticsName : "Unknown"},
                                 {"PUSH_MESSAGE", text},
                                 PLAYER_LEVEL_HIGHEST_PLAYABLE,
                                 PLAYER_STAGE_HIGHEST_PLAYABLE,
                                 DID_PLAYER_EVER_PAY,
                                 PLAYER_DAYS_SINCE_INSTALL,
                                 PLAYER_DAYS_SINCE_LAST_PURCHASE,
                                 {"PLAYER_TOTAL_SPENT_IN_DOLLAR", player->pay_price},
                                 PLAYER_TOTAL_PURCHASE_COUNT,
                                 TIME_STAMP_DAY,
                                 TIME_STAMP_TIME_IN_A_DAY,
                                 PLAYER_UID,
                                 PLAYER_LOGGED_IN_AS,
                                 PLATFORM});
}
