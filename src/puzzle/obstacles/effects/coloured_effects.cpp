/*
 * Builds the effects that come in the colours of the pieces: flasks that fill and pour, the trails
 * and flashes that go with them, and pocket balls that wake. Flasks and pours get an effect of
 * their own for each colour, with the colour's letter at the end of the name. The pocket ball has
 * a single effect with one trigger per colour, so its clips are collected over the whole loop and
 * defined after it.
 */
#include <fmt/format.h>

#include <utility>

#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/cascade/piece_sprites.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"

namespace {

constexpr int kFull = 3;

// A sprite name takes its hue after an @, so "fx/hoop" becomes "fx/hoop@yellow" where HueOf gives
// yellow.
std::string InHue(std::string_view sprite, ColorType color) {
  return fmt::format("{}@{}", sprite, HueOf(color));
}

std::string Flask(int level, ColorType color) {
  return InHue(fmt::format("obstacles/potion_{}", level), color);
}

// Triggers run one ahead of levels, since Potion1 belongs to the pouring: level 1 answers to
// Potion2 and level 3 to Potion4. Only the full flask goes on, into the loop of PotionFull.
EffectClip Filling(int level, ColorType color) {
  const EffectLayers flask{{.sprite = Flask(level, color),
                            .scale = {{0, 1.25f}, {0.5f, 1, Ease::OutElastic}},
                            .rotation = Shiver(0.4f, 8, 2)}};
  return {.trigger = fmt::format("Potion{}", level + 1),
          .next = level == kFull ? "PotionFull" : "",
          .layers = Ring(0, 1.5f, InHue("fx/hoop", color)) + flask + Sparkles(0, 2 * level, 0.7f)};
}

void DefineFlask(ColorType color) {
  constexpr float kPours = 0.5f;
  const Track tilt{{0, 0}, {kPours, -40, Ease::InBack}, {1, 0, Ease::OutBack}};
  const Track swell{{0, 1}, {kPours, 1.3f}, {1, 1}};
  // Two pictures follow the same tilt and swell and change places at 0.5 seconds, when the flask
  // leans furthest at -40 degrees. Sharing the tracks makes them look like one flask that empties
  // as it tips.
  const EffectLayers pouring{
      {.sprite = Flask(kFull, color), .until = kPours, .scale = swell, .rotation = tilt},
      {.sprite = Flask(0, color), .from = kPours, .scale = swell, .rotation = tilt}};
  const EffectLayers full{{.sprite = InHue("fx/halo", color), .size = {1.7f, 1.7f}},
                          {.sprite = Flask(kFull, color), .rotation = Shiver(0.5f, 5, 1)}};
  DefineEffect(fmt::format("FX_Potion{}", LetterOf(color)),
               {{.trigger = "Potion1Idle", .layers = {{.sprite = Flask(0, color)}}},
                Filling(1, color),
                Filling(2, color),
                Filling(kFull, color),
                {.trigger = "PotionFull", .loops = true, .layers = full},
                {.trigger = "Potion1", .length = 1, .layers = pouring}});
}

void DefinePour(ColorType color) {
  // Stars, halo and spark all stop at 0.6 seconds, but a star lives for up to 0.4 more, which is
  // why the clip lasts a full second.
  constexpr float kLands = 0.6f;
  const EffectLayers trail{
      {.particles = {{.sprite = InHue("fx/star", color),
                      .rate = 45,
                      .duration = kLands,
                      .trail = true,
                      .area = {0.25f, 0.25f},
                      .life = {0.25f, 0.4f},
                      .speed = {0.1f, 0.7f},
                      .size = {0.22f, 0.42f},
                      .endScale = 0.2f,
                      .spin = {-200, 200}}}},
      {.sprite = InHue("fx/halo", color), .size = {1.6f, 1.6f}, .until = kLands},
      {.sprite = "fx/spark", .until = kLands, .rotation = {{0, 0}, {kLands, 270, Ease::Linear}}}};
  DefineEffect(fmt::format("FX_PotionTrail{}", LetterOf(color)), {{.length = 1, .layers = trail}});
  DefineEffect(fmt::format("FX_PotionChange{}", LetterOf(color)),
               {{.length = 0.8f,
                 .layers = Flash(0, 2.2f) + Ring(0, 1.9f, InHue("fx/hoop", color)) +
                           Shards(0, 7, InHue("fx/star", color))}});
}

void DefinePocketBall(std::vector<EffectClip> wakings) {
  DefineEffect("FX_Pocketball", std::move(wakings));
  // The scale comes back to the 1.5 it started from just as the clip ends at 1.4 seconds, so the
  // loop shows no jump.
  const EffectLayer glow{
      .sprite = "fx/glow",
      .scale = {{0, 1.5f}, {0.7f, 1.8f, Ease::InOutSine}, {1.4f, 1.5f, Ease::InOutSine}}};
  DefineEffect("PocketballGlow", {{.length = 1.4f, .loops = true, .layers = {glow}}});
  const EffectLayers lifted{
      {.sprite = "$Ball", .scale = {{0, 0.8f}, {0.3f, 1, Ease::OutBack}}},
      {.sprite = "fx/star@yellow", .scale = {{0, 0}, {0.3f, 0.4f, Ease::OutBack}}}};
  // One full turn ends where it began, which keeps the looping star from jerking.
  const Track spin{{0, 0}, {0.5f, -360, Ease::Linear}};
  DefineEffect("FX_PocketballCollect",
               {{.trigger = "PocketballCollectA", .length = 0.3f, .layers = Flash(0, 2) + lifted},
                {.trigger = "PocketballCollectB",
                 .loops = true,
                 .layers = {{.sprite = "$Ball"},
                            {.sprite = "fx/star@yellow", .scale = 0.4f, .rotation = spin}}}},
               DrawOverInterface);
}

}  // namespace

void DefineColouredEffects() {
  std::vector<EffectClip> wakings;
  // Steps through the enum by number and stops at the first value that is no real colour, so the
  // real ones have to follow Red without a gap.
  for (auto color = ColorType::Red; IsRealColor(color);
       color = static_cast<ColorType>(static_cast<int>(color) + 1)) {
    DefineFlask(color);
    DefinePour(color);
    wakings.push_back(
        {.trigger = fmt::format("Pocketball{}", LetterOf(color)),
         .layers = Flash(0, 2.2f) + Ring(0, 2, InHue("fx/hoop", color)) + Sparkles(0, 7, 0.9f)});
  }
  DefinePocketBall(std::move(wakings));
}
