// A toy brick. It stays where it is and shows a stud for every hit that it still takes.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class Lego_Block final : public StagedObstacle {
 public:
  Lego_Block() : StagedObstacle("obstacles/brick_") {}

  void SetImage() { SetStage(Attribute().modeIndex); }

 private:
  void Break() override;
  void ShowHit() override;
};
