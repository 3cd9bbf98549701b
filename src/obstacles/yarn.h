// A box of yarn balls over four cells, which gives up a ball for every hit.
#pragma once

#include "engine/component.h"

class Yarn final : public Component {
 public:
  void SetYarn(int index);
  void ReduceOneBall(int cnt);
};

class YarnNear final : public Component {
 public:
  void SetYarnNear(int x, int y);
  void ReduceOneYarn();
};
