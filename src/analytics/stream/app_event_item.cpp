/*
 * Writes an event as a JSON object by hand: a head with the time, name and additional properties,
 * then the parameters, then the type hints. Keys and values pass through EventParams first, and
 * Members turns each set into the inside of a JSON object.
 */
#include "analytics/stream/app_event_item.h"

#include <fmt/format.h>

#include <cmath>
#include <nlohmann/json.hpp>
#include <type_traits>

#include "engine/strings.h"

namespace AppEvents {

namespace {

constexpr char KEY_EVENT_NAME[] = "event_name";
constexpr char KEY_PARAMS[] = "params";
constexpr char KEY_PARAMS_TYPE_HINT[] = "params_type_hint";
constexpr char KEY_EVENT_TIME[] = "event_time";
constexpr char KEY_VALUE_TO_SUM[] = "value_to_sum";
constexpr char KEY_SESSION_EVENTS[] = "session_step";

// One garbled text must not cost the whole batch.
std::string Quoted(const std::string& text) {
  return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

std::string JsonOf(const EventValue& value) {
  return std::visit(
      []<class T>(const T& held) -> std::string {
        if constexpr (std::is_same_v<T, std::string>) {
          return Quoted(held);
        } else if constexpr (std::is_arithmetic_v<T>) {
          const auto number = static_cast<double>(held);
          // JSON has no notation for infinity or NaN, so these become null. Widening shows in the
          // digits: a float of 0.1 is written 0.100000001490116.
          return std::isfinite(number) ? fmt::format("{:.15g}", number) : "null";
        } else {
          return "null";
        }
      },
      value);
}

std::string Members(const EventParams& object) {
  std::vector<std::string> members;
  for (const auto& [key, value] : object) members.push_back(Quoted(key) + ":" + JsonOf(value));
  return Join(members, ",");
}

}  // namespace

std::string AppEventItem::JSONify(bool useLowercaseKey, const EventParams& additionalProperties,
                                  const EventParams& additionalParameters) const {
  // Lowercasing touches keys and the event's name, never text values.
  const auto cased = [&](const std::string& key) { return useLowercaseKey ? ToLower(key) : key; };
  const auto converted = [&](const EventValue& value) {
    return convertNull && std::holds_alternative<std::monostate>(value) ? EventValue("") : value;
  };

  EventParams head;
  for (const auto& [key, value] : additionalProperties) head.Set(cased(key), converted(value));
  head.Set(KEY_EVENT_TIME, isoTimestamp);
  head.Set(KEY_EVENT_NAME, cased(eventName));

  EventParams params;
  EventParams hints;
  for (const EventParams* source : {&parameters, &additionalParameters}) {
    for (const auto& [key, value] : *source) {
      params.Set(cased(key), converted(value));
      // The check looks at the value's own type, since the written number no longer shows it: a
      // float 2 and an int 2 both come out as 2.
      if (std::holds_alternative<float>(value) || std::holds_alternative<double>(value))
        hints.Set(cased(key), "float");
    }
  }
  params.Set(KEY_SESSION_EVENTS, index);
  // Set without the conversion above, so an absent sum is written as null even when convertNull is
  // on.
  params.Set(KEY_VALUE_TO_SUM, valueToSum ? *valueToSum : EventValue());

  // Doubled braces are literal ones in the format. The comma after the head needs no check,
  // because the time and name keep the head from being empty.
  return fmt::format(R"({{{},"{}":{{{}}},"{}":{{{}}}}})", Members(head), KEY_PARAMS,
                     Members(params), KEY_PARAMS_TYPE_HINT, Members(hints));
}

}  // namespace AppEvents
