// The one door through which analytics events leave the game. It starts the event stream, keeps the
// player's properties there up to date, and routes each event to the destinations its caller names:
// the social network's log, the attribution service, the stream.
#pragma once

#include <string>
#include <string_view>

#include "analytics/event_params.h"
#include "core/singleton.h"
#include "engine/routine.h"

class AppEventManager : public Singleton<AppEventManager> {
 public:
  static constexpr char KEY_AD_TRACKER_ID[] = "AD_TRACKER_ID";
  static constexpr char KEY_INTERNAL_USER_ID[] = "BR_UID";

  // To the social network and the stream; to neither until the social network is initialised.
  static void LogFacebookEvent(std::string_view name, ValueToSum valueToSum,
                               const EventParams& parameters);
  static void LogInternalEvent(std::string_view name, ValueToSum valueToSum,
                               const EventParams& parameters);

  // To the attribution service, which takes every value as a text, with the player's id added.
  static void LogAdTrackerEvent(std::string_view name, const EventParams& parameters = {},
                                bool mirrorToInternal = true);
  static void LogAdTrackerEventForce(std::string_view name, const EventParams& parameters = {},
                                     bool mirrorToInternal = true);
  // Dropped for players not known to be over 13, unless forced.
  static void LogAppsFlyer(std::string_view name, const EventParams& parameters, bool isForce);

  // Destinations that this game has no account with.
  static void LogFirebaseEvent(std::string_view /*name*/, const EventParams& = {}) {}
  static void LogPurchaseToBraze(std::string_view /*productId*/, std::string_view /*currencyCode*/,
                                 double /*localPrice*/, const EventParams& = {}) {}
  static void SendAppEventToJandi(std::string_view /*name*/, ValueToSum, const EventParams&) {}
  static void FBASetUserId(std::string_view /*userId*/) {}
  static void FBASetUserProperty(std::string_view /*name*/, std::string_view /*value*/) {}

  // From what the device remembers of the player.
  static void SetUserProperty();
  // From the game data just applied; also remembered for the next launch.
  static void SetUserPaymentProperty();
  static void UpdateInternalUserAttributes();
  static void SetUserCountryProperty(std::string_view countryCode);

  static EventParams AddUserPropertyToAdTrackerEvent(EventParams parameters);
  static EventParams AddUserPropertyToEvent(EventParams parameters);

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  Routine SearchForAppsFlyerConversionData();
};
