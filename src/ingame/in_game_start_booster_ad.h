// The panel under a level's goals that offers a booster for a video or for coins.
#pragma once

#include "engine/component.h"

class InGameStartBoosterAD final : public Component {
 public:
  void Initialize();
  void Terminate();
};
