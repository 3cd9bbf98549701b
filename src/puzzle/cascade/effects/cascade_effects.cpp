/*
 * Registers, under the names by which they are spawned, the bursts of the coloured pieces, a glow,
 * the effect of a granted move and the bare sprite that `DropManager` uses as a warp's copy. Most
 * layers are put together from the shared flourishes. `DefineCascadeEffects` also calls the
 * definitions of the specials and the UFO, so one call sets up the whole group.
 */
#include "puzzle/cascade/effects/cascade_effects.h"

#include <array>

#include "engine/draw/sprite.h"
#include "engine/pool.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/cascade/piece_sprites.h"

namespace {

// By colour, from red.
constexpr std::array kCrushEffects{"FX_BlockCrushR", "FX_BlockCrushO", "FX_BlockCrushY",
                                   "FX_BlockCrushG", "FX_BlockCrushB", "FX_BlockCrushV",
                                   "FX_BlockCrushP"};

// The piece swells for an instant, and bursts.
EffectLayers Crush() {
  // The halo, ring, shards and sparkles are timed around this moment, when the piece is at its
  // largest. The shards last longest: 0.05 + 0.45 seconds fills the clip's length of 0.5.
  constexpr float kBursts = 0.05f;
  const EffectLayers piece{{.sprite = "fx/halo@*",
                            .until = 0.28f,
                            .scale = {{0, 1}, {0.28f, 1.7f}},
                            .alpha = {{kBursts, 0.9f}, {0.28f, 0}}},
                           {.sprite = "$Block",
                            .until = 0.15f,
                            .scale = {{0, 1}, {kBursts, 1.2f}, {0.15f, 0, Ease::InQuad}}}};
  return piece + Flash(0.02f, 1.3f, kWhite, 0.14f) + Ring(kBursts, 1.3f, "fx/hoop@*", 0.24f) +
         Shards(kBursts, 6) + Sparkles(kBursts, 2, 0.6f, 0.35f);
}

// Over the move counter, so in the interface's units.
EffectLayers MoveGranted() {
  return Flash(0, 260) + Ring(0, 280, "fx/hoop@yellow", 0.4f) +
         EffectLayers{{.particles = {{.sprite = "fx/star@yellow",
                                      .burst = 7,
                                      .life = {0.4f, 0.6f},
                                      .speed = {250, 420},
                                      .gravity = 500,
                                      .drag = 2,
                                      .size = {24, 40},
                                      .endScale = 0.4f,
                                      .spin = {-300, 300}}}}};
}

}  // namespace

std::string_view CrushEffectOf(ColorType color) {
  // Real colours count from 1 and the array from 0. A piece without a real colour bursts in blue.
  return kCrushEffects.at(static_cast<int>(IsRealColor(color) ? color : ColorType::Blue) - 1);
}

void DefineCascadeEffects() {
  for (int i = 0; i < static_cast<int>(kCrushEffects.size()); ++i) {
    DefineEffect(kCrushEffects.at(i), {{.length = 0.5f, .layers = Crush()}}, [i](Node& node) {
      // The same layers serve each colour and only the hue differs. The `i + 1` here must mirror
      // the `- 1` in `CrushEffectOf`.
      node.Get<Effect>()->SetHue(HueOf(static_cast<ColorType>(i + 1)));
    });
  }
  DefineEffect("FX_BlockSpecialGlow", {{.layers = {{.sprite = "fx/glow",
                                                    .scale = {{0, 1}, {0.2f, 2}, {0.5f, 1.2f}},
                                                    .color = kBright,
                                                    .additive = true}}}});
  DefineEffect("FX_ItemPlusMove", {{.length = 0.7f, .layers = MoveGranted()}});
  DefineTemplate("DummyBlock", [](Node& node) {
    node.size = {1, 1};
    node.Add<Sprite>();
  });
  DefineSpecialEffects();
  DefineUfoEffects();
}
