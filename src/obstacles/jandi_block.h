// Grass that is mown a level at a time, and may hide a figure.
#pragma once

#include "engine/component.h"

class Jandi_Block final : public Component {
 public:
  void SetImage(int index);
  void SetIdleAi();
  void SetState();

  bool isBunny = false;
};
