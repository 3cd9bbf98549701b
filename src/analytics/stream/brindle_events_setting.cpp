/*
 * Converts the settings to event parameters and back. Both directions walk the same list of keys
 * and fields, so a field added to ForEachSetting is packed and read alike.
 */
#include "analytics/stream/brindle_events_setting.h"

#include <stdexcept>
#include <type_traits>

namespace AppEvents {

namespace {

// `setting` may be const or not: packing only reads the fields, while reading assigns to them
// through the same references.
void ForEachSetting(auto& setting, auto visit) {
  visit("SETTING_ENDPOINT", setting.endpoint);
  visit("SETTING_API_KEY", setting.apiKey);
  visit("SETTING_CONTEXTUAL_SESSION_TOLERANCE", setting.contextualSessionTolerance);
  visit("SETTING_FLUSH_SIZE", setting.flushSize);
  visit("SETTING_INIT_FLUSH_INTERVAL", setting.initialFlushInterval);
  visit("SETTING_FLUSH_INTERVAL_INCREMENT", setting.flushIntervalIncrement);
  visit("SETTING_MIN_FLUSH_INTERVAL", setting.minFlushInterval);
  visit("SETTING_MAX_FLUSH_INTERVAL", setting.maxFlushInterval);
}

}  // namespace

EventParams BrindleEventsSetting::PackAsDict() const {
  EventParams packed;
  ForEachSetting(*this, [&](const char* key, const auto& value) { packed.Set(key, value); });
  return packed;
}

BrindleEventsSetting BrindleEventsSetting::ReadSettings(const EventParams& setupParams) {
  if (setupParams.size() == 0)
    throw std::invalid_argument("Required setting object is not provided.");
  BrindleEventsSetting setting;
  ForEachSetting(setting, [&]<class T>(const char* key, T& field) {
    // The type must match exactly. A missing key and a value of another type both give null here,
    // so an int passed for a float interval leaves the default in place.
    if (const T* given = std::get_if<T>(setupParams.Find(key))) {
      field = *given;
    } else if (std::is_same_v<T, std::string>) {
      // Only the text fields, the endpoint and the key, are required; numbers fall back to their
      // defaults.
      throw std::invalid_argument(std::string("Required setting value is not provided. ") + key);
    }
  });
  return setting;
}

}  // namespace AppEvents
