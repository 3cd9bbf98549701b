// Makes its node breathe while it is enabled, to show what to press next.
#pragma once

#include "engine/component.h"
#include "engine/tween.h"

class Pulse final : public Component {
 private:
  static constexpr float kSwell = 0.025f;
  static constexpr float kSeconds = 0.5f;

  void OnEnable() override {
    node->SetScale(1 - kSwell);
    beat = TweenScale(*node, 1 + kSwell, kSeconds)
               .SetEase(Ease::InOutQuad)
               .SetLoops(Tween::kForever, Tween::Loop::Yoyo)
               .InRealTime();
  }
  void OnDisable() override {
    beat.Kill();
    node->SetScale(1);
  }

  Tween beat;
};
