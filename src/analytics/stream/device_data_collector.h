// What the event stream says about the device and the installation. The install's id, time and day
// are made on the first run and kept; the rest is collected once in each run.
#pragma once

#include <string>

namespace AppEvents {

struct DeviceDataCollector {
  DeviceDataCollector();

  static std::string screenResolution();
  static std::string screenOrientation();

  std::string installID;
  std::string installTime;
  int installDayFromEpoch = 0;
  std::string deviceModel;
  std::string osVersion;
  std::string platformType;
  std::string manufacturer;
  std::string appVersion;
  int timeOffset = 0;  // Whole hours ahead of UTC.
  std::string localeCode;
  std::string language;

 private:
  void CreateInstallID();
  void CollectDeviceData();
};

}  // namespace AppEvents
