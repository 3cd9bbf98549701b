// Hands out the time that has passed in whole seconds, and carries the fraction.
#pragma once

#include "engine/clock.h"

class SecondCounter {
 public:
  explicit SecondCounter(double (*now)() = RealTime) : now(now), countedUntil(now()) {}

  int Take() {
    const int seconds = static_cast<int>(now() - countedUntil);
    countedUntil += seconds;
    return seconds;
  }

 private:
  double (*now)();
  double countedUntil;
};
