/*
 * Defines the animations of the jack in the box, the puffer fish, Nibs in the grass and the pogo
 * stick. Jack and Nibs each hang on a single track that says how far out they are, from which
 * JackOnSpring and NibsInGrass work out the place and size of the parts, so that these move
 * together. Several of the grass clips name a next one, which leads them on into the idle loop or
 * into an empty picture.
 */
#include <fmt/format.h>

#include <utility>

#include "puzzle/cascade/effects/flourishes.h"
#include "puzzle/obstacles/effects/obstacle_effects.h"

namespace {

constexpr int kGrassLevels = 5;
constexpr float kJackHeight = 1;
constexpr float kLidHeight = 0.39f;

// A jack that is `out` of its box: 0 is inside, 1 at the end of its spring.
EffectLayers JackOnSpring(const Track& out, float seconds) {
  // Turns the one track into another with its own range. When the jack is 0.55 out, his height
  // between 0.25 and 1 comes to 0.25 + 0.55 * 0.75, about 0.66. Sampling covers only the given
  // seconds, so these must take in the whole movement.
  const auto follow = [&](float at0, float at1) {
    return Track::Sampled(seconds, [&](float time) { return Lerp(at0, at1, out(time)); });
  };
  const Track sway = Shiver(seconds, 12, 2);
  return {{.sprite = "obstacles/jack_lid",
           .x = follow(0, -0.35f),
           .y = follow(kLidHeight, 0.65f),
           .rotation = follow(0, 80)},
          {.sprite = "obstacles/jack_box_open"},
          {.sprite = "obstacles/spring",
           .size = {0.7f, 1},
           .y = follow(0.2f, 0.5f),
           .scaleY = follow(0, 0.6f)},
          {.sprite = "obstacles/jack",
           .y = follow(0.25f, kJackHeight),
           .scale = out,
           .rotation = sway}};
}

void DefineJack() {
  const Track springs{{0, 0}, {0.3f, 1, Ease::OutBack}};
  DefineEffect("FX_JackInTheBox",
               {{.trigger = "JackInTheBoxA",
                 .length = kJackSprings,
                 .layers = JackOnSpring(springs, kJackSprings) +
                           EffectLayers{Spray("fx/star@yellow", 5, {0.16f, 0.28f})}}});
  // Comes a little over halfway out, stays until 0.7 seconds and is back inside at 0.95, just
  // before the clip ends.
  const Track peeps{{0, 0}, {0.25f, 0.55f, Ease::OutBack}, {0.7f, 0.55f}, {0.95f, 0, Ease::InQuad}};
  DefineEffect("JackPeep",
               {{.trigger = "JackInTheBoxIdle", .length = 1, .layers = JackOnSpring(peeps, 1)}});

  // He starts at the height that JackOnSpring gives him when fully out, so the two effects agree
  // on his place when one follows the other.
  const EffectLayer flying{
      .sprite = "obstacles/jack", .y = kJackHeight, .rotation = Shiver(0.5f, 14, 1)};
  DefineEffect("FX_JackInTheBoxB", {{.loops = true, .layers = {flying}}}, DrawOverInterface);
  DefineEffect("FX_JackInTheBoxCollet",
               {{.layers = Flash(0, 2) + Ring(0, 1.6f, "fx/hoop@yellow") + Sparkles(0, 7, 0.8f)}},
               DrawOverInterface);
}

// Rises for 1.4 seconds and fades over the last 0.5. The sleeping fish starts one at 0 and one at
// 0.7, so they are gone at 1.4 and 2.1, within its loop of 2.4.
EffectLayer Snore(float at) {
  return {.sprite = "obstacles/snore",
          .from = at,
          .x = {{at, -0.1f}, {at + 1.4f, 0.25f}},
          .y = {{at, 0.15f}, {at + 1.4f, 0.55f, Ease::Linear}},
          .scale = {{at, 0.1f}, {at + 1.4f, 0.4f}},
          .alpha = {{at + 0.9f, 1}, {at + 1.4f, 0}}};
}

void DefineFish() {
  constexpr float kBlows = 0.2f;
  // At 0.2 seconds the swollen fish gives way to the resting one, which springs back into shape,
  // and the bubbles set out. They start left of the centre and head left, the way an unmirrored
  // fish faces.
  const EffectLayers shot{
      {.sprite = "obstacles/fish_ready", .until = kBlows, .scale = {{0, 1}, {kBlows, 1.25f}}},
      {.sprite = "obstacles/fish_rest",
       .from = kBlows,
       .x = {{kBlows, 0.14f}, {0.6f, 0}},
       .scaleX = {{kBlows, 0.75f}, {0.9f, 1, Ease::OutElastic}}},
      {.from = kBlows,
       .x = -0.45f,
       .particles = {{.sprite = "pieces/bubble",
                      .burst = 6,
                      .life = {0.4f, 0.8f},
                      .direction = {130, 220},
                      .speed = {0.6f, 1.8f},
                      .gravity = -2,
                      .size = {0.12f, 0.26f}}}}};
  // The length matches kShotSeconds in BubbleFish_Block, which hides the animation after that
  // time, so the two should change together.
  DefineEffect("BubbleFishShoot",
               {{.trigger = "BubbleFishLaunch", .length = 1.5f, .layers = shot}});
  DefineEffect("BubbleFishSleep",
               {{.trigger = "BubbleFishSleep",
                 .length = 2.4f,
                 .loops = true,
                 .layers = {{.sprite = "obstacles/fish_sleep"}, Snore(0), Snore(0.7f)}}});
}

EffectLayers Leaves(int count) { return {Spray("obstacles/leaf", count, {0.22f, 0.4f})}; }

// Nibs behind the front row of blades: at an `out` of 0 he is down among them.
EffectLayers NibsInGrass(const Track& out, float seconds, Track tilt = 0) {
  const auto height = [&](float time) { return Lerp(-0.3f, 0.09f, out(time)); };
  // Nibs comes first and the tuft second, which puts the blades in front of him. DefineGrass also
  // counts on this order when it takes the front layer to get Nibs without the tuft.
  return {{.sprite = "obstacles/nibs",
           .size = {0.92f, 0.92f},
           .y = Track::Sampled(seconds, height),
           .scale = out,
           .rotation = std::move(tilt)},
          {.sprite = "obstacles/grass_tuft"}};
}

void DefineGrass() {
  const Track surfaces{{0, 0}, {0.35f, 1, Ease::OutBack}};
  const Track dives{{0, 1}, {0.3f, 1.25f}, {0.6f, 0, Ease::InQuad}};
  const Track glimpse{{0, 0}, {0.25f, 1, Ease::OutBack}, {0.55f, 1}, {0.85f, 0, Ease::InBack}};
  // Begins and ends at 1 over exactly the 2 seconds of the idle loop, so its repeats join up.
  const Track sniffs{{0, 1}, {1, 1.06f, Ease::InOutSine}, {2, 1, Ease::InOutSine}};
  // Has no layers, so a clip that goes on to it leaves nothing of this effect on the screen.
  std::vector<EffectClip> clips{{.trigger = "Empty"},
                                {.trigger = "NibsIdle",
                                 .length = 2,
                                 .loops = true,
                                 .layers = NibsInGrass(sniffs, 2, Shiver(2, 6, 1))},
                                {.trigger = "NibsOut",
                                 .length = 1,
                                 .next = "Empty",
                                 .layers = NibsInGrass(dives, 1) + Leaves(4)}};
  // Both triggers bring Nibs up to stay. The track ends fully out, which is where the idle clip
  // that follows picks him up.
  for (const char* trigger : {"NibsCrushLv2_1", "NibsInLv1"}) {
    clips.push_back({.trigger = trigger,
                     .length = 0.8f,
                     .next = "NibsIdle",
                     .layers = NibsInGrass(surfaces, 0.8f) + Leaves(7)});
  }
  // Levels 2 to 5 get one clip for being crushed and one for a glimpse of Nibs, who is down again
  // at 0.85 seconds. Level 1 is handled apart: NibsInLv1 is defined above, and NibsCrushLv1
  // belongs to the effect below.
  for (int level = 2; level <= kGrassLevels; ++level) {
    clips.push_back(
        {.trigger = fmt::format("NibsCrushLv{}", level),
         .length = 1,
         .next = "Empty",
         .layers = EffectLayers{Shed(fmt::format("obstacles/grass_{}", level))} + Leaves(8)});
    // Thick grass has its own front row.
    clips.push_back({.trigger = fmt::format("NibsInLv{}", level),
                     .length = 1,
                     .next = "Empty",
                     .layers = EffectLayers{NibsInGrass(glimpse, 1).front()} + Leaves(6)});
  }
  DefineEffect("BunnyIdleObject", std::move(clips));

  DefineEffect("FX_NibsHidden",
               {{.trigger = "NibsCrushLv1",
                 .length = 1,
                 .layers = EffectLayers{Shed("obstacles/grass_1")} + Leaves(12)},
                {.trigger = "NibsCollect",
                 .length = 0.833f,
                 .layers = Flash(0, 2.6f) + Ring(0, 2, "fx/hoop@yellow") + Sparkles(0, 9, 1)}});
}

// Half the time goes up and half comes down, and it is at 0 at both ends, so it can loop without a
// jump.
EffectLayer PogoHop(float height, float seconds) {
  return {.sprite = "obstacles/pogo_stick",
          .y = {{0, 0}, {seconds / 2, height}, {seconds, 0, Ease::InQuad}}};
}

void DefinePogo() {
  DefineEffect("PogoStart", {{.loops = true, .layers = {PogoHop(0.2f, 0.5f)}}});
  // Hops 1, 2 and 3 rise by 0.3, 0.6 and 0.9 in the same half second, so a higher hop is also a
  // faster one and all keep the same beat.
  for (const int hop : {1, 2, 3}) {
    DefineEffect(fmt::format("PogoMove{}", hop),
                 {{.loops = true, .layers = {PogoHop(0.3f * static_cast<float>(hop), 0.5f)}}});
  }
  const EffectLayers flag{{.sprite = "obstacles/pogo_goal", .rotation = Shiver(2, 8, 4)}};
  DefineEffect("PogoSuccess",
               {{.length = 2, .layers = Flash(0, 2.5f) + flag + Sparkles(0, 10, 1.2f)}});
  DefineEffect("FX_BallPoolRoad", {{.layers = {{.sprite = "obstacles/pogo_step",
                                                .scale = {{0, 0}, {0.2f, 0.8f, Ease::OutBack}}}}}});
}

}  // namespace

void DefineCreatureEffects() {
  DefineJack();
  DefineFish();
  DefineGrass();
  DefinePogo();
}
