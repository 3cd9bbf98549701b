// A basket of yarn over four cells. Every hit on any of them takes a ball out, however many hits
// arrive at once, and the empty basket leaves the board.
#pragma once

#include <vector>

#include "puzzle/obstacles/large_obstacle.h"

class Yarn final : public Obstacle {
 public:
  // It holds one ball more than `index`.
  void SetYarn(int index);
  void ReduceOneBall(int cnt);

 private:
  void Build() override;
  void GiveUpBall();
  void Shake();
  void Leave();

  std::vector<Ref<Effect>> ballList;  // The highest first.
  Ref<Effect> YarnAni;
  bool isShake = false;
};

class YarnNear final : public ObstaclePart {
 public:
  void ReduceOneYarn();
};
