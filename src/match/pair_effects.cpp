/*
 * Describes the effects for pairs of special pieces as timed layers of sprites and particles, and
 * registers them by name. Small helpers each return one layer or a few, given the time at which
 * they start; the larger functions join these into whole scenes. Times are seconds from the start
 * of the effect, so layers that must meet share the constants above them, and changing one shifts
 * everything built on it.
 */
#include "match/pair_effects.h"

#include "cascade/effects/flourishes.h"
#include "cascade/special_ani_control.h"
#include "engine/effect.h"

namespace {

// A sweep takes one cell in 0.04 s, and its rocket keeps just ahead of it.
constexpr float kRocketSpeed = 25;
constexpr float kRocketRange = 12;
// In the wide cross the rockets along the rows leave first and those along the columns 0.3 s
// later.
constexpr float kRowsLaunch = 0.41f;
constexpr float kColumnsLaunch = 0.71f;
// The wave of two UFOs keeps pace with the pieces that it takes.
constexpr float kUfosMeet = 2.5f;
constexpr float kWaveStarts = 3.2f;
constexpr float kWaveSpeed = 11;

// Handed to DefineEffect for the rocket and TNT effects; the UFO effect is defined without it.
void AddControl(Node& node) { node.Add<SpecialAniControl>(); }

// A flash that grows from half its size to the full size while it fades to nothing. Both take the
// whole time given.
EffectLayer Glare(float at, float size, Color color, float seconds = 0.3f) {
  return {.sprite = "fx/glow",
          .from = at,
          .until = at + seconds,
          .scale = {{at, size * 0.5f}, {at + seconds, size}},
          .alpha = {{at, 1}, {at + seconds, 0, Ease::InQuad}},
          .color = color,
          .additive = true};
}

// A ring that spreads from 0.5 to its full size. Fading begins only after 40% of its time, so a
// wave of 0.5 s that starts at 0 begins to fade at 0.2 s.
EffectLayer Wave(float at, float size, float seconds, Color color, Ease ease = Ease::OutCubic) {
  return {.sprite = "fx/shockwave",
          .from = at,
          .until = at + seconds,
          .scale = {{at, 0.5f}, {at + seconds, size, ease}},
          .alpha = {{at + seconds * 0.4f, 0.9f}, {at + seconds, 0}},
          .color = color};
}

// A rocket that rears back and shoots off. `turn` is 0 for up, and `lane` is across its way.
EffectLayers Rocket(const char* sprite, float turn, float lane, float appears, float launch) {
  // The flight takes 12 / 25 = 0.48 s, so a rocket launched at 0.41 s is gone at 0.89 s.
  const float gone = launch + kRocketRange / kRocketSpeed;
  // One path serves both rocket and flame: `behind` shifts every key back by the same distance, so
  // the flame stays 1.1 cells behind the rocket throughout.
  const auto path = [&](float behind) {
    // Creeps forward to 0.6, pulls back to 0.35 in the last 0.12 s before the launch, and then
    // flies at an even speed.
    return Track{{appears, -behind},
                 {launch - 0.12f, 0.6f - behind},
                 {launch, 0.35f - behind},
                 {gone, kRocketRange - behind, Ease::Linear}};
  };
  // The beam's centre moves half as far as the beam grows, which keeps its near end at the start:
  // at the end of the flight it is 12 long with its centre at 6. It lingers for 0.15 s after the
  // rocket, narrowing as it fades.
  return {
      {.sprite = "fx/beam",
       .size = {1.1f, 1},
       .from = launch,
       .until = gone + 0.15f,
       .turn = turn,
       .x = lane,
       .y = {{launch, 0}, {gone, kRocketRange / 2, Ease::Linear}},
       .scaleX = {{launch + 0.15f, 1}, {gone + 0.15f, 0.1f}},
       .scaleY = {{launch, 0}, {gone, kRocketRange, Ease::Linear}},
       .alpha = {{launch + 0.1f, 0.8f}, {gone + 0.15f, 0}},
       .color = kFire,
       .additive = true},
      {.sprite = "fx/flame",
       .size = {0.8f, 1.5f},
       .from = launch,
       .until = gone,
       .turn = turn,
       .x = lane,
       .y = path(1.1f)},
      {.sprite = sprite,
       .from = appears,
       .until = gone,
       .turn = turn,
       .x = lane,
       .y = path(0),
       .scale = {{appears, 0.4f}, {appears + 0.2f, 1.2f, Ease::OutBack}}},
  };
}

EffectLayers Launch(float at, float size) {
  return {Glare(at, size, kBright),
          Wave(at, size, 0.35f, kBright),
          {.from = at,
           .particles = {{.sprite = "fx/spark",
                          .burst = 14,
                          .life = {0.3f, 0.55f},
                          .speed = {3, 9},
                          .drag = 3,
                          .size = {0.3f, 0.6f},
                          .endScale = 0.2f,
                          .colors = {kFire, kBright}}}}};
}

// Four rockets leave the centre together at 0.41 s, two along the row and two along the column.
// The opening glare lasts exactly until then, and Launch takes over with its burst. The last beam
// is gone at 0.41 + 0.48 + 0.15 = 1.04 s, within the length given below.
EffectLayers Cross() {
  EffectLayers layers{Glare(0, 3, kFire, kRowsLaunch)};
  for (const float turn : {90.0f, 270.0f})
    layers = layers + Rocket("$UpRocketImageCombi", turn, 0, 0, kRowsLaunch);
  for (const float turn : {0.0f, 180.0f})
    layers = layers + Rocket("$DownRocketImageCombi", turn, 0, 0, kRowsLaunch);
  return layers + Launch(kRowsLaunch, 4);
}

EffectLayers WideCross() {
  EffectLayers layers{Glare(0, 5, kFire, kColumnsLaunch)};
  // Three lanes side by side in four directions make twelve rockets. The lanes lie evenly about
  // the middle, so opposite rockets cover the same three rows or columns.
  for (const float lane : {-1.0f, 1.0f, 0.0f}) {
    for (const float turn : {90.0f, 270.0f})
      layers = layers + Rocket("$UpRocketImageCombi", turn, lane, 0, kRowsLaunch);
    // These appear just as the rockets along the rows leave, and launch at 0.71 s.
    for (const float turn : {0.0f, 180.0f})
      layers = layers + Rocket("$DownRocketImageCombi", turn, lane, kRowsLaunch, kColumnsLaunch);
  }
  return layers + Launch(kRowsLaunch, 6) + Launch(kColumnsLaunch, 6);
}

// Everything starts at once and differs in how long it lasts: the blast is over at 0.42 s, while
// sparks and smoke live for up to 0.85 s and 0.9 s, within the effect's length of 1 s.
EffectLayers GreatBlast() {
  return {
      {.particles = {{.sprite = "fx/smoke",
                      .burst = 16,
                      .area = {1.5f, 1.5f},
                      .life = {0.55f, 0.9f},
                      .speed = {3, 7},
                      .drag = 4,
                      .size = {1, 1.7f},
                      .endScale = 1.3f,
                      .rotation = {-30, 30},
                      .fadeFrom = 0.25f}}},
      Wave(0, 8, 0.5f, kBright),
      {.sprite = "fx/blast",
       .until = 0.42f,
       .scale = {{0, 2}, {0.16f, 6}, {0.42f, 6.4f}},
       .rotation = {{0, 0}, {0.42f, 14}},
       .alpha = {{0.18f, 1}, {0.42f, 0}}},
      Glare(0, 11, kFire, 0.4f),
      {.particles = {{.sprite = "fx/spark",
                      .burst = 26,
                      .life = {0.45f, 0.85f},
                      .speed = {6, 14},
                      .gravity = 5,
                      .drag = 3,
                      .size = {0.35f, 0.75f},
                      .endScale = 0.2f,
                      .colors = {kFire, kBright}}}},
  };
}

// Two UFOs chase each other ever faster, merge into one that swells, and burst over the board.
EffectLayers UfoDance() {
  // Five turns, gathering speed: halfway through, at 1.25 s, only a quarter of the 1800 degrees is
  // done, which is 450. The swirl sprite uses the same track and so turns with the UFOs.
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

  // Out to 1.6 cells in the first half second, then inwards to 0 at the moment of meeting, so both
  // UFOs end exactly where the merged one begins.
  const Track radius{{0, 0}, {0.5f, 1.6f}, {kUfosMeet, 0, Ease::InCubic}};
  for (const float start : {0.0f, 180.0f}) {
    const auto place = [=](float time) {
      // Angle and distance are keyed apart and turned into x and y here, which is why those tracks
      // are sampled. At 0.5 s the whirl has reached 72 degrees, so the two are at 72 and 252
      // degrees, each 1.6 from the centre.
      return Vec2::FromAngle(start + whirl(time)) * radius(time);
    };
    layers.push_back({.sprite = "pieces/ufo",
                      .until = kUfosMeet,
                      .x = Track::Sampled(kUfosMeet, [=](float time) { return place(time).x; }),
                      .y = Track::Sampled(kUfosMeet, [=](float time) { return place(time).y; }),
                      .scale = {{0, 1}, {0.5f, 1.7f, Ease::OutBack}}});
  }
  // Begins at 1.7, the scale at which the pair ended, so the change of sprite does not show as a
  // jump. It holds its full size from 2.85 s to 3 s and shrinks until the wave starts.
  layers.push_back({.sprite = "pieces/ufo",
                    .from = kUfosMeet,
                    .until = kWaveStarts,
                    .scale = {{kUfosMeet, 1.7f},
                              {2.85f, 3.8f, Ease::OutBack},
                              {3, 3.8f},
                              {kWaveStarts, 0.6f, Ease::InBack}}});
  layers.push_back(Glare(kUfosMeet, 8, kWhite));
  layers.push_back(Glare(kWaveStarts, 22, kBright, 0.5f));

  // The rings start a little early, at 3.16 s, and follow each other 0.035 s apart, one for each
  // colour of the rainbow.
  float at = kWaveStarts - 0.04f;
  for (const Color color : kRainbow) {
    constexpr float kSeconds = 0.65f;
    // Doubled because the scale is a width while the speed is that of the edge: 2 * 11 * 0.65 =
    // 14.3 across. The linear ease keeps the edge at a steady speed, as the pieces need.
    layers.push_back(Wave(at, 2 * kWaveSpeed * kSeconds, kSeconds, color, Ease::Linear));
    at += 0.035f;
  }
  return layers;
}

}  // namespace

// The layers are computed here, once for each definition. The first effect has two variants, told
// apart by their triggers, and each length leaves time for the rockets to fly out.
void DefinePairEffects() {
  DefineEffect("FX_BlockRocketCombi",
               {{.trigger = "BlockRocketxRocket", .length = 1.467f, .layers = Cross()},
                {.trigger = "BlockRocketxTNT", .length = 1.767f, .layers = WideCross()}},
               AddControl);
  DefineEffect("FX_BlockTNTxTNT",
               {{.trigger = "BlockTNTxTNTAction02", .length = 1, .layers = GreatBlast()}},
               AddControl);
  DefineEffect("FX_Block_WxWAction", {{.length = 4, .layers = UfoDance()}});
}
