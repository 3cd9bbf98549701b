// A UFO at work: it rises over its cell, sends a beam to each of its targets and flies off.
#pragma once

#include <vector>

#include "core/board/data_pos.h"
#include "core/board/hexa_object_define.h"
#include "engine/routine.h"
#include "engine/tween.h"

class SpecialAniControl;

class UfoShow {
 public:
  static constexpr float kBeamInterval = 0.03f;
  static constexpr float kBeamSeconds = 0.35f;

  UfoShow(DataPos origin, ColorType color);

  // Answers the beam's flight.
  Tween SendBeam(DataPos target);
  // Lasts until the UFO is gone.
  Routine FlyOff();

 private:
  DataPos origin;
  ColorType color;
  Ref<SpecialAniControl> ufo;
  std::vector<Ref<Node>> beams;
};
