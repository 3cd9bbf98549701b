// One new player's way through the game: a sitting or two each day, the program closed between
// them, and once a week away. After each sitting the device and the server must agree on what the
// player has.
#pragma once

#include <array>
#include <filesystem>

#include "feature.h"

struct Road {
  int seed = 1;
  int lastLevel = 1;
  // Of a road that goes wrong a picture is always kept, of its screens only if `picturesAll`.
  std::filesystem::path pictures;
  bool picturesAll = false;
  bool isTraced = false;
};

// Plain data, since it comes back from another process.
struct Arrival {
  bool isDone = false;  // Stays false when the game crashes.
  bool isStuck = false;
  // Logged errors, and sittings after which the device and the server differed.
  int errors = 0;
  int level = 0;
  int days = 0;
  int plays = 0;
  int losses = 0;
  int coins = 0;
  int items = 0;
  int returns = 0;
  int crowdedReturns = 0;
  Features paid;
  std::array<char, 3000> trouble{};
};

Arrival Travel(const Road& road);
