// Grass, which is mown a level at a time. Nibs the bunny may be hiding in it: he shows at the last
// level, hops to other grass between turns, and is caught when the grass around him is cleared.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class Jandi_Block final : public StagedObstacle {
 public:
  Jandi_Block();

  // `isBunny` is set first.
  void SetImage(int index);
  void SetIdleAi();
  // The two ends of a hop. The arrival releases the hold that the hop has put on the turn.
  void ShowBunnyOutAnimation();
  void ShowBunnyInAnimation();

  bool isAbleMoveBunny() const { return isBunny && stage == 0; }

  bool isBunny = false;
  // He has sat through one turn in the open, and hops at the end of the next.
  bool isAbleToReady = false;

 private:
  void Build() override;
  void Break() override;
  void ShowHit() override;
  void CatchBunny();
  Routine Arrive();

  Ref<Effect> jandiAnim;  // Nibs, and the leaves that fly.
};
