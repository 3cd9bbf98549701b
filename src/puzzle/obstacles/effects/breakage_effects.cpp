/*
 * Defines what is seen when bricks, buttons, shields, popcorn, pumpkins and wool are hit or
 * broken. An effect is a name with a list of clips, and where there are several, a trigger tells
 * them apart. Names and triggers are plain strings, so they have to agree with the code that shows
 * the effect, as "FX_Button" and "Button1" do with SewnButton. Most layers come from shared
 * helpers and are strung together with +, while the wool and its basket are animated by hand with
 * tracks.
 */
#include <fmt/format.h>

#include <array>
#include <utility>

#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"

namespace {

// Bricks, buttons and popcorn share this limit, so changing it calls for pictures and clips for
// all three.
constexpr int kMostStages = 5;
constexpr char kWool[] = "obstacles/yarn_ball@pink";

void DefineBrick() {
  // Clips count from 1 and this array from 0, so WoodBlock1 throws wood shards and WoodBlock5 grey
  // ones. If kMostStages grows, each new stage needs a paint here, or its name would be null.
  constexpr std::array<const char*, kMostStages> kPaint{"wood", "orange", "red", "purple", "grey"};
  std::vector<EffectClip> clips;
  for (int hits = 1; hits <= kMostStages; ++hits) {
    // Number 1 is the richest clip, with 9 splinters and smoke, where the others have 3 splinters
    // and none.
    const EffectLayers chips{Shed(fmt::format("obstacles/brick_{}", hits)),
                             Spray("obstacles/splinter", hits == 1 ? 9 : 3, {0.35f, 0.55f})};
    clips.push_back({.trigger = fmt::format("WoodBlock{}", hits),
                     .length = 0.8f,
                     .layers = (hits == 1 ? Smoke(0, 5, 0.6f) : EffectLayers{}) + chips +
                               Shards(0, 6, fmt::format("fx/shard@{}", kPaint.at(hits - 1)))});
  }
  DefineEffect("FX_WoodBlock", std::move(clips));
}

void DefineButton(const char* name, const char* shape, Color color) {
  std::vector<EffectClip> clips;
  for (int hits = 1; hits <= kMostStages; ++hits) {
    EffectLayers layers{Shed(fmt::format("obstacles/button_{}_{}", shape, hits)),
                        Spray("fx/dot", 7, {0.1f, 0.24f}, {color})};
    // Button1 is also what a button plays when it goes with its group, hence the flash and the
    // loose bits of thread.
    if (hits == 1) {
      layers =
          layers + Flash(0, 1.6f, color) + EffectLayers{Spray("obstacles/thread", 3, {0.5f, 0.7f})};
    }
    clips.push_back({.trigger = fmt::format("Button{}", hits), .layers = std::move(layers)});
  }
  DefineEffect(name, std::move(clips));
}

// The given speed is the upper end of the range: 8 lets the kernels start at anything from 3.2 to
// 8.
EffectLayer Kernels(float at, int count, float speed) {
  return {.from = at,
          .particles = {{.sprite = "obstacles/kernel",
                         .burst = count,
                         .life = {0.35f, 0.5f},
                         .speed = {speed * 0.4f, speed},
                         .gravity = 6,
                         .drag = 3,
                         .size = {0.35f, 0.6f},
                         .rotation = {0, 360},
                         .spin = {-300, 300},
                         .fadeFrom = 0.8f}}};
}

void DefinePopcorn() {
  // The icon swells to 1.6 times its size and is gone at kPopcornSwells, the very moment at which
  // the flash, the ring and the 34 kernels set in. They share the constant so that no gap opens
  // between them.
  const EffectLayers swelling{{.sprite = "obstacles/popcorn_icon",
                               .until = kPopcornSwells,
                               .scale = {{0, 1}, {kPopcornSwells, 1.6f, Ease::InQuad}},
                               .rotation = Shiver(kPopcornSwells, 10, 5)},
                              Spray("obstacles/kernel", 5, {0.25f, 0.4f})};
  std::vector<EffectClip> clips{{.trigger = "Popcorn01",
                                 .length = 1,
                                 .layers = swelling + Flash(kPopcornSwells, 4.5f) +
                                           Ring(kPopcornSwells, 3.8f, "fx/shockwave") +
                                           EffectLayers{Kernels(kPopcornSwells, 34, 8)}}};
  for (int hits = 2; hits <= kMostStages; ++hits) {
    // The higher the number, the fewer the kernels: 8 for Popcorn02, down to 5 for Popcorn05.
    clips.push_back({.trigger = fmt::format("Popcorn0{}", hits),
                     .length = hits == kMostStages ? 0.8f : 0.7f,
                     .layers = {Spray("obstacles/kernel", 10 - hits, {0.25f, 0.42f})}});
  }
  DefineEffect("FX_Popcorn", std::move(clips));
}

void DefinePumpkin(const char* name, int chunks) {
  EffectLayer rind = Spray("fx/shard@orange", chunks, {0.4f, 0.75f});
  EffectLayer seeds = Spray("obstacles/seed", chunks, {0.25f, 0.4f});
  // Both sprays are widened in place. This has to come before DefineEffect, which is given copies
  // of them.
  for (EffectLayer* spray : {&rind, &seeds}) {
    spray->particles->area = {1.3f, 1.3f};
    spray->particles->speed = {2.5f, 6};
  }
  DefineEffect(name, {{.length = 0.8f, .layers = Flash(0, 3, kFire) + EffectLayers{rind, seeds}}});
}

void DefineWool() {
  constexpr Vec2 kBall{0.68f, 0.68f};
  // Up by 0.12, then bouncing back to rest at 0.4 seconds, when the shiver ends too. The clip runs
  // to 0.467, so the ball is still before it ends.
  const Track hop{{0, 0}, {0.12f, 0.12f}, {0.4f, 0, Ease::OutBounce}};
  const EffectLayer shaken{
      .sprite = kWool, .size = kBall, .y = hop, .rotation = Shiver(0.4f, 12, 2)};
  // Rises to 0.7 by 0.22 seconds, then falls to -1 while it drifts sideways. It fades from 0.45 on
  // and is invisible at 0.633, exactly the length of its clip, so nothing is cut off.
  const EffectLayer dropped{.sprite = kWool,
                            .size = kBall,
                            .x = {{0, 0}, {0.633f, 0.6f, Ease::Linear}},
                            .y = {{0, 0}, {0.22f, 0.7f}, {0.633f, -1, Ease::InQuad}},
                            .rotation = {{0, 0}, {0.633f, -300, Ease::Linear}},
                            .alpha = {{0.45f, 1}, {0.633f, 0}}};
  // The ball reaches its full height and size at 0.48 seconds, just before the layer ends at 0.5
  // and the clip at 0.55.
  const EffectLayer lifted{.sprite = kWool,
                           .size = kBall,
                           .until = 0.5f,
                           .y = {{0, 0}, {0.48f, 1.05f, Ease::OutBack}},
                           .scale = {{0, 1}, {0.48f, 1.9f}},
                           .rotation = {{0, 0}, {0.48f, -360}}};
  DefineEffect("FX_Wool", {{.trigger = "WoolIdle", .layers = {{.sprite = kWool, .size = kBall}}},
                           {.trigger = "WoolShake", .length = 0.467f, .layers = {shaken}},
                           {.trigger = "WoolDrop", .length = 0.633f, .layers = {dropped}},
                           {.trigger = "WoolCollet", .length = 0.55f, .layers = {lifted}}});
}

void DefineWoolBox() {
  constexpr float kVanishes = 0.55f;
  const EffectLayer basket{.sprite = "obstacles/yarn_box", .size = {2, 2}};
  // Each layer begins as a copy of the one before, so the leaving basket shivers as well, and a
  // change to the first reaches all three.
  EffectLayer shaken = basket;
  shaken.rotation = Shiver(0.4f, 3, 2);
  EffectLayer leaving = shaken;
  // The basket has shrunk to nothing at 0.65 seconds, 0.1 after the smoke and sparkles set in, so
  // they cover the last of it.
  leaving.scale = {{0.25f, 1}, {kVanishes + 0.1f, 0, Ease::InBack}};
  DefineEffect("WoolBox", {{.trigger = "WoolBoxIdle", .layers = {basket}},
                           {.trigger = "WoolBoxShake", .length = 0.467f, .layers = {shaken}},
                           {.trigger = "WoolBoxGone",
                            .length = 0.9f,
                            .layers = EffectLayers{leaving} + Smoke(kVanishes, 8, 0.9f, 0.35f) +
                                      Sparkles(kVanishes, 8, 1, 0.35f)}});
}

}  // namespace

void DefineBreakageEffects() {
  DefineBrick();
  DefineButton("FX_Button", "round", Color::Hex(0xff9ad0));
  DefineButton("FX_Button_B", "square", Color::Hex(0x6fe0d5));
  DefineEffect("FX_Shield", {{.length = 0.75f,
                              .layers = Ring(0, 1.8f, "fx/spikes") + Shards(0, 7, "fx/shard@grey") +
                                        Sparkles(0, 5, 0.8f)}});
  DefinePopcorn();
  DefinePumpkin("FX_Pumpkin1", 14);
  DefinePumpkin("FX_Pumpkin2_1", 8);
  DefinePumpkin("FX_Pumpkin2_2", 6);
  DefineWool();
  DefineWoolBox();
}
