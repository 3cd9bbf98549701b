// One run of the game in which a player goes for a reward, and takes all that they are offered.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <string>

#include "fate.h"

struct Reward;

struct Holdings {
  static constexpr int kItemKinds = 16;

  int coins = 0;
  int medals = 0;
  std::array<int, kItemKinds> items{};
  int lives = 0;
  // As they were granted, not as they are left: unlimited lives, then each buff.
  std::array<int, 6> minutes{};

  bool operator==(const Holdings&) const = default;
  std::string Text() const;
};

// What one run tells the next. It outlives the process.
struct Diary {
  std::int64_t time = 0;
  Holdings holdings;  // At the end of a run that was not killed.
};

void EarnReward(const std::filesystem::path& folder, const Reward& reward, Diary& diary);
// Returns if it is done before its fate strikes. Throws when it gets stuck, an error is logged, or
// device and server end up disagreeing.
void ClaimAndDie(const std::filesystem::path& folder, const Reward& reward, const Fate& fate,
                 Diary& diary);
