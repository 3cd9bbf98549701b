// A rocket in flight: it leaves its effect's origin as fast as a sweep strikes, and goes no further
// than the sweep does. `turn` is 0 for up and 90 for left, and `lane` counts cells to the rocket's
// own right.
#pragma once

#include <span>
#include <string>

#include "engine/effect.h"
#include "puzzle/board/position_type.h"

EffectLayers RocketFlight(std::string sprite, float at, float turn, int lane = 0);
// The light along the path of a lone rocket, which leaves at once.
EffectLayers RocketBeam(float turn);

// Ends the flight that goes that way over these cells at the shield that will end their sweep, if
// there is one. Comes before the sweep, which claims the shield.
void StopAtShield(Effect& effect, DataPos origin, std::span<const DataPos> cells, PositionType way);
