// Sparks, shards, confetti and trails. A burst goes off each time the component is switched on (so
// a pooled effect replays by itself) and on `Play`. Particles are only for show: they draw on no
// random numbers of the game's and are not worked out unless a frame is drawn.
//
//   node.Add<Particles>(ParticleRecipe{.sprite = "fx/shard@red", .burst = 8, .life = {0.4f, 0.6f},
//                                      .speed = {2, 5}, .gravity = 14, .size = {0.2f, 0.3f}});
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/graphic.h"

// Lengths are in the node's units, angles in degrees and times in seconds of game time.
struct ParticleRecipe {
  // Each particle takes a value between the two.
  struct Range {
    Range(float only) : low(only), high(only) {}
    Range(float low, float high) : low(low), high(high) {}
    float low, high;
  };

  std::string sprite;  // Empty: plain squares.
  int burst = 0;       // Let go at once.
  float rate = 0;      // Let go each second...
  float duration = 0;  // ...for this long, or until `Stop` if zero.
  bool trail = false;  // Particles stay behind when the node moves on.
  Vec2 area{0, 0};     // The box around the node's origin in which they appear.
  Range life = 0.5f;
  Range direction{0, 360};  // 0 is right, 90 is up.
  Range speed = 0;
  float gravity = 0;  // Pulls downwards.
  float drag = 0;     // 3 loses most of the speed within a second.
  Range size = 1;     // The width.
  float endScale = 1;
  Range rotation = 0;
  Range spin = 0;
  std::vector<Color> colors;  // Each particle is tinted with one of them.
  float fadeFrom = 0.6f;      // The share of its life after which it fades.
  bool additive = false;
};

class Particles : public Graphic {
 public:
  explicit Particles(ParticleRecipe recipe = {}) : recipe(std::move(recipe)) {}

  // Starts afresh.
  void Play();
  // Lets no more go; those in the air live out their time.
  void Stop();

  void Draw(Canvas& canvas) override;

  ParticleRecipe recipe;
  bool playsOnEnable = true;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void RememberOrigins(int oldest, int emitted, float age, Vec2 origin);
  void DrawParticle(Canvas& canvas, int index, float age, Vec2 origin) const;

  bool playing = false;
  double startedAt = 0;
  double stoppedAt = 0;
  std::uint32_t seed = 0;

  // For a trail: where on the screen the node was when each living particle left it.
  std::vector<Vec2> origins;
  int originsKnown = 0;
  Vec2 lastOrigin;
  float lastAge = -1;
};
