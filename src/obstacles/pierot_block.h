// The jack-in-the-box: it stays on the board and gives up one jack for every hit.
#pragma once

#include "engine/component.h"

class PierotBlock final : public Component {
 public:
  void SetState();
  void ShowIDleAni();

  bool isFlag = false;  // Locked against hits.
};
