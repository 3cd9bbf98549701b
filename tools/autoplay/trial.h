// One play of one level, without a window.
#pragma once

#include <array>
#include <filesystem>

#include "puzzle/board/level_text.h"

struct Trial {
  const LevelSource* level = nullptr;
  int seed = 1;
  bool isTreasure = false;
  // Of a play that goes wrong a picture is always kept, of the others only if `picturesAll`.
  std::filesystem::path pictures;
  bool picturesAll = false;
};

// Plain data, since it comes back from another process.
struct Outcome {
  bool isDone = false;  // Stays false when the game crashes.
  bool isWon = false;
  bool isStuck = false;
  int errors = 0;
  int movesLeft = 0;
  int score = 0;
  int stars = 0;
  int goalsLeft = 0;
  double gameSeconds = 0;
  double processorSeconds = 0;
  std::array<char, 600> trouble{};
};

Outcome RunTrial(const Trial& trial);
