// Levels as designers and tests write them: a board drawn as a grid, with its rules beside it.
// docs/levels.md explains the notation.
//
//   ParseLevelText("R R B R / G Y R G / moves 5 / goals red 3")
#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/records/level_record.h"
#include "core/records/tuning_records.h"

struct LevelSource {
  GameInfo_Json record;
  std::vector<SubGameInfo_Json> subBoards;
  std::vector<TutorialInfo_Json> tutorial;
  std::optional<HardLevelInfo> hard;
};

class LevelTextError : public std::runtime_error {
 public:
  LevelTextError(int line, const std::string& reason) : std::runtime_error(reason), line(line) {}

  int line;  // from 1
};

enum class LevelChecks {
  // Only the notation is checked. What is left out has a default, so a grid alone is a level:
  // 30 moves, five colours and a goal out of reach.
  Sketch,
  // Also everything that the game relies on in a level that is shipped.
  Strict,
};

// Throws LevelTextError.
LevelSource ParseLevelText(std::string_view text, int gid = 1,
                           LevelChecks checks = LevelChecks::Sketch);
