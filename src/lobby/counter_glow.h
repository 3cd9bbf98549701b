// The light behind a counter while earned goods arrive in it. It stays up for as long as they keep
// coming, and fades a moment after the last.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"

class CounterGlow final : public Component {
 public:
  void AlphaInEffect(float toAlpha);
  void AlphaOutEffect();

 private:
  void OnCreate() override { node->alpha = 0; }

  bool isUp = false;
  Subscription fadeOut;
};
