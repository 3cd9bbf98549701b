// Pumpkins shrug off matches beside them: only specials and items break one. The small one falls
// with the pieces and goes at once; the big one stands on four cells and takes several hits.
#pragma once

#include "puzzle/obstacles/large_obstacle.h"

class Pumpkin final : public Obstacle {
 public:
  void DestroyPumpkin();
};

class Pumpkin_1 final : public StagedObstacle {
 public:
  Pumpkin_1() : StagedObstacle("obstacles/big_pumpkin_") {}

  void SetBigPumpkin(int hits) { SetStage(hits - 1); }
  void ReducePumpkin() { SetState(); }

 private:
  void Build() override;
  void Break() override;
  void ShowHit() override;
};

class PumpkinNear final : public ObstaclePart {
 public:
  void ReducePumpkin();
};
