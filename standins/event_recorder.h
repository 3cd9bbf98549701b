// The latest events that a stand-in was given, for tests to read. They go nowhere else.
#pragma once

#include <deque>
#include <optional>
#include <string>
#include <utility>

#include "platform/event_fields.h"

struct RecordedEvent {
  std::string name;
  std::optional<float> valueToSum;
  EventFields parameters;
};

class EventRecorder {
 public:
  std::deque<RecordedEvent> events;

 protected:
  void Record(RecordedEvent event) {
    if (events.size() >= kKept) events.pop_front();
    events.push_back(std::move(event));
  }

 private:
  static constexpr size_t kKept = 200;
};
