// A destination of the event hub. It hears every event, every property of the player, and the
// comings and goings of the application.
#pragma once

#include <string_view>

#include "analytics/event_params.h"

namespace AppEvents {

struct DeviceDataCollector;

class AppEventModule {
 public:
  virtual ~AppEventModule() = default;

  virtual void Log(std::string_view name, ValueToSum valueToSum, const EventParams& parameters) = 0;
  virtual void SetUserAttribute(std::string_view /*name*/, const EventValue& /*value*/) {}
  virtual void SetUserID(const EventValue& /*value*/) {}

  // The data outlives the module.
  virtual void OnAdded(const DeviceDataCollector& data);
  virtual void OnAppLaunched() {}
  virtual void OnAppActivated() {}
  virtual void OnAppDeactivated() {}
  virtual void OnAppQuitted() {}

  // Without the parameters that are null.
  static EventParams SanitizeParameters(const EventParams& parameters);
  // More than `parameterCount` come back sorted by key, so that a service which cuts the list
  // short always keeps the same ones.
  static EventParams CapParameters(const EventParams& parameters, int parameterCount);

 protected:
  const DeviceDataCollector* deviceData = nullptr;
};

}  // namespace AppEvents
