// A moment that timers and routines wait for. Private to the engine.
#pragma once

#include <cstdint>

#include "engine/engine.h"

// Sums of frame times are inexact; without slack a 0.1 s wait would often take a seventh frame.
inline constexpr double kTimeSlack = 1e-5;

struct Deadline {
  static Deadline In(float seconds, bool realTime) {
    const Engine::Time& now = Engine::Current().time;
    return {(realTime ? now.real : now.game) + seconds, now.frame, realTime};
  }

  bool IsDue(const Engine::Time& now) const {
    return now.frame > setInFrame && (realTime ? now.real : now.game) + kTimeSlack >= time;
  }

  double time = 0;
  std::int64_t setInFrame = 0;
  bool realTime = false;
};
