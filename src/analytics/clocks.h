// The ways in which the analytics measure time.
#pragma once

#include <utility>

#include "engine/clock.h"

// The device's local clock, which the player may set backwards, as seconds since 1970.
inline double LocalSeconds() {
  return static_cast<double>(UnixMilliseconds()) / 1000 + UtcOffsetSeconds();
}

// Times steps on the real-time clock. Until it is started it measures from the launch.
class LapClock {
 public:
  void Start() { startupTime = timelap = RealTime(); }
  float SinceStart() const { return static_cast<float>(RealTime() - startupTime); }
  float Lap() { return static_cast<float>(RealTime() - std::exchange(timelap, RealTime())); }

 private:
  double startupTime = 0;
  double timelap = 0;
};
