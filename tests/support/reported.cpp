/*
 * Answers questions about analytics by scanning the events that the social network has recorded.
 * Nothing is cached, so a call sees whatever has been recorded up to then.
 */
#include "support/reported.h"

#include <algorithm>

#include "analytics/event_params.h"
#include "engine/run.h"

LocalSocialNetwork& Social() { return dynamic_cast<LocalSocialNetwork&>(Service<SocialSdk>()); }

int Reported(std::string_view event) {
  return static_cast<int>(std::ranges::count(Social().events, event, &RecordedEvent::name));
}

int Reported(std::string_view event, std::string_view text) {
  int count = 0;
  for (const RecordedEvent& recorded : Social().events) {
    for (const auto& [key, value] : recorded.parameters) {
      // get_if gives null for a parameter that is not a string, so a number does not match its own
      // digits. An event with two matching parameters counts twice.
      const auto* said = std::get_if<std::string>(&value);
      count += recorded.name == event && said && *said == text;
    }
  }
  return count;
}

std::vector<std::string> ReportedValues(std::string_view event, std::string_view key) {
  std::vector<std::string> values;
  for (const RecordedEvent& recorded : Social().events) {
    const auto field = std::ranges::find(recorded.parameters, key, &EventField::key);
    // An event without the key adds nothing, so the result can be shorter than Reported(event).
    if (recorded.name == event && field != recorded.parameters.end()) {
      values.push_back(ToText(field->value));
    }
  }
  return values;
}
