/*
 * Builds the pictures for swapped pairs as lists of timed layers and registers them by name. Small
 * helpers are added together into bigger effects, with times in seconds from the start of the
 * effect. MatchManager calls DefinePairEffects when it is created, before any pair is played.
 * Nothing here touches the board: the pieces go by timers in the code that plays the pair, so a
 * time changed here has to be kept in step with the one there.
 */
#include "puzzle/match/pair_effects.h"

#include <utility>

#include "engine/effect.h"
#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/cascade/effects/rocket_flight.h"
#include "puzzle/cascade/special_ani_control.h"

namespace {

// The rockets keep just ahead of their sweeps.
constexpr float kRowsLaunch = 0.42f;
// The columns of a wide cross are swept 0.3 s after its rows, with a wind-up of 0.45 s, so their
// pieces go at 0.75 s and the rockets leave 0.03 s ahead. The rows have the same lead: 0.42 s
// against 0.45 s.
constexpr float kColumnsLaunch = 0.72f;
// The wave of two UFOs keeps pace with the pieces that it takes.
constexpr float kUfosMeet = 2.5f;
constexpr float kWaveStarts = 3.2f;
constexpr float kWaveSpeed = 11;
constexpr float kWaveSeconds = 0.62f;

// Given to the rocket and TNT effects, which are handled through a SpecialAniControl. The effect
// of two UFOs does without.
void AddControl(Node& node) { node.Add<SpecialAniControl>(); }

// Two rockets, back to back, that rear and shoot off. `turn` is 0 for a column and 90 for a row.
EffectLayers Volley(const char* sprite, float turn, int lane, float appears, float launch) {
  EffectLayers layers;
  for (const int side : {1, -1}) {
    // The second rocket is turned by half a circle, which also mirrors its sideways offset. The
    // lane therefore changes sign along with the heading, and both rockets stay in one lane.
    const float heading = side > 0 ? turn : turn + 180;
    // The rocket rises to 0.75, then dips to 0.35 in the last 0.12 s before it leaves. Keep launch
    // more than 0.2 s after appears, so that the scale has settled by then; the callers leave 0.42
    // s and 0.3 s.
    const EffectLayers rearing{
        {.sprite = sprite,
         .from = appears,
         .until = launch,
         .turn = heading,
         .x = static_cast<float>(lane * side),
         .y = {{appears, 0}, {launch - 0.12f, 0.75f}, {launch, 0.35f, Ease::InQuad}},
         .scale = {{appears, 0.5f}, {appears + 0.2f, 1.25f, Ease::OutBack}}}};
    layers = layers + rearing + RocketFlight(sprite, launch, heading, lane * side);
  }
  return layers;
}

EffectLayers Launch(float at, float size) {
  return Flash(at, size) + Ring(at, size, "fx/shockwave") + Sparkles(at, 12, size / 2);
}

EffectLayers Cross() {
  return Flash(0, 3.5f, kFire, kRowsLaunch) + Volley("$UpRocketImageCombi", 90, 0, 0, kRowsLaunch) +
         Volley("$DownRocketImageCombi", 0, 0, 0, kRowsLaunch) + Launch(kRowsLaunch, 4);
}

EffectLayers WideCross() {
  EffectLayers layers = Flash(0, 6, kFire, kColumnsLaunch);
  // The row rockets are there from the start. The column rockets appear as the rows leave, at 0.42
  // s, and have 0.3 s to rear.
  for (const int lane : {-1, 1, 0}) {
    layers = layers + Volley("$UpRocketImageCombi", 90, lane, 0, kRowsLaunch) +
             Volley("$DownRocketImageCombi", 0, lane, kRowsLaunch, kColumnsLaunch);
  }
  return layers + Launch(kRowsLaunch, 6) + Launch(kColumnsLaunch, 6);
}

EffectLayers GreatBlast() { return Explosion(0, 6) + Ring(0.08f, 10, "fx/shockwave", 0.5f); }

// Two UFOs chase each other ever faster, and merge into one that swells until it bursts.
EffectLayers UfoDance() {
  // Five full turns with a quadratic start: halfway, at 1.25 s, the pair has covered a quarter of
  // the angle, 450 of 1800 degrees.
  const Track whirl{{0, 0}, {kUfosMeet, 360 * 5, Ease::InQuad}};
  EffectLayers layers{
      {.sprite = "fx/glow",
       .until = kWaveStarts,
       .scale = {{0, 4}, {1, 26}},
       .alpha = {{0, 0}, {0.6f, 0.8f}},
       .color = Color::Hex(0x140f3c)},
      {.sprite = "fx/rays",
       .until = kWaveStarts,
       .scale = {{0.2f, 0}, {kUfosMeet, 7}, {3, 8}, {kWaveStarts, 1, Ease::InQuad}},
       .rotation = {{0, 0}, {kWaveStarts, -300, Ease::InQuad}},
       .color = kBright,
       .additive = true},
      {.sprite = "fx/swirl",
       .until = kUfosMeet,
       .scale = {{0, 0}, {0.6f, 4}, {kUfosMeet, 1.5f, Ease::InCubic}},
       .rotation = whirl,
       .color = kRainbow[4]},
      {.particles = {{.sprite = "fx/spark",
                      .rate = 36,
                      .duration = 2.9f,
                      .life = {0.4f, 0.7f},
                      .speed = {3, 7},
                      .size = {0.25f, 0.55f},
                      .endScale = 0.2f,
                      .colors = {kRainbow.begin(), kRainbow.end()}}}},
  };

  // Both UFOs swing out to 1.6 in half a second and then spiral in. The cubic ease keeps them
  // apart for long: at 1.5 s, halfway in, the radius is still 1.6 x (1 - 0.125) = 1.4.
  const Track radius{{0, 0}, {0.5f, 1.6f}, {kUfosMeet, 0, Ease::InCubic}};
  for (const float start : {0.0f, 180.0f}) {
    const auto place = [=](float time) {
      return Vec2::FromAngle(start + whirl(time)) * radius(time);
    };
    layers.push_back({.sprite = "pieces/ufo",
                      .until = kUfosMeet,
                      .x = Track::Sampled(kUfosMeet, [=](float time) { return place(time).x; }),
                      .y = Track::Sampled(kUfosMeet, [=](float time) { return place(time).y; }),
                      .scale = {{0, 1}, {0.5f, 1.7f, Ease::OutBack}}});
  }
  // Takes over at the scale of 1.7 with which the two end, so there is no jump in size when they
  // become one.
  layers.push_back({.sprite = "pieces/ufo",
                    .from = kUfosMeet,
                    .until = kWaveStarts,
                    .scale = {{kUfosMeet, 1.7f},
                              {2.85f, 3.8f, Ease::OutBack},
                              {3, 3.8f},
                              {kWaveStarts, 0.6f, Ease::InBack}}});
  return layers + Flash(kUfosMeet, 8, kWhite);
}

EffectLayers RainbowWave() {
  EffectLayers layers = Flash(kWaveStarts, 22, kBright, 0.5f);
  // The first ring starts at 3.16 s and each further one 0.035 s later. A seventh would end at
  // 3.16 + 0.21 + 0.62 = 3.99 s, just inside the 4 s of the effect; more or longer rings need a
  // greater length.
  float at = kWaveStarts - 0.04f;
  for (const Color color : kRainbow) {
    const float end = at + kWaveSeconds;
    // The scale measures the ring across, hence twice the speed: it goes from 1 to 1 + 2 x 11 x
    // 0.62 = 14.64, and linearly, so that the edge keeps a steady pace.
    layers.push_back({.sprite = "fx/ring",
                      .from = at,
                      .until = end,
                      .scale = {{at, 1}, {end, 1 + 2 * kWaveSpeed * kWaveSeconds, Ease::Linear}},
                      .alpha = {{end - 0.3f, 1}, {end, 0}},
                      .color = color});
    at += 0.035f;
  }
  return layers;
}

}  // namespace

// Names and triggers have to match the strings with which the pairs are shown. The lengths of the
// two rocket effects, 1.467 s and 1.767 s, are repeated as despawn times where those pairs are
// played.
void DefinePairEffects() {
  DefineEffect("FX_BlockRocketCombi",
               {{.trigger = "BlockRocketxRocket", .length = 1.467f, .layers = Cross()},
                {.trigger = "BlockRocketxTNT", .length = 1.767f, .layers = WideCross()}},
               AddControl);
  DefineEffect("FX_BlockTNTxTNT",
               {{.trigger = "BlockTNTxTNTAction02", .length = 1, .layers = GreatBlast()}},
               AddControl);
  DefineEffect("FX_Block_WxWAction", {{.length = 4, .layers = UfoDance() + RainbowWave()}});
}
