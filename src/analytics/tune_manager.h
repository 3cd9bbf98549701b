// Starts the attribution service once for the run, and keeps what it says about this install.
#pragma once

#include <optional>
#include <string>

#include "core/singleton.h"

struct AppsFlyerTrackerCallbacks {
  void didReceiveConversionData(const std::string& data) { conversionJSONData = data; }

  std::optional<std::string> conversionJSONData;
};

class TuneManager final : public Singleton<TuneManager> {
 private:
  void OnCreate() override;
  void OnStart() override;
};
