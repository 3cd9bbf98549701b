// Endless motions that draw the player's eye. Whoever starts one kills it.
#pragma once

#include "engine/tween.h"

class TweenManager {
 public:
  // Comes to the front, and rocks by (x, y) and back, `delay` seconds each way.
  static Tween MoveLoop(Node& tr, float x, float y, float delay);
  // A heartbeat of four steps, `delay` seconds each.
  static Tween MoveTextLoop(Node& tr, float delay);
};
