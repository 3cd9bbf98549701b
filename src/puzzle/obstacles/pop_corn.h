// A bucket of popcorn. It fills with every hit, and half a second after the last it bursts over the
// eight cells around it. The turn waits for that.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class PopCorn final : public StagedObstacle {
 public:
  PopCorn() : StagedObstacle("obstacles/popcorn_") {}

  void SetImage();

 private:
  void Break() override;
  void ShowHit() override;
  void Pop();
};
