/*
 * Builds the layers and clips from which the board's effects are put together. The small builders
 * return layers whose keys are in clip time, so that several can be added up in one clip. The last
 * three functions make the stages of an earned special: the announcement leads into the looping
 * hover, and the drop ends it. Those stages share the hover constants, so a change to the pose has
 * to be made there to keep the joins smooth.
 */
#include "puzzle/cascade/effects/flourishes.h"

#include <cmath>
#include <utility>

#include "engine/scene.h"

namespace {

// The announcement ends in this pose, the hover begins and ends its loop in it, and the drop
// starts from it.
constexpr float kHoverHeight = 0.18f;
constexpr float kHoverScale = 1.25f;
constexpr float kHoverSeconds = 1;
// The rays repeat every 30 degrees, so this turn loops without a jump.
constexpr float kHoverTurn = -60;

}  // namespace

EffectLayers Flash(float at, float size, Color color, float seconds) {
  // Keys count from the start of the clip and not of the layer, hence `at` in each of them.
  return {{.sprite = "fx/glow",
           .from = at,
           .until = at + seconds,
           .scale = {{at, size * 0.6f}, {at + seconds, size}},
           .alpha = {{at, 1}, {at + seconds, 0, Ease::InQuad}},
           .color = color,
           .additive = true}};
}

EffectLayers Ring(float at, float size, std::string sprite, float seconds) {
  // Stays opaque for the first 30 percent. With `at` 0.05 and 0.24 seconds, it starts to fade at
  // 0.122 and is gone at 0.29.
  return {{.sprite = std::move(sprite),
           .from = at,
           .until = at + seconds,
           .scale = {{at, size * 0.3f}, {at + seconds, size, Ease::OutCubic}},
           .alpha = {{at + seconds * 0.3f, 1}, {at + seconds, 0}}}};
}

EffectLayers Shards(float at, int count, std::string sprite) {
  // The longest life, 0.45 seconds, sets how much time a clip must leave after `at`. The fan of
  // directions reaches a little below the horizontal on both sides, and the gravity brings down
  // what was thrown up.
  return {{.from = at,
           .particles = {{.sprite = std::move(sprite),
                          .burst = count,
                          .area = {0.4f, 0.4f},
                          .life = {0.32f, 0.45f},
                          .direction = {-20, 200},
                          .speed = {2.8f, 5.4f},
                          .gravity = 17,
                          .size = {0.3f, 0.5f},
                          .endScale = 0.55f,
                          .rotation = {0, 360},
                          .spin = {-500, 500},
                          .fadeFrom = 0.75f}}}};
}

EffectLayer Spray(const char* sprite, int count, ParticleRecipe::Range size,
                  std::vector<Color> colors) {
  return {.particles = {{.sprite = sprite,
                         .burst = count,
                         .area = {0.6f, 0.6f},
                         .life = {0.4f, 0.62f},
                         .direction = {10, 170},
                         .speed = {1.5f, 4},
                         .gravity = 15,
                         .size = size,
                         .endScale = 0.6f,
                         .rotation = {0, 360},
                         .spin = {-400, 400},
                         .colors = std::move(colors)}}};
}

EffectLayer Shed(std::string sprite) {
  // Tied to the start of the clip: to begin later, the keys and `until` would have to move along
  // with `from`.
  return {.sprite = std::move(sprite),
          .until = 0.22f,
          .scale = {{0, 1}, {0.22f, 1.35f}},
          .alpha = {{0, 0.9f}, {0.22f, 0}}};
}

Track Shiver(float seconds, float degrees, float swings) {
  // Ends upright only if `swings` is a multiple of a half: 2.5 gives sin(5π) = 0, but 2.25 would
  // stop at the full tilt. `seconds` is a divisor and must not be zero.
  return Track::Sampled(
      seconds, [=](float time) { return degrees * std::sin(2 * kPi * swings * time / seconds); });
}

void DrawOverInterface(Node& effect) { effect.sortingOrder = Layer::kAboveInterface; }

EffectLayers Sparkles(float at, int count, float reach, float seconds) {
  // Speed and drag are both divided by `seconds`, so a longer life slows the sparks rather than
  // carrying them further. If drag works in proportion to speed, the fastest and longest-lived
  // travel 2 / 1.5 × (1 − e^−1.5), about 1.04 times `reach`. `seconds` must not be zero.
  const float speed = 2 * reach / seconds;
  return {{.from = at,
           .particles = {{.sprite = "fx/spark",
                          .burst = count,
                          .life = {seconds * 0.6f, seconds},
                          .speed = {speed * 0.5f, speed},
                          .drag = 1.5f / seconds,
                          .size = {0.3f, 0.55f},
                          .endScale = 0.2f,
                          .spin = {-180, 180},
                          .colors = {kWhite, kBright}}}}};
}

EffectLayers Smoke(float at, int count, float reach, float seconds) {
  // The same balance as in `Sparkles`, with a harder brake: the fastest puffs cover about 0.92 of
  // `reach`. The puffs also grow with `reach`, and the negative gravity lets them drift upwards.
  const float speed = 2.5f * reach / seconds;
  return {{.from = at,
           .particles = {{.sprite = "fx/smoke",
                          .burst = count,
                          .life = {seconds * 0.65f, seconds},
                          .speed = {speed * 0.55f, speed},
                          .gravity = -1.5f,
                          .drag = 2.5f / seconds,
                          .size = {reach * 0.55f, reach * 0.85f},
                          .endScale = 0.55f,
                          .rotation = {-30, 30},
                          .fadeFrom = 0.4f}}}};
}

EffectLayers Explosion(float at, float size) {
  const EffectLayers fireball{
      {.sprite = "fx/blast",
       .from = at,
       .until = at + 0.32f,
       .scale = {{at, size * 0.35f}, {at + 0.1f, size}, {at + 0.32f, size * 0.55f, Ease::InQuad}},
       .rotation = {{at, -8}, {at + 0.32f, 14}},
       .alpha = {{at + 0.2f, 1}, {at + 0.32f, 0}}}};
  // The smoke is the last to go, 0.04 + 0.6 = 0.64 seconds after `at`. A `size` of 2 gives a
  // fireball that swells from 0.7 to 2 cells and shrinks to 1.1, inside a ring that grows to 2.8.
  return Smoke(at + 0.04f, 10, size * 0.42f) + Ring(at, size * 1.4f, "fx/shockwave", 0.38f) +
         fireball + Flash(at, size * 1.7f, kFire) + Sparkles(at, 12, size * 0.75f, 0.55f);
}

EffectClip Announcement(std::string trigger, std::string sprite) {
  constexpr float kAppears = 0.2f;  // The special's own effect has the stage first.
  constexpr float kSeconds = 0.55f;
  const Track rise{{kAppears, 0}, {kSeconds, kHoverHeight}};
  // Zero up to `kAppears` keeps the halo and rays hidden while the clip is already running. The
  // rays turn from 60 degrees down to 0, the angle at which the hover takes over.
  const Track grow{{kAppears, 0}, {kSeconds, 1}};
  return {.trigger = std::move(trigger),
          .length = kSeconds,
          .next = "Hover",
          .layers = {{.sprite = "fx/halo@*", .size = {2.1f, 2.1f}, .y = rise, .scale = grow},
                     {.sprite = "fx/rays",
                      .size = {2.3f, 2.3f},
                      .y = rise,
                      .scale = grow,
                      .rotation = {{0, -kHoverTurn}, {kSeconds, 0, Ease::Linear}},
                      .color = kBright},
                     {.sprite = std::move(sprite),
                      .y = rise,
                      .scale = {{kAppears, 0}, {kSeconds, kHoverScale, Ease::OutBack}}}}};
}

EffectClip Hover(std::string sprite) {
  // The first and last keys are equal, so the loop has no step in it. In between, the special
  // rises from 0.18 to 0.3 and comes back.
  const Track bob{{0, kHoverHeight},
                  {kHoverSeconds / 2, kHoverHeight + 0.12f, Ease::InOutSine},
                  {kHoverSeconds, kHoverHeight, Ease::InOutSine}};
  return {.trigger = "Hover",
          .length = kHoverSeconds,
          .loops = true,
          .layers = {{.sprite = "fx/halo@*", .size = {2.1f, 2.1f}, .y = bob},
                     {.sprite = "fx/rays",
                      .size = {2.3f, 2.3f},
                      .y = bob,
                      .rotation = {{0, 0}, {kHoverSeconds, kHoverTurn, Ease::Linear}},
                      .color = kBright},
                     {.sprite = std::move(sprite), .y = bob, .scale = kHoverScale}}};
}

EffectClip DropIn(std::string trigger, std::string sprite) {
  constexpr float kTop = 0.17f;
  constexpr float kLands = 0.3f;
  constexpr float kSettled = 0.5f;
  // The special leaps from 0.18 to 0.5 and then falls faster and faster to 0.03. Halo and rays end
  // at `kLands`, just as the flash and the two rings start.
  const Track leap{{0, kHoverHeight}, {kTop, 0.5f}, {kLands, 0.03f, Ease::InCubic}};
  const Track shine{{0, 1}, {kTop, 1.2f}, {kLands, 0.3f, Ease::InQuad}};
  const EffectLayers light{
      {.sprite = "fx/halo@*", .size = {2.1f, 2.1f}, .until = kLands, .y = leap, .scale = shine},
      {.sprite = "fx/rays",
       .size = {2.3f, 2.3f},
       .until = kLands,
       .y = leap,
       .scale = shine,
       .rotation = {{0, 0}, {kLands, kHoverTurn, Ease::InQuad}},
       .color = kBright}};
  // On landing the piece is squashed to 1.25 times its width and 0.88 of its height, and is back
  // in shape at 0.5 seconds. It goes at 0.52, well before the clip ends at 0.75.
  const EffectLayers body{{.sprite = std::move(sprite),
                           .until = kSettled + 0.02f,
                           .y = leap,
                           .scale = {{0, kHoverScale}, {kTop, 1.7f}, {kLands, 1, Ease::InCubic}},
                           .scaleX = {{kLands, 1}, {kLands + 0.06f, 1.25f}, {kSettled, 1}},
                           .scaleY = {{kLands, 1}, {kLands + 0.06f, 0.88f}, {kSettled, 1}}}};
  return {.trigger = std::move(trigger),
          .length = 0.75f,
          .layers = light + Flash(kLands, 2.4f, kBright, 0.2f) +
                    Ring(kLands, 2.2f, "fx/hoop@*", 0.2f) + Ring(kLands, 2.6f, "fx/spikes", 0.2f) +
                    body};
}
