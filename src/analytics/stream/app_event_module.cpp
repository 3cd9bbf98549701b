/*
 * Holds the shared start-up of a module and two helpers that tidy parameters.
 */
#include "analytics/stream/app_event_module.h"

#include <algorithm>

namespace AppEvents {

void AppEventModule::OnAdded(const DeviceDataCollector& data) {
  // Must be set before the launch calls, whose overrides may log events that read it.
  deviceData = &data;
  OnAppLaunched();
  OnAppActivated();
}

EventParams AppEventModule::SanitizeParameters(const EventParams& parameters) {
  EventParams kept;
  for (const auto& [key, value] : parameters) {
    if (!std::holds_alternative<std::monostate>(value)) kept.Set(key, value);
  }
  return kept;
}

EventParams AppEventModule::CapParameters(const EventParams& parameters, int parameterCount) {
  // A short list keeps its order; a long one is sorted but nothing is removed.
  if (std::ssize(parameters) <= parameterCount) return parameters;
  EventFields fields = parameters.Fields();
  std::ranges::sort(fields, {}, &EventField::key);
  EventParams sorted;
  for (const auto& [key, value] : fields) sorted.Set(key, value);
  return sorted;
}

}  // namespace AppEvents
