/*
 * Fills its fields once, on construction: CreateInstallID settles the install's three values
 * through the settings store, then CollectDeviceData asks the Device service for the rest. Both
 * services must be provided before one is made. The two screen methods use no fields, and the
 * resolution is read afresh at each call.
 */
#include "analytics/stream/device_data_collector.h"

#include <fmt/format.h>

#include "analytics/stream/app_event_utility.h"
#include "core/game_constant.h"
#include "core/version_qf.h"
#include "engine/clock.h"
#include "platform/device.h"
#include "platform/settings_store.h"

namespace AppEvents {

namespace {

constexpr char KEY_INSTALL_ID[] = "GAE_INSTALL_ID";
constexpr char KEY_INSTALL_TIME[] = "GAE_INSTALL_TIME";
constexpr char KEY_INSTALL_DAY_FROM_EPOCH[] = "GAE_INSTALL_DAY_FROM_EPOCH";

}  // namespace

DeviceDataCollector::DeviceDataCollector() {
  CreateInstallID();
  CollectDeviceData();
}

std::string DeviceDataCollector::screenResolution() {
  const Vec2 pixels = Service<Device>().ScreenResolution();
  return fmt::format("{:.0f}x{:.0f}", pixels.x, pixels.y);
}

std::string DeviceDataCollector::screenOrientation() { return "Portrait"; }

void DeviceDataCollector::CreateInstallID() {
  SettingsStore& store = Service<SettingsStore>();
  // The id's key alone decides whether this is a first run. The values are read back from the
  // store either way, so first and later runs fill the fields alike.
  if (!store.HasKey(KEY_INSTALL_ID)) {
    store.SetString(KEY_INSTALL_ID, fmt::format("{}-{}", UnixSeconds(), NewGuid()));
    store.SetString(KEY_INSTALL_TIME, AppEventUtility::GetIsoTimestamp());
    store.SetInt(KEY_INSTALL_DAY_FROM_EPOCH, AppEventUtility::GetDaysFromEpochLocal());
  }
  installID = store.GetString(KEY_INSTALL_ID);
  installTime = store.GetString(KEY_INSTALL_TIME);
  installDayFromEpoch = store.GetInt(KEY_INSTALL_DAY_FROM_EPOCH);
}

void DeviceDataCollector::CollectDeviceData() {
  const Device& device = Service<Device>();
  deviceModel = device.Model();
  osVersion = device.OperatingSystem();
  manufacturer = device.Manufacturer();
  platformType = manufacturer.find("Amazon") == std::string::npos ? "Android" : "Amazon";
  appVersion = Version_QF::kVersionString;
  // Part hours are cut off: an offset of 5.5 hours is kept as 5.
  timeOffset = UtcOffsetSeconds() / GameConstant::ONE_HOUR;
  language = device.Language();
  // Language en with region US gives en-US; without a region it stays en.
  localeCode = device.Region().empty() ? language : language + "-" + device.Region();
}

}  // namespace AppEvents
