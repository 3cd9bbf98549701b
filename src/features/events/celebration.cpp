/*
 * Builds the confetti layers, the completed stamp and the springing entrance of a prize. The stamp
 * reuses the confetti and times it to the moment when the check mark lands. Its effect is defined
 * at first use, and later stamps are instantiated from that template.
 */
#include "features/events/celebration.h"

#include "engine/pool.h"
#include "engine/tween.h"

// With `at` 0.22 the ring grows until 0.62 and starts to fade at 0.32. `scale` changes the ring,
// the speeds and the gravity, but not the size or life of the particles.
EffectLayers Confetti(float at, float scale) {
  return {{.sprite = "fx/ring",
           .size = Vec2{200, 200} * scale,
           .from = at,
           .scale = {{at, 0.4f}, {at + 0.4f, 1.7f}},
           .alpha = {{at + 0.1f, 1}, {at + 0.4f, 0}}},
          {.from = at,
           .particles = {{.sprite = "fx/star@yellow",
                          .burst = 10,
                          .life = {0.5f, 0.8f},
                          .speed = {260 * scale, 480 * scale},
                          .drag = 3,
                          .size = {20, 38},
                          .spin = {-240, 240}}}},
          {.from = at,
           .particles = {{.burst = 26,
                          .life = {0.7f, 1.1f},
                          .direction = {30, 150},
                          .speed = {300 * scale, 640 * scale},
                          .gravity = 700 * scale,
                          .drag = 1.6f,
                          .size = {10, 17},
                          .rotation = {0, 360},
                          .spin = {-500, 500},
                          .colors = {BodyOf(Hue::Pink), BodyOf(Hue::Yellow), LightOf(Hue::Blue),
                                     LightOf(Hue::Green)}}}}};
}

void PopOut(Node& prize, float delay) {
  // An earlier tween still running on the node would fight the new one over its scale.
  KillTweens(prize);
  prize.SetActive(true);
  prize.SetScale(0);
  TweenScale(prize, 1, 0.4f).SetEase(Ease::OutBack).SetDelay(delay);
}

Node& AddCompletedStamp(Node& parent) {
  constexpr const char* kEffect = "FX_WelcomeCompleted";
  constexpr float kLandsAt = 0.22f;
  if (!HasTemplate(kEffect)) {
    // The mark shrinks from triple size to 0.85 at 0.22 seconds, then settles at 1.
    const EffectLayers stamp{{.sprite = "icons/check",
                              .size = {84, 84},
                              .scale = {{0, 3}, {kLandsAt, 0.85f, Ease::InQuad}, {0.4f, 1}},
                              .alpha = {{0, 0}, {0.12f, 1}}}};
    DefineEffect(kEffect, {{.length = 1.4f, .layers = Confetti(kLandsAt, 0.7f) + stamp}});
  }
  return *Instantiate(kEffect, parent);
}

// With an empty base name InHue leaves just its one-character separator and the hue, so dropping
// the first character gives the bare name.
std::string HueName(Hue hue) { return InHue({}, hue).substr(1); }
