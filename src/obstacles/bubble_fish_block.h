// A fish that, once hit, shoots bubbles onto pieces at the end of the turn.
#pragma once

#include "engine/component.h"

class BubbleFish_Block final : public Component {
 public:
  void SetImage(int directionIndex);
  void SetState();
};
