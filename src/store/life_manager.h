// The clock of the player's lives and timed buffs.
#pragma once

#include "core/singleton.h"

class LifeManager final : public Singleton<LifeManager> {
 public:
  void AddLifeMax();

  int life = 0;

  // Each is 1 while its buff runs.
  int isFreeLife = 0;
  int isMedalBuff = 0;
  int isTurtleBuff = 0;
  int isUFOBuff = 0;
};
