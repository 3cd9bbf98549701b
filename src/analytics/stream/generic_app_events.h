// The hub of the game's own analytics. It knows no destination and no format: it passes everything
// on to its modules, in the order in which they were added. What comes before a module is lost.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "analytics/stream/app_event_module.h"
#include "analytics/stream/device_data_collector.h"
#include "core/singleton.h"

namespace AppEvents {

class GenericAppEvents final : public Singleton<GenericAppEvents> {
 public:
  static void AddModule(std::unique_ptr<AppEventModule> module);
  static void Log(std::string_view name, ValueToSum valueToSum, const EventParams& parameters);
  static void SetUserAttribute(std::string_view name, const EventValue& value);
  static void SetUserID(const EventValue& value);
  static const DeviceDataCollector& GetDeviceInfo() { return Instance()->deviceData; }

 private:
  template <class... Params, class... Args>
  static void TellModules(void (AppEventModule::*hook)(Params...), const Args&... args);

  void OnCreate() override;
  void OnPause(bool paused) override;
  void OnQuit() override;

  DeviceDataCollector deviceData;
  std::vector<std::unique_ptr<AppEventModule>> eventModules;
};

}  // namespace AppEvents
