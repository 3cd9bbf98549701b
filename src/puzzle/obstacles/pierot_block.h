// The jack-in-the-box. It never leaves the board, and gives up one jack for every hit.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class PierotBlock final : public Obstacle {
 public:
  void SetState();
  // The jack peeps out, to remind an idle player of it.
  void ShowIDleAni();
  // A jack is on its way out, and scores when it is there.
  bool IsSpringing() const { return jacksOut > 0; }

 private:
  void Build() override;
  void Release(int board);

  int jacksOut = 0;
};
