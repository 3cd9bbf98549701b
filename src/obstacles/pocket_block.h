// A numbered ball that waits for its turn, and then matches like a piece of its colour.
#pragma once

#include "board/hexa_object_define.h"
#include "engine/component.h"

class Pocket_Block final : public Component {
 public:
  void SetActive();
  void SetColor(ColorType color);
  void DeleteEffectPocketBall();

  bool isActive = false;
  Ref<Node> IdleEffect;
};
