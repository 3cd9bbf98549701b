// Popcorn swells with every hit, and at last bursts over the cells around it.
#pragma once

#include "engine/component.h"

class PopCorn final : public Component {
 public:
  void SetImage();
  void SetState(bool isDuple);

  bool isFlag = false;  // Locked against hits.
};
