// Hands out the time that has passed in whole seconds, and carries the fraction. Sleep counts.
#pragma once

#include "engine/clock.h"

class SecondCounter {
 public:
  int Take() {
    const int seconds = static_cast<int>(RealTimeWithSleep() - countedUntil);
    countedUntil += seconds;
    return seconds;
  }

 private:
  double countedUntil = RealTimeWithSleep();
};
