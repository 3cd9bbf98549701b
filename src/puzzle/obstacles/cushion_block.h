// The shield. It is swapped and falls like a piece, stops rockets, and goes with one hit.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class Cushion_Block final : public Obstacle {
 public:
  void SetCushion() { LockWhilePlaced(); }
  void SetState();
};
