// The shield: it falls like a piece, stops rockets and goes with one hit.
#pragma once

#include "engine/component.h"

class Cushion_Block final : public Component {
 public:
  void SetCushion();
  void SetState();

  bool isFlag = false;  // Locked against hits.
};
