/*
 * Collects events in a pool and delivers them as JSON batches. Log puts an event in the pool;
 * Flush has TakeBatch turn the pool into text and Upload send it. A batch stays in `unanswered`
 * until its response comes, and a failed one goes to AppEventDataCache, from which a second
 * routine takes one batch at a time for another try. The session's ID and times live in the
 * settings store, so a quick restart continues the same session. OnAdded must come before the
 * first Log, because PoolEvent reads the device data.
 */
#include "analytics/stream/brindle_event.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "analytics/stream/app_event_data_cache.h"
#include "analytics/stream/device_data_collector.h"
#include "analytics/stream/general_app_event_names.h"
#include "engine/run.h"
#include "engine/scene.h"
#include "engine/strings.h"
#include "platform/device.h"
#include "platform/settings_store.h"

namespace AppEvents {

using namespace GeneralAppEventNames;
using namespace GeneralAppEventParams;
using namespace AppEventUtility;

namespace {

// A launch counts as the first session unless all three keys exist, so changing the text of one
// makes known players look new.
constexpr char KEY_LAST_SESSION_ID[] = "GAE_RE_LAST_SESSION_ID";
constexpr char KEY_LAST_SESSION_TIME[] = "GAE_RE_LAST_SESSION_TIME";
constexpr char KEY_LAST_EVENT_TIME[] = "GAE_RE_LAST_FLUSH_TIME";
constexpr char HEADER_API_KEY[] = "x-api-key";

constexpr float kFirstCacheFlushSeconds = 30;
constexpr float kCacheFlushIntervalSeconds = 300;

// These say nothing about whether the player is playing.
bool IsLifecycleEvent(const AppEventItem& item) {
  const std::string& name = item.eventName;
  return name == EVENT_APP_LAUNCHED || name == EVENT_APP_ACTIVATED ||
         name == EVENT_APP_DEACTIVATED || name == EVENT_APP_QUIT;
}

}  // namespace

BrindleEvent::BrindleEvent(const EventParams& setupParams)
    : setting(BrindleEventsSetting::ReadSettings(setupParams)),
      currentFlushInterval(setting.initialFlushInterval) {
  if (const EventValue* id = setupParams.Find(PROP_USER_ID)) userID = *id;
  const bool isNewSession = CheckForOldSession();
  // With the default settings the initial interval of 0 is raised to the minimum, so the first
  // flush is due after 10 seconds.
  SetNextFlushTime(false);

  Node& host = CurrentScene().root.AddChild("BrindleEvents");
  KeepAcrossScenes(host);
  monoDelegate = &host.Add<MonoDelegate>();
  monoDelegate->StartRoutine(CheckForFlush());
  monoDelegate->StartRoutine(FlushEventDataCache());
  // Waits so that it follows the events of the launch.
  if (isNewSession) monoDelegate->onFrameEnd = {monoDelegate, [this] { LogContextualSession(); }};
}

void BrindleEvent::Log(std::string_view name, ValueToSum valueToSum,
                       const EventParams& parameters) {
  PoolEvent(name, valueToSum, parameters);
  // Other quit hooks may run after ours, and no timer will come for their events.
  if (hasQuit || std::ssize(pooledEvents) >= setting.flushSize) Flush();
}

void BrindleEvent::SetUserAttribute(std::string_view name, const EventValue& value) {
  fixedParams.Set(name, value);
}

void BrindleEvent::OnAdded(const DeviceDataCollector& data) {
  // The base call already logs the launch events, before fixedParams is filled. They still get
  // these values, because fixedParams is read only when a batch is written. This relies on
  // flushSize being greater than 3, the most events logged here.
  AppEventModule::OnAdded(data);
  fixedParams.Add({{PARAM_DEVICE_MODEL, data.deviceModel},
                   {PARAM_INSTALL_ID, data.installID},
                   {PARAM_INSTALL_TIME, data.installTime},
                   {PARAM_DEVICE_MANUFACTURER, data.manufacturer},
                   {PARAM_DEVICE_OS_VERSION, data.osVersion},
                   {PARAM_PLATFORM, data.platformType},
                   {PARAM_APP_VERSION, data.appVersion},
                   {PARAM_TIMEZONE_OFFSET, data.timeOffset},
                   {PARAM_SCREEN_RESOLUTION, DeviceDataCollector::screenResolution()},
                   {PARAM_SCREEN_ORIENTATION, DeviceDataCollector::screenOrientation()},
                   {PARAM_IS_FIRST_SESSION, isFirstSession ? "YES" : "NO"}});
}

void BrindleEvent::OnAppLaunched() {
  if (isFirstSession) Log(EVENT_APP_INSTALLED, std::nullopt, {});
  Log(EVENT_APP_LAUNCHED, std::nullopt, {});
}

void BrindleEvent::OnAppActivated() {
  Log(EVENT_APP_ACTIVATED, std::nullopt, {});
  // Restarts the measurement, so that time spent in the background is not counted as play.
  lastTimeSpentChecked = GetUnixTimestamp();
}

void BrindleEvent::OnAppDeactivated() {
  Log(EVENT_APP_DEACTIVATED, std::nullopt, {});
  Flush();
  SetNextFlushTime(true);
}

// No frame follows in which an upload could finish. A batch that had in fact arrived is sent twice,
// which the service can tell by its session and steps.
void BrindleEvent::OnAppQuitted() {
  // Set first, for two reasons: the quit event logged below then goes straight to the cache, and a
  // late failure in Upload does not cache a batch that the next line has already stored.
  hasQuit = true;
  for (const std::string& batch : unanswered) AppEventDataCache::GetInstance().Cache(batch);
  Log(EVENT_APP_QUIT, std::nullopt, {});
}

bool BrindleEvent::CheckForOldSession() {
  const SettingsStore& store = Service<SettingsStore>();
  isFirstSession = !store.HasKey(KEY_LAST_SESSION_ID) || !store.HasKey(KEY_LAST_SESSION_TIME) ||
                   !store.HasKey(KEY_LAST_EVENT_TIME);
  lastTimeEventOccured = store.GetInt(KEY_LAST_EVENT_TIME);
  // With a tolerance of 1800 and a last event at 1000, a start at 2799 continues the old session
  // and one at 2800 opens a new one.
  if (!isFirstSession &&
      GetUnixTimestamp() - lastTimeEventOccured < setting.contextualSessionTolerance) {
    sessionID = store.GetString(KEY_LAST_SESSION_ID);
    return false;
  }
  CreateSessionID();
  return true;
}

void BrindleEvent::CreateSessionID() {
  const int sessionStartTime = GetUnixTimestamp();
  sessionID = fmt::format("S-{}-{}", sessionStartTime, NewGuid());
  // Both marks start at the session's beginning, so no time from before it is counted.
  lastTimeSpentChecked = lastTimeEventOccured = sessionStartTime;
  SettingsStore& store = Service<SettingsStore>();
  store.SetString(KEY_LAST_SESSION_ID, sessionID);
  store.SetInt(KEY_LAST_SESSION_TIME, sessionStartTime);
  store.SetInt(KEY_LAST_EVENT_TIME, sessionStartTime);
}

void BrindleEvent::CheckForNewSessionOnEvent(const AppEventItem& item) {
  if (IsLifecycleEvent(item) || item.eventName == EVENT_TIME_SPENT) return;
  if (item.timestamp - lastTimeEventOccured >= setting.contextualSessionTolerance)
    CreateSessionID();
}

void BrindleEvent::PoolEvent(std::string_view name, ValueToSum valueToSum, EventParams parameters) {
  parameters.Set(PARAM_DAYS_SINCE_INSTALL,
                 GetDaysFromEpochLocal() - deviceData->installDayFromEpoch);
  // The braces fill AppEventItem in the order of its fields; the rest take their defaults, which
  // is how the event gets its time stamps at this moment.
  pooledEvents.push_back({loggedEvents++, std::string(name), valueToSum, std::move(parameters)});
  CheckForNewSessionOnEvent(pooledEvents.back());
}

// Reports the time from the last mark to the latest event that shows play, then moves the mark
// there. With the mark at 1000 and such an event at 1090 it pools 90 seconds. A pool of lifecycle
// events alone adds nothing and leaves the mark where it was.
void BrindleEvent::PoolTimeSpent() {
  const int lastEvent = FindLastEventTime();
  if (lastEvent <= 0) return;
  const int seconds = lastEvent - std::exchange(lastTimeSpentChecked, lastEvent);
  // The next launch reads this to decide whether the session goes on.
  Service<SettingsStore>().SetInt(KEY_LAST_EVENT_TIME, lastEvent);
  if (seconds > 0) PoolEvent(EVENT_TIME_SPENT, seconds, {});
}

int BrindleEvent::FindLastEventTime() const {
  // Searches from the newest event backwards; -1 tells PoolTimeSpent that there is none.
  const auto last = std::find_if_not(pooledEvents.rbegin(), pooledEvents.rend(), IsLifecycleEvent);
  return last == pooledEvents.rend() ? -1 : last->timestamp;
}

void BrindleEvent::Flush() {
  if (!pooledEvents.empty()) Upload(TakeBatch());
  SetNextFlushTime(true);
}

// The interval grows with each incremental call, and only the resulting wait is limited. With the
// defaults successive waits are 10, 60, 120, 180, 240 and then 300 seconds.
void BrindleEvent::SetNextFlushTime(bool incremental) {
  if (incremental) currentFlushInterval += setting.flushIntervalIncrement;
  nextFlushIn =
      std::max(setting.minFlushInterval, std::min(currentFlushInterval, setting.maxFlushInterval));
}

std::string BrindleEvent::TakeBatch() {
  // Comes before the pool is emptied, so that the time spent travels with the events it covers.
  PoolTimeSpent();
  // Session and user are read once per batch, as they stand when it is written, not when each
  // event was logged.
  const EventParams properties = {{PROP_SESSION_ID, sessionID}, {PROP_USER_ID, userID}};
  std::vector<std::string> events;
  for (const AppEventItem& item : std::exchange(pooledEvents, {}))
    events.push_back(item.JSONify(true, properties, fixedParams));
  return "[" + Join(events, ",") + "]";
}

void BrindleEvent::Upload(std::string batch) {
  if (hasQuit) {
    AppEventDataCache::GetInstance().Cache(batch);
    return;
  }
  // A list keeps this iterator valid while other batches come and go, so the callback can find and
  // erase its own entry.
  const auto sent = unanswered.insert(unanswered.end(), std::move(batch));
  const auto onDone = [this, sent](bool isDelivered) {
    // After quitting, OnAppQuitted has already cached this batch.
    if (!isDelivered && !hasQuit) AppEventDataCache::GetInstance().Cache(*sent);
    unanswered.erase(sent);
  };
  UploadJSON(setting.endpoint, *sent, {{HEADER_API_KEY, setting.apiKey}}, {monoDelegate, onDone});
}

Routine BrindleEvent::CheckForFlush() {
  while (true) {
    co_await WaitRealTime(1);
    // One tick a second, so nextFlushIn counts in seconds. Flush sets it anew, whether or not
    // there was anything to send.
    if (--nextFlushIn <= 0) Flush();
  }
}

Routine BrindleEvent::FlushEventDataCache() {
  co_await WaitRealTime(kFirstCacheFlushSeconds);
  while (true) {
    // Retrieve empties the slot at once, and Upload takes over the batch: another failure puts it
    // back in the cache. Sending one batch per interval spreads out a backlog.
    if (auto cached = AppEventDataCache::GetInstance().Retrieve(false))
      Upload(std::move(cached->data));
    co_await WaitRealTime(kCacheFlushIntervalSeconds);
  }
}

}  // namespace AppEvents
