// Turns its node steadily for as long as it is on, also while the game stands still.
#pragma once

#include "engine/clock.h"
#include "engine/component.h"
#include "engine/node.h"

class SimpleSpin final : public Component {
 public:
  explicit SimpleSpin(float speed = 5) : speed(speed) {}

  float speed;  // Degrees a second, anticlockwise.

 private:
  void OnFrame() override { node->rotation += UnscaledDeltaTime() * speed; }
};
