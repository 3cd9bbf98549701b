// The toy boat. No hit harms it: it has to be swapped and dropped all the way to the water.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class BringDownBlock final : public Obstacle {
 public:
  // Levels may number their boats, but all look alike.
  void SetImage(int /*index*/) { ShowPicture("obstacles/boat"); }
};
