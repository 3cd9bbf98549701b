// One logged event, and its form in the stream.
//
// The form is not that of a JSON library: numbers are widened to doubles and written with at most
// 15 digits, flags are 1 and 0, and a second object says which parameters were floats.
#pragma once

#include <string>

#include "analytics/event_params.h"
#include "analytics/stream/app_event_utility.h"

namespace AppEvents {

struct AppEventItem {
  // The additional properties come first in the event's object, the additional parameters after
  // the event's own.
  std::string JSONify(bool useLowercaseKey, const EventParams& additionalProperties,
                      const EventParams& additionalParameters) const;
  std::string ToString() const { return JSONify(false, {}, {}); }

  int index = 0;  // The event's step within the run.
  std::string eventName;
  ValueToSum valueToSum;
  EventParams parameters;
  bool convertNull = true;  // Write null as the empty text.
  int timestamp = AppEventUtility::GetUnixTimestamp();
  std::string isoTimestamp = AppEventUtility::GetIsoTimestamp();
};

}  // namespace AppEvents
