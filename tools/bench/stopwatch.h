// How long something took: by the clock on the wall, and in the processor time of all threads.
#pragma once

#include <chrono>
#include <ctime>

// In milliseconds.
struct Took {
  double wall = 0;
  double processor = 0;
};

class Stopwatch {
 public:
  Took Read() const {
    return {
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - wall).count(),
        1000.0 * static_cast<double>(std::clock() - processor) / CLOCKS_PER_SEC};
  }

 private:
  std::chrono::steady_clock::time_point wall = std::chrono::steady_clock::now();
  std::clock_t processor = std::clock();
};
