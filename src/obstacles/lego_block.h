// A toy brick that loses a stage with every hit.
#pragma once

#include "engine/component.h"

class Lego_Block final : public Component {
 public:
  void SetImage();
  void SetState(bool isDuple);

  bool isFlag = false;  // Locked against hits.
};
