// The rewards that a player can be killed in the middle of, and the road to each.
#pragma once

#include <span>
#include <vector>

#include "support/start.h"

struct Reward {
  const char* name;
  ReturningPlayer player;
  // Makes it due for a player who has been in the lobby before.
  void (*earn)();
  double hoursAway;
  // Tapped whenever they show, so that whatever is offered twice is taken twice.
  std::vector<const char*> buttons;
  // The commands that pay have this in their names.
  const char* command;
  // About how many taps and such commands it takes.
  int steps;
  // For a reward that does not come by itself: these are tapped while the game shows it as due.
  std::vector<const char*> entrances = {};
  bool (*isDue)() = [] { return false; };
};

std::span<const Reward> Rewards();
