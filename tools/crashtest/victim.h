// One run of the game that is going to be killed. It checks that the earlier runs' promises have
// been kept, and then wins levels and buys things, making new ones.
#pragma once

#include <array>
#include <filesystem>

#include "fate.h"

// What the player may count on, as of the last finished frame. It outlives the process.
struct Promises {
  static constexpr int kMostLevels = 200;

  std::array<int, kMostLevels> grades{};  // Of the wins that were reported or queued, by level.
  // Coins, with the punch guns that they were spent on counted at their price.
  int wealthShown = 0;
  int wealthPaidFor = 0;  // Money is taken before the coins arrive.

  int wins = 0;
  int payments = 0;
  int checks = 0;
};

void CreatePlayer(const std::filesystem::path& folder, int level);
// Throws when a promise was broken or an error is logged.
void LiveAndDie(const std::filesystem::path& folder, const Fate& fate, Promises& promises);
