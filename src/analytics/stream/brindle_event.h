// The module that delivers events to the maker's own stream.
//
// Events gather in a pool and leave as one batch: when there are enough of them, when a growing
// interval runs out, and when the game goes to the background. A batch that finds no network, or is
// unanswered when the game quits, waits on the device and is sent again later.
#pragma once

#include <list>
#include <string>
#include <utility>
#include <vector>

#include "analytics/stream/app_event_item.h"
#include "analytics/stream/app_event_module.h"
#include "analytics/stream/brindle_events_setting.h"
#include "engine/component.h"

namespace AppEvents {

// Hosts the routines of a module, and tells it once when a frame has ended.
class MonoDelegate final : public Component {
 public:
  Action onFrameEnd;

 private:
  void OnLateFrame() override { std::exchange(onFrameEnd, {})(); }
};

class BrindleEvent final : public AppEventModule {
 public:
  explicit BrindleEvent(const BrindleEventsSetting& setting) : BrindleEvent(setting.PackAsDict()) {}
  explicit BrindleEvent(const EventParams& setupParams);

  void Log(std::string_view name, ValueToSum valueToSum, const EventParams& parameters) override;
  void SetUserAttribute(std::string_view name, const EventValue& value) override;
  void SetUserID(const EventValue& value) override { userID = value; }

  void OnAdded(const DeviceDataCollector& data) override;
  void OnAppLaunched() override;
  void OnAppActivated() override;
  void OnAppDeactivated() override;
  void OnAppQuitted() override;

 private:
  // Answers whether the session is a new one.
  bool CheckForOldSession();
  void CreateSessionID();
  void CheckForNewSessionOnEvent(const AppEventItem& item);

  void PoolEvent(std::string_view name, ValueToSum valueToSum, EventParams parameters);
  void PoolTimeSpent();
  int FindLastEventTime() const;

  void Flush();
  void SetNextFlushTime(bool incremental);
  std::string TakeBatch();
  void Upload(std::string batch);

  Routine CheckForFlush();
  Routine FlushEventDataCache();
  void LogContextualSession() { Log("new_contextual_session", std::nullopt, {}); }

  const BrindleEventsSetting setting;
  Ref<MonoDelegate> monoDelegate;

  EventParams fixedParams;  // Added to every event.
  EventValue userID = "";
  std::vector<AppEventItem> pooledEvents;
  std::list<std::string> unanswered;
  int loggedEvents = 0;
  bool hasQuit = false;

  std::string sessionID;
  bool isFirstSession = false;
  int lastTimeSpentChecked = 0;
  int lastTimeEventOccured = 0;

  float nextFlushIn = 0;
  float currentFlushInterval = 0;
};

}  // namespace AppEvents
