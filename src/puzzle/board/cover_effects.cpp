/*
 * Registers the effects for covers and floors, each a named set of clips built from sprite layers
 * and sprays. The cover code picks a clip by effect name and trigger, and the numbered triggers
 * end in the hits a cover had left before the blow. Names, numbering and clip lengths therefore
 * have to agree with the callers, which take an effect away after a time of their own.
 */
#include "puzzle/board/cover_effects.h"

#include <fmt/core.h>

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "puzzle/cascade/effects/flourishes.h"

namespace {

// Has to match the number of clay pictures in the cover code, since a hit on clay with four layers
// asks for Rope4.
constexpr int kClayStages = 4;
// The colour of each stage of a pack box, from the last one up.
constexpr std::array kPackColors{Color::Hex(0x7ee8dc), Color::Hex(0x2cc7bd), Color::Hex(0xe0609a),
                                 Color::Hex(0xe08a3c), Color::Hex(0x8a74d6)};
constexpr Color kPaint = Color::Hex(0x58dcd2);
constexpr Color kFoam = Color::Hex(0xc9f1ff);

// The ring is gone by 0.3 seconds, when its growth and its fade both end, however long the clip
// around it runs.
EffectLayer Ripple(Color color) {
  return {.sprite = "fx/ring",
          .until = 0.3f,
          .scale = {{0, 0.8f}, {0.3f, 1.45f}},
          .alpha = {{0.05f, 0.9f}, {0.3f, 0}},
          .color = color};
}

void DefineRope() {
  std::vector<EffectClip> clips;
  for (int stage = 1; stage <= kClayStages; ++stage) {
    // The old layer's picture is shed, so stage 3 throws off clay_3 while the piece already shows
    // clay_2.
    clips.push_back({.trigger = fmt::format("Rope{}", stage),
                     .length = 0.767f,
                     .layers = {Shed(fmt::format("pieces/clay_{}", stage)),
                                Spray("pieces/rope_bit", 6, {0.3f, 0.45f})}});
  }
  DefineEffect("FX_Rope", std::move(clips));
}

void DefineSlime() {
  std::vector<EffectClip> clips;
  for (const Color color : kPackColors) {
    // The number comes from the clips made so far, so the order of the colours decides which stage
    // each belongs to. The first becomes Slime1 with pack_1, the fifth Slime5 with pack_5; a sixth
    // colour would need a pack_6 picture.
    const std::size_t stage = clips.size() + 1;
    clips.push_back({.trigger = fmt::format("Slime{}", stage),
                     .length = 0.667f,
                     .layers = {Shed(fmt::format("pieces/pack_{}", stage)),
                                Spray("fx/dot", 12, {0.12f, 0.28f}, {color})}});
  }
  DefineEffect("FX_Slime", std::move(clips));

  // Has a single clip and no trigger. The rays have faded by 0.7 seconds, just before the clip
  // ends at 0.75.
  DefineEffect("FX_Slimebear01", {{.length = 0.75f,
                                   .layers = {{.sprite = "fx/rays",
                                               .scale = {{0, 0.6f}, {0.3f, 2}},
                                               .rotation = {{0, 0}, {0.75f, 70}},
                                               .alpha = {{0.3f, 0.9f}, {0.7f, 0}},
                                               .color = Color::Hex(0xfff49a)},
                                              Spray("fx/star@yellow", 6, {0.2f, 0.32f})}}});
}

void DefineBubble() {
  // Width and height swing against each other, so the bubble seems to keep its volume. The keys at
  // 0 and 0.4 are equal, which lets BubbleFly loop without a jump.
  const EffectLayer wobbling{
      .sprite = "pieces/bubble",
      .scaleX = {{0, 1.08f}, {0.2f, 0.92f, Ease::InOutSine}, {0.4f, 1.08f, Ease::InOutSine}},
      .scaleY = {{0, 0.92f}, {0.2f, 1.08f, Ease::InOutSine}, {0.4f, 0.92f, Ease::InOutSine}}};
  // Begins wide and flat, 1.35 by 0.7, and springs to its true shape exactly as the clip ends.
  const EffectLayer settling{.sprite = "pieces/bubble",
                             .scaleX = {{0, 1.35f}, {0.5f, 1, Ease::OutElastic}},
                             .scaleY = {{0, 0.7f}, {0.5f, 1, Ease::OutElastic}}};
  DefineEffect("FX_Bubble",
               {{.trigger = "BubbleFly", .length = 0.4f, .loops = true, .layers = {wobbling}},
                {.trigger = "BubbleForm", .length = 0.5f, .layers = {Ripple(kFoam), settling}},
                {.trigger = "BubblePop",
                 .length = 0.8f,
                 .layers = {Shed("pieces/bubble"), Ripple(kFoam),
                            Spray("pieces/bubble", 8, {0.12f, 0.28f})}}});
}

// Both clips loop after 1.2 seconds, and every moving curve returns by then to the value it
// started from. Changing the length means moving the last keys with it.
void DefineWater() {
  const EffectLayer arrow{
      .sprite = "board/bring_down_exit",
      .size = {0.44f, 0.39f},
      .y = {{0, -0.62f}, {0.6f, -0.7f, Ease::InOutSine}, {1.2f, -0.62f, Ease::InOutSine}}};
  const EffectLayer surface{
      .sprite = "board/water",
      .size = {1, 0.44f},
      .y = -0.28f,
      .alpha = {{0, 1}, {0.6f, 0.8f, Ease::InOutSine}, {1.2f, 1, Ease::InOutSine}}};
  DefineEffect(
      "FX_Bringdown",
      {{.trigger = "BringdownWater1", .length = 1.2f, .loops = true, .layers = {surface, arrow}},
       {.trigger = "BringdownWater2",
        .length = 1.2f,
        .loops = true,
        .layers = {{.sprite = "board/water_deep"}, arrow}}});
}

}  // namespace

void DefineCoverEffects() {
  DefineRope();
  DefineSlime();
  DefineBubble();
}

void DefineFloorEffects() {
  DefineWater();
  DefineEffect("FX_SandTile",
               {{.length = 0.7f,
                 .layers = {Ripple(Color::Hex(0xf6dfa8)), Spray("fx/shard@wood", 5, {0.14f, 0.26f}),
                            Spray("fx/dot", 14, {0.05f, 0.11f},
                                  {Color::Hex(0xf6dfa8), Color::Hex(0xd9b570)})}}});
  // The splash reaches full size at 0.4 seconds, while the icon is still fading until 0.45, so the
  // paint is in place before the icon is gone.
  DefineEffect(
      "FX_Splashmode",
      {{.length = 0.7f,
        .layers = {{.sprite = "board/splash", .scale = {{0.08f, 0}, {0.4f, 1, Ease::OutBack}}},
                   {.sprite = "board/splash_icon",
                    .scale = {{0, 0.2f}, {0.22f, 1.3f}},
                    .alpha = {{0.22f, 1}, {0.45f, 0}}},
                   Spray("fx/dot", 7, {0.1f, 0.2f}, {kPaint})}}});
}
