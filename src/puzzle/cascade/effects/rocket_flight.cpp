/*
 * Builds the layers of a rocket that flies straight out of its cell, and cuts the flight short
 * where a shield stops the sweep. Each flight's layers share a group, named after its turn and
 * lane. `StopAtShield` works out the same name from the board cells, and the time to halt from the
 * flight's constant speed. The flight's easing, its constants and the naming therefore have to
 * change together.
 */
#include "puzzle/cascade/effects/rocket_flight.h"

#include <fmt/core.h>

#include <algorithm>

#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/match/reach.h"

namespace {

// These give a speed of 10.5 / 0.5 = 21 cells a second, from 0.35 cells off the centre.
constexpr float kSeconds = 0.5f;
constexpr float kStart = 0.35f;
constexpr float kRange = 10.5f;
constexpr float kTrail = 5;
// From the middle of a rocket to the middle of the shield that it has just struck.
constexpr float kNose = 0.6f;

// The turn is part of the text, so a flight built with -90 would not be found under 270, the value
// that `TurnOf` gives.
std::string FlightName(float turn, int lane) { return fmt::format("Flight {} {}", turn, lane); }

float TurnOf(PositionType way) {
  using enum PositionType;
  return way == Top ? 0 : way == Left ? 90 : way == Down ? 180 : 270;
}

}  // namespace

EffectLayers RocketFlight(std::string sprite, float at, float turn, int lane) {
  const float gone = at + kSeconds;
  // Until then the trail's rear end stays at `kStart` while its front keeps up with the rocket. It
  // is 5 cells long after about 0.24 seconds, and moves on at the rocket's speed.
  const float trailGrown = at + kSeconds * kTrail / kRange;
  const auto path = [=](float behind) {
    return Track{{at, kStart - behind}, {gone, kStart + kRange - behind, Ease::Linear}};
  };
  const Track fade{{gone - 0.1f, 1}, {gone, 0}};
  EffectLayers layers{
      {.from = at,
       .turn = turn,
       .y = path(0.6f),
       .particles = {{.sprite = "fx/spark",
                      .rate = 46,
                      .duration = kSeconds * 0.8f,
                      .trail = true,
                      .area = {0.7f, 0.4f},
                      .life = {0.3f, 0.5f},
                      .speed = {0.2f, 1},
                      .size = {0.3f, 0.55f},
                      .endScale = 0.1f,
                      .colors = {kWhite, kBright, kFire}}}},
      {.sprite = "fx/trail@*",
       .size = {0.95f, kTrail},
       .from = at,
       .until = gone,
       .turn = turn,
       .y = {{at, kStart},
             {trailGrown, kStart + kTrail / 2, Ease::Linear},
             {gone, kStart + kRange - kTrail / 2, Ease::Linear}},
       .scaleY = {{at, 0}, {trailGrown, 1, Ease::Linear}},
       .alpha = fade},
      {.sprite = "fx/flame",
       .size = {0.6f, 1.2f},
       .from = at + 0.03f,
       .until = gone,
       .turn = turn,
       .y = path(1),
       .alpha = fade},
      {.sprite = std::move(sprite),
       .from = at,
       .until = gone,
       .turn = turn,
       .y = path(0),
       .scaleX = 1.1f,
       .scaleY = {{at, 1}, {at + 0.1f, 1.3f}},
       .alpha = fade},
  };
  for (EffectLayer& layer : layers) {
    layer.x = static_cast<float>(lane);
    layer.group = FlightName(turn, lane);
  }
  return layers;
}

EffectLayers RocketBeam(float turn) {
  return {{.sprite = "fx/beam",
           .size = {1.3f, 1},
           .until = 0.4f,
           .turn = turn,
           .y = {{0, 0.125f}, {0.4f, 4, Ease::Linear}},
           .scaleX = {{0.1f, 1}, {0.4f, 0.1f, Ease::InQuad}},
           .scaleY = {{0, 0.25f}, {0.4f, 8, Ease::Linear}},
           .alpha = {{0.1f, 0.5f}, {0.4f, 0}},
           .color = kBright,
           .additive = true,
           .group = FlightName(turn, 0)}};
}

void StopAtShield(Effect& effect, DataPos origin, std::span<const DataPos> cells,
                  PositionType way) {
  // Takes the first match, so `cells` must be in the order of the sweep for the nearest shield to
  // count.
  const auto shield = std::ranges::find_if(cells, EndsASweep);
  if (shield == cells.end()) return;
  const DataPos step = DataPos{0, 0} + way;
  const DataPos offset{shield->x - origin.x, shield->y - origin.y};
  const auto ahead = static_cast<float>(offset.x * step.x + offset.y * step.y);
  // `ahead` measures along the flight and `lane` across it, with a sign that must agree with the
  // lane given to `RocketFlight`.
  const int lane = offset.y * step.x - offset.x * step.y;
  // A shield 4 cells ahead gives (4 - 0.6 - 0.35) × 0.5 / 10.5, about 0.145 seconds. The time
  // leaves out the flight's `at`, and is held at zero for a shield nearer than 0.95 cells.
  effect.Halt(FlightName(TurnOf(way), lane),
              std::max(0.f, ahead - kNose - kStart) * kSeconds / kRange);
}
