// An object that has to fall all the way to an exit.
#pragma once

#include "engine/component.h"

class BringDownBlock final : public Component {
 public:
  void SetImage(int index);
};
