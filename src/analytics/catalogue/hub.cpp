// The door from the catalogue into delivery.

#include <cstdio>

#include "analytics/app_event_manager.h"
#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "engine/clock.h"
#include "platform/social_sdk.h"

namespace {

// "2026-06-15 12:00:00"
std::optional<DateTime> ParseDateTime(const std::string& text) {
  DateTime time;
  // %*c skips whichever single character stands between date and time, and is not counted among
  // the fields.
  const int fields = std::sscanf(text.c_str(), "%4d-%2d-%2d%*c%2d:%2d:%2d", &time.year, &time.month,
                                 &time.day, &time.hour, &time.minute, &time.second);
  // A date without a time fills only three fields and is refused, as is a complete one that is no
  // real date.
  return fields == 6 && time.IsValid() ? std::optional(time) : std::nullopt;
}

}  // namespace

// An event that comes before the SDK is ready is dropped, not kept for later.
void FacebookManager::SendAppEvent(Text appEventName, ValueToSum valueToSum,
                                   const EventParams& parameters) {
  const SocialSdk* sdk = FindService<SocialSdk>();
  if (!sdk || !sdk->IsInitialized()) return;
  AppEventManager::LogFacebookEvent(appEventName, valueToSum, parameters);
  SendAppEventToJandi(appEventName, valueToSum, parameters);
}

int FacebookManager::GetDurationAfterAccountCreated() {
  const std::optional<DateTime> install = ParseDateTime(LocalDataManager::GetFirstInstallTime());
  const DateTime now = LocalNow();
  if (!install || *install >= now) return 0;
  // The install day itself is day 0. From the next calendar day on, whole elapsed days plus one
  // are counted, so two hours across midnight already give 1.
  if (install->year == now.year && install->DayOfYear() == now.DayOfYear()) return 0;
  return static_cast<int>((now.ToUnixSeconds() - install->ToUnixSeconds()) /
                          GameConstant::ONE_DAY) +
         1;
}
