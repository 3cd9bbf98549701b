/*
 * Builds the animated clips for the items used on the board and registers them under their effect
 * names. Each helper returns one clip, with key times in seconds from the clip's start, and
 * DefineItemEffects groups the clips of an item under one name, where the trigger tells them
 * apart. Punch gun, net gun and dart pair a looping aiming clip with one for the use itself.
 * Impact adds the shared hit burst, placed at the moment the item lands. The lengths and hit times
 * are repeated as delays in the item code, so a change here needs the same change there.
 */
#include "puzzle/level/item_effects.h"

#include "engine/effect.h"

namespace {

constexpr Color kSand = Color::Hex(0xf0bd7c);

// The item hovers beside the finger, which would hide it otherwise.
EffectClip Aiming(const char* trigger, const char* icon, Vec2 beside) {
  // Each track has the same value at 0 and at 0.8, the clip's length, so the loop closes without a
  // jump.
  return {
      .trigger = trigger,
      .length = 0.8f,
      .loops = true,
      .layers = {{.sprite = "items/crosshair", .scale = {{0, 1.2f}, {0.4f, 1.4f}, {0.8f, 1.2f}}},
                 {.sprite = icon,
                  .x = beside.x,
                  .y = {{0, beside.y},
                        {0.4f, beside.y + 0.12f, Ease::InOutSine},
                        {0.8f, beside.y, Ease::InOutSine}},
                  .scale = 1.5f}}};
}

EffectLayers Impact(float at, float size) {
  return {{.sprite = "items/impact",
           .from = at,
           .scale = {{at, size / 3}, {at + 0.15f, size}},
           .alpha = {{at + 0.15f, 1}, {at + 0.35f, 0}}},
          {.from = at,
           .particles = {{.sprite = "fx/star",
                          .burst = 8,
                          .life = 0.45f,
                          .speed = {3, 6},
                          .drag = 3,
                          .size = {0.2f, 0.35f},
                          .spin = {-300, 300}}}}};
}

EffectClip Punch() {
  // One fade for all three parts, so that the gun vanishes as a whole before the clip ends at 1.
  const Track fade{{0.75f, 1}, {0.95f, 0}};
  // Spring and glove share these key times, which keeps the spring's stretch in step with the
  // glove. They draw back until 0.28, are fully out from 0.4 to 0.55 and are back at rest at 0.8.
  const auto out = [](float rest, float back, float far) {
    return Track{{0, rest}, {0.28f, back}, {0.4f, far, Ease::InCubic}, {0.55f, far}, {0.8f, rest}};
  };
  const EffectLayers arm{{.sprite = "items/spring",
                          .size = {1, 0.55f},
                          .turn = 32,
                          .x = out(-2.15f, -2.25f, -1.55f),
                          .scaleX = out(0.5f, 0.3f, 1.7f),
                          .alpha = fade},
                         {.sprite = "items/punch_grip",
                          .turn = 32,
                          .x = -2.65f,
                          .y = -0.14f,
                          .scale = 1.3f,
                          .alpha = fade},
                         {.sprite = "items/glove",
                          .turn = 32,
                          .x = out(-1.5f, -1.7f, -0.3f),
                          .scale = 1.25f,
                          .alpha = fade}};
  // UsePunchGunItem strikes at 0.4, together with the impact, and removes the effect at 1.
  return {.trigger = "PunchGunBoom", .length = 1, .layers = Impact(0.4f, 2.2f) + arm};
}

// The net flies out from 0.25 to 0.6, overshoots to scale 1.2 and lies still from 0.8 to 1, then
// spins shut. UseNetGunItem destroys the pieces at 0.8, under the spread net, and the impact at
// 1.3 covers its closing.
EffectClip CastNet() {
  const EffectLayers cast{{.sprite = "items/net",
                           .size = {3.3f, 3.3f},
                           .from = 0.25f,
                           .x = {{0.25f, -1.5f}, {0.6f, 0}},
                           .y = {{0.25f, -1.2f}, {0.6f, 0}},
                           .scale = {{0.25f, 0.15f},
                                     {0.6f, 1.2f},
                                     {0.8f, 1, Ease::InQuad},
                                     {1, 1},
                                     {1.35f, 0.1f, Ease::InBack}},
                           .rotation = {{0.25f, -200}, {0.8f, 0}, {1, 0}, {1.35f, 90}},
                           .alpha = {{1.25f, 1}, {1.35f, 0}}},
                          {.sprite = "items/net_gun",
                           .x = {{0.25f, -1.9f}, {0.35f, -2.2f}, {0.6f, -1.9f}},
                           .y = -1.4f,
                           .scale = {{0, 0.5f}, {0.2f, 1.6f, Ease::OutBack}},
                           .alpha = {{0.6f, 1}, {0.8f, 0}}}};
  return {.trigger = "NetGunAction", .length = 2, .layers = cast + Impact(1.3f, 1.2f)};
}

EffectClip ThrowDart() {
  EffectLayers rays;
  // Four streaks a quarter turn apart leave at 0.4, as the dart lands, and cover 10 units in half
  // a second.
  for (const float turn : {0.f, 90.f, 180.f, 270.f}) {
    rays.push_back({.sprite = "items/streak",
                    .size = {3, 0.7f},
                    .from = 0.4f,
                    .until = 0.9f,
                    .turn = turn,
                    .x = {{0.4f, 0}, {0.9f, 10, Ease::Linear}},
                    .scaleX = {{0.4f, 0.1f}, {0.5f, 1.3f}}});
  }
  // Used for both x and y, so the dart moves along the diagonal: back to 2.3 first, then in to
  // 0.55 at 0.4.
  const Track flight{{0, 1.6f}, {0.22f, 2.3f}, {0.4f, 0.55f, Ease::InCubic}};
  const EffectLayers dart{{.sprite = "items/dart",
                           .x = flight,
                           .y = flight,
                           .scale = {{0, 1.5f}, {0.22f, 2.3f}, {0.4f, 1.5f}},
                           .rotation = {{0.4f, 0}, {0.46f, 9}, {0.54f, -6}, {0.62f, 0}},
                           .alpha = {{0.8f, 1}, {1, 0}}}};
  return {.trigger = "DartAction", .length = 1.333f, .layers = rays + Impact(0.4f, 1.8f) + dart};
}

// From one height to the other, with the piece on the blade.
EffectClip Shovel(const char* trigger, float from, float to, const Track& shovelAlpha) {
  // Piece and layer image share this height, and the shovel runs 0.05 above it with the same
  // easing, so that they move as one.
  const Track height{{0.1f, from}, {0.35f, to, Ease::OutBack}};
  // Makes a raised piece look nearer: at height 0.45 the scale is 1.225, at 0 it is 1.
  const Track size{{0.1f, 1 + from / 2}, {0.35f, 1 + to / 2}};
  return {.trigger = trigger,
          .length = 0.417f,
          .layers = {{.from = 0.1f,
                      .particles = {{.sprite = "fx/dot",
                                     .burst = 10,
                                     .life = 0.3f,
                                     .direction = {30, 150},
                                     .speed = {2, 4},
                                     .gravity = 14,
                                     .size = {0.1f, 0.2f},
                                     .colors = {kSand}}}},
                     {.sprite = "items/shovel",
                      .x = 0.5f,
                      .y = {{0.1f, from + 0.05f}, {0.35f, to + 0.05f, Ease::OutBack}},
                      .scale = 1.7f,
                      .rotation = -20,
                      .alpha = shovelAlpha},
                     {.sprite = "$Block", .y = height, .scale = size},
                     {.sprite = "$LayerImage", .y = height, .scale = size}}};
}

EffectClip Snip() {
  // The narrowing scaleX closes the blades at 0.5, 1.1 and 1.9. The last snip meets the impact at
  // 1.917, which is also when UseSissorItem changes the tile.
  const EffectLayers scissors{
      {.sprite = "items/scissors",
       .y = {{0, -1.2f}, {1.9f, 0, Ease::Linear}},
       .scale = 1.5f,
       .scaleX = {{0.3f, 1}, {0.5f, 0.5f}, {0.8f, 1}, {1.1f, 0.5f}, {1.5f, 1}, {1.9f, 0.5f}},
       .alpha = {{2, 1}, {2.3f, 0}}}};
  return {.trigger = "ScissorsAction", .length = 2.333f, .layers = Impact(1.917f, 1.2f) + scissors};
}

}  // namespace

void DefineItemEffects() {
  // The lifting clip ends at this height and the lowering clip starts from it, so the piece does
  // not jump between the two.
  constexpr float kCarried = 0.45f;
  DefineEffect("FX_PunchGun", {Aiming("PunchGunIdle", "items/punch_gun", {-1.1f, -0.6f}), Punch()});
  DefineEffect("FX_NetGun", {Aiming("NetGunIdle", "items/net_gun", {-1.1f, -0.6f}), CastNet()});
  DefineEffect("FX_Dart", {Aiming("DartIdle", "items/dart", {0.9f, 0.9f}), ThrowDart()});
  // The shovel fades in during the first tenth of a second of the lift and fades out from 0.25 to
  // 0.4 of the lowering, just before the clip's end at 0.417.
  DefineEffect("FX_ToyShove", {Shovel("ToyShove1", 0, kCarried, {{0, 0}, {0.1f, 1}}),
                               Shovel("ToyShove2", kCarried, 0, {{0.25f, 1}, {0.4f, 0}})});
  DefineEffect("FX_Scissors", {Snip()});
}
