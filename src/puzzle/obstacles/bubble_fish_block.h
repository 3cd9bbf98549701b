// A puffer fish. A hit makes it swell, and at the end of the turn it blows a bubble over some
// piece. Once there are bubbles enough for the level's goal, all fish fall asleep.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class BubbleFish_Block final : public Obstacle {
 public:
  // With a `directionIndex` of 1 it faces left, otherwise right.
  void SetImage(int directionIndex);
  void SetState();
  void ShootBubble();
  void ShootAnimation();
  void SetSleep();

  bool isReadyToShot = false;

 private:
  void Build() override;
  void InitBubbleFishBlock();
  bool PromiseBubble() const;
  Routine ShootAni();

  Ref<Effect> ShootObject;
  Ref<Effect> SleepObject;
};
