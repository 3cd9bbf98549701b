// The holes at the two ends of a warp. They share a colour, and light up while a piece passes.
#pragma once

#include <string>

#include "engine/component.h"

class Sprite;

class WarpHole : public Component {
 public:
  void SetImage(const std::string& sprite);
  void SetActive(bool isActive);

 private:
  void OnCreate() override;

  Ref<Node> idleObject;
  Ref<Node> EffectObject;
  Ref<Sprite> warpHoleImage1;
  Ref<Sprite> idleImage1;
};

// The exit, and the entrance.
class WarpHole_1 final : public WarpHole {};
class WarpHole_2 final : public WarpHole {};
