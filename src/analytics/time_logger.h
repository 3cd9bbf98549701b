// A stopwatch for developers: make one before the work, and Log() after it.
#pragma once

#include <string>
#include <utility>

#include "engine/clock.h"
#include "engine/log.h"

class TimeLogger {
 public:
  explicit TimeLogger(std::string msg) : message(std::move(msg)) {}

  void Log() const {
    LogInfo("[TIME] {0} : {1}", message, static_cast<float>(clock.Seconds() - startTime));
  }

 private:
  std::string message;
  // The engine's time stands still within a frame.
  SystemClock clock;
  double startTime = clock.Seconds();
};
