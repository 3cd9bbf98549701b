// The engine alone, with no services and no game, for tests of the layers that need neither.
#pragma once

#include "engine/engine.h"

struct BareEngine {
  void Step(int frames = 1) {
    for (int frame = 0; frame < frames; ++frame) {
      clock.Advance(1.0 / 60);
      engine.RunFrame();
    }
  }

  Node& AddNode() { return CurrentScene().interface.AddChild(); }

  DrivenClock clock;
  Engine engine{clock, 1};
};
