// A potion that fills with every hit, and when full recolours pieces.
#pragma once

#include "board/hexa_object_define.h"
#include "engine/component.h"

class MagicPotion final : public Component {
 public:
  void SetMagicPotion(ColorType color);
  void SetIdle();
  void ActionMagicPotion();
};
