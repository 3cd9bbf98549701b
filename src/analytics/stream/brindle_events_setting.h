// Where the event stream sends its batches, and how often. Times are in seconds.
#pragma once

#include <string>

#include "analytics/event_params.h"

namespace AppEvents {

struct BrindleEventsSetting {
  // The form in which a module takes its settings. Reading throws std::invalid_argument when the
  // endpoint or the key is missing.
  EventParams PackAsDict() const;
  static BrindleEventsSetting ReadSettings(const EventParams& setupParams);

  std::string endpoint;
  std::string apiKey;
  int contextualSessionTolerance = 1800;
  int flushSize = 30;
  float initialFlushInterval = 0;
  float flushIntervalIncrement = 60;
  float minFlushInterval = 10;
  float maxFlushInterval = 300;
};

}  // namespace AppEvents
