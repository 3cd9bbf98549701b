// Pumpkins, small or over four cells, which only a direct hit can break.
#pragma once

#include "engine/component.h"

class Pumpkin final : public Component {
 public:
  void SetPupmkin();
  void DestroyPumpkin();
};

class Pumpkin_1 final : public Component {
 public:
  void SetBigPumpkin(int idx);
  void ReducePumpkin();
};

class PumpkinNear final : public Component {
 public:
  void SetPumpkinNear(int x, int y);
  void ReducePumpkin();
};
