// Jacks and pocket balls fly to the goal panel by themselves, and its number goes down when they
// arrive.
#pragma once

#include "engine/easing.h"
#include "engine/node.h"

class GoalManager;

struct FlightToGoal {
  Ref<Node> icon;
  float endScale = 1;
  float endsBelow = 0;  // How far under the icon the effect's origin ends up.
  Curve rise{{0, 0}, {1, 1}};
  void (GoalManager::*countDown)() = nullptr;
  // Of a level with several. By its arrival the panel may show the goals of the next one.
  int board = BoardInPlay();

  static int BoardInPlay();
  // The effect goes back to its pool on arrival.
  void Start(Node& effect) const;
};
