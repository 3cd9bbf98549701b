/*
 * Turns one logging call into deliveries to one or more destinations and keeps the player's
 * attributes up to date beside them. On start it adds the stream module, if one is configured,
 * then launches the poll for ad source data and sends the first attributes. The static methods
 * share the player's ids through per-run state, while local storage carries payment and ad source
 * facts over to the next launch. Within this class, events reach the stream through
 * LogInternalEvent, which refreshes the user attributes first.
 */
#include "analytics/app_event_manager.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "analytics/catalogue/facts.h"
#include "analytics/stream/brindle_event.h"
#include "analytics/stream/generic_app_events.h"
#include "analytics/tune_manager.h"
#include "core/local_data_manager.h"
#include "engine/scene.h"
#include "features/services/coppa_gdpr_checker.h"
#include "net/network_manager.h"
#include "platform/attribution_sdk.h"
#include "platform/configuration.h"
#include "platform/social_sdk.h"

using AppEvents::GenericAppEvents;

namespace {

// Marks an id that is not known yet. UpdateInternalUserAttributes turns it into an empty user id,
// whereas event parameters carry this text as it stands.
constexpr char kUndefined[] = "--undefined--";
constexpr float kConversionPollSeconds = 2;
constexpr float kMaxFlushIntervalSeconds = 180;

// Kept for the whole run, because the methods that use the ids are static and have no object to
// hold them.
struct KnownIds {
  std::string adTrackerID = kUndefined;
  std::string internalUserID = kUndefined;
};

void SetUserAttributes(const EventParams& attributes) {
  for (const auto& [name, value] : attributes) GenericAppEvents::SetUserAttribute(name, value);
}

// Runs once before the polling, so that the values of an earlier launch are used meanwhile, and
// again after new ones have been stored.
void SetStoredAdSource() {
  auto stored = LocalDataManager::GetAdSourceData();
  for (const char* name : {"ad_media_source", "ad_is_organic", "ad_campaign"}) {
    GenericAppEvents::SetUserAttribute(name, stored[name]);
  }
}

// Gives an empty text for a missing or null member. A text comes back without its quotes and
// anything else in its JSON form, so the number 12 becomes 12 and a boolean becomes true or false.
std::string MemberText(const Json& object, const char* name) {
  const auto member = object.find(name);
  if (member == object.end() || member->is_null()) return {};
  return member->is_string() ? member->get<std::string>() : member->dump();
}

std::string UserGroup() {
  const auto network = NetworkManager::Existing();
  return network ? network->user_group_1 : "";
}

// Without a registered attribution service the event is dropped silently. Otherwise each value is
// turned into text first.
void Track(std::string_view name, const EventParams& parameters) {
  AttributionSdk* sdk = FindService<AttributionSdk>();
  if (!sdk) return;
  EventFields texts;
  for (const auto& [key, value] : parameters) texts.push_back({key, ToText(value)});
  sdk->TrackRichEvent(name, texts);
}

// An event LOGIN without a sum and with the parameter LEVEL=5 is shown as "LOGIN LEVEL=5"; a sum
// would stand in brackets after the name.
void ShowInLog(std::string_view name, ValueToSum valueToSum, const EventParams& parameters) {
  std::string line(name);
  if (valueToSum) line += fmt::format(" ({})", *valueToSum);
  for (const auto& [key, value] : parameters) line += fmt::format(" {}={}", key, ToText(value));
  LogInfo("[AppEvent] {}", line);
}

}  // namespace

void AppEventManager::OnCreate() { KeepAcrossScenes(*node); }

void AppEventManager::OnStart() {
  const Configuration& configuration = Service<Configuration>();
  // An empty address leaves the stream without this module, but the attributes and the poll below
  // are still started.
  if (!configuration.eventStreamUrl.empty()) {
    GenericAppEvents::AddModule(
        std::make_unique<AppEvents::BrindleEvent>(AppEvents::BrindleEventsSetting{
            .endpoint = configuration.eventStreamUrl,
            .apiKey = configuration.eventStreamKey,
            .maxFlushInterval = kMaxFlushIntervalSeconds,
        }));
  }
  StartRoutine(SearchForAppsFlyerConversionData());
  SetUserProperty();
}

Routine AppEventManager::SearchForAppsFlyerConversionData() {
  SetStoredAdSource();
  // Held by reference, so that each pass of the loop sees what the callbacks have stored since. A
  // copy taken here would stay empty.
  const auto& delivered = RunState<AppsFlyerTrackerCallbacks>().conversionJSONData;
  while (true) {
    co_await WaitRealTime(kConversionPollSeconds);
    if (!delivered) continue;
    // Unreadable data must not wipe out what an earlier run has learnt.
    const Json data = Json::parse(*delivered, nullptr, false);
    // Parsing runs with exceptions off, so malformed text gives a discarded value, which is not an
    // object. The loop then keeps polling and can still accept a later delivery.
    if (!data.is_object()) continue;
    LocalDataManager::SetAdSourceData(MemberText(data, "media_source"),
                                      MemberText(data, "af_status"), MemberText(data, "campaign"));
    SetStoredAdSource();
    co_return;
  }
}

void AppEventManager::LogFacebookEvent(std::string_view name, ValueToSum valueToSum,
                                       const EventParams& parameters) {
  SocialSdk* sdk = FindService<SocialSdk>();
  if (!sdk || !sdk->IsInitialized()) return;
  sdk->LogAppEvent(name, valueToSum, parameters.Fields());
  LogInternalEvent(name, valueToSum, parameters);
}

void AppEventManager::LogInternalEvent(std::string_view name, ValueToSum valueToSum,
                                       const EventParams& parameters) {
  if (EventFacts::IsDevelopmentBuild()) ShowInLog(name, valueToSum, parameters);
  // Comes before the event itself, so that the event is logged under the current user id and
  // attributes.
  UpdateInternalUserAttributes();
  GenericAppEvents::Log(name, valueToSum, parameters);
}

void AppEventManager::LogAdTrackerEvent(std::string_view name, const EventParams& parameters,
                                        bool mirrorToInternal) {
  // One enriched copy serves both destinations, so the attribution service and the stream report
  // the same player id.
  const EventParams withPlayer = AddUserPropertyToAdTrackerEvent(parameters);
  Track(name, withPlayer);
  if (mirrorToInternal) LogInternalEvent(name, std::nullopt, withPlayer);
}

void AppEventManager::LogAdTrackerEventForce(std::string_view name, const EventParams& parameters,
                                             bool mirrorToInternal) {
  const EventParams withPlayer = AddUserPropertyToAdTrackerEvent(parameters);
  LogAppsFlyer(name, withPlayer, true);
  if (mirrorToInternal) LogInternalEvent(name, std::nullopt, withPlayer);
}

// Sends the parameters as given, so a caller that wants the player's id in them must add it first.
// When no consent checker exists, the age counts as unknown and an unforced event is dropped.
void AppEventManager::LogAppsFlyer(std::string_view name, const EventParams& parameters,
                                   bool isForce) {
  const auto consent = CoppaGDPRChecker::Existing();
  if (isForce || (consent && consent->IsOver13())) Track(name, parameters);
}

void AppEventManager::SetUserProperty() {
  KnownIds& ids = RunState<KnownIds>();
  if (const AttributionSdk* sdk = FindService<AttributionSdk>())
    ids.adTrackerID = sdk->GetAppsFlyerId();
  // The placeholder for a missing id is not copied, so an id learnt earlier in the run survives.
  if (LocalDataManager::GetBRUID() != GameConstant::EMPTY_BR_UID)
    ids.internalUserID = LocalDataManager::GetBRUID();

  // Taken from the globals rather than from the ids above; the placeholder is sent as an empty id.
  GenericAppEvents::SetUserID(Globals().br_uid == GameConstant::EMPTY_BR_UID ? ""
                                                                             : Globals().br_uid);
  SetUserAttributes({{"ad_tracker_id", ids.adTrackerID},
                     {"is_payer", LocalDataManager::GetIsPayer()},
                     {"total_payments_count", LocalDataManager::GetTotalPaymentCount()},
                     {"total_revenue_generated", LocalDataManager::GetTotalPaymentAmount()},
                     {"game_level", LocalDataManager::GetLastSessionGameLevel()},
                     {"user_group", LocalDataManager::GetUserGroup()},
                     {"country", LocalDataManager::GetCountryCode()}});
}

void AppEventManager::SetUserPaymentProperty() {
  RunState<KnownIds>().internalUserID = LocalDataManager::GetBRUID();
  // Without game data the stored figures keep their earlier values, and the update at the end
  // sends only the user id.
  if (const UserInfo_Jons* player = NetworkManager::userInfo()) {
    LocalDataManager::SetTotalPaymentCount(player->pay_count);
    LocalDataManager::SetTotalPaymentAmount(static_cast<float>(player->pay_price));
    LocalDataManager::SetLastSessionGameLevel(player->game_level);
    LocalDataManager::SetUserGroup(UserGroup());
    // Derived from the count: 0 payments store false, 1 or more store true.
    LocalDataManager::SetIsPayer(player->pay_count > 0);
  }
  UpdateInternalUserAttributes();
}

void AppEventManager::UpdateInternalUserAttributes() {
  const std::string& id = RunState<KnownIds>().internalUserID;
  GenericAppEvents::SetUserID(id == kUndefined ? "" : id);
  const UserInfo_Jons* player = NetworkManager::userInfo();
  // Until game data arrives only the user id is sent, so attributes set from device storage are
  // not overwritten with blanks.
  if (!player) return;
  SetUserAttributes({{"is_payer", player->pay_count > 0},
                     {"total_payments_count", player->pay_count},
                     {"total_revenue_generated", player->pay_price},
                     {"game_level", player->game_level},
                     {"user_group", UserGroup()}});
}

void AppEventManager::SetUserCountryProperty(std::string_view countryCode) {
  SetUserAttributes({{"country", countryCode}});
}

// Works on its own copy, so the caller's parameters stay unchanged.
EventParams AppEventManager::AddUserPropertyToAdTrackerEvent(EventParams parameters) {
  parameters.Set(KEY_INTERNAL_USER_ID, RunState<KnownIds>().internalUserID);
  return parameters;
}

// Adds the attribution service's id here and leaves the player's id to the method above, so the
// result carries both.
EventParams AppEventManager::AddUserPropertyToEvent(EventParams parameters) {
  parameters.Set(KEY_AD_TRACKER_ID, RunState<KnownIds>().adTrackerID);
  return AddUserPropertyToAdTrackerEvent(std::move(parameters));
}
