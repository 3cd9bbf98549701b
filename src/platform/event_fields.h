// The parameters of an event as the analytics services on a device take them.
#pragma once

#include <string>
#include <variant>
#include <vector>

// Null, a text, a number or a flag. The kind matters to the services as much as the value.
using EventValue = std::variant<std::monostate, std::string, int, float, double, bool>;

struct EventField {
  std::string key;
  EventValue value;

  bool operator==(const EventField&) const = default;
};

using EventFields = std::vector<EventField>;
