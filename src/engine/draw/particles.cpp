/*
 * Works out each particle afresh from the play's seed, its number and its age. Play sets the seed
 * and the start time, Draw finds the range of numbers that may still be alive, and DrawParticle
 * places and tints each one. Trails are the exception: RememberOrigins stores where the node was
 * at each birth, and carries the last position and age from one drawn frame to the next.
 */
#include "engine/draw/particles.h"

#include <algorithm>
#include <limits>

#include "engine/clock.h"
#include "engine/draw/canvas.h"
#include "engine/draw/drawing.h"
#include "engine/run.h"

// A particle has no state: where it is follows from its number and its age.
namespace {

constexpr double kNever = std::numeric_limits<double>::infinity();

// Raised by each Play, so that two bursts of the same recipe do not look alike.
struct PlayCount {
  std::uint32_t value = 0;
};

// The same numbers for the same particle, every frame.
class Dice {
 public:
  Dice(std::uint32_t seed, int index) : state(std::uint64_t{seed} << 32 | index) {}

  float Between(ParticleRecipe::Range range) {
    // Each call moves the state on, so a value depends on how many were drawn before it.
    state += 0x9e3779b97f4a7c15;
    std::uint64_t mixed = (state ^ state >> 30) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
    // The shift leaves 24 bits, which a float holds exactly, so the share is at least 0 and below
    // 1.
    return Lerp(range.low, range.high, static_cast<float>(mixed >> 40) / (1 << 24));
  }

 private:
  std::uint64_t state;
};

float BirthTime(const ParticleRecipe& recipe, int index) {
  // With burst 8 and rate 4, number 8 is born at 0 and number 9 at 0.25. At rate 0 Draw asks for
  // no number past the burst, so nothing is divided by 0.
  return index < recipe.burst ? 0 : (index - recipe.burst) / recipe.rate;
}

}  // namespace

void Particles::OnEnable() {
  if (playsOnEnable) Play();
}

void Particles::OnDisable() { playing = false; }

void Particles::Play() {
  playing = true;
  startedAt = GameTime();
  stoppedAt = kNever;
  seed = ++RunState<PlayCount>().value;
  originsKnown = 0;
  lastAge = -1;
}

// The earlier time wins, so a second call does not lengthen the emission.
void Particles::Stop() { stoppedAt = std::min(stoppedAt, GameTime()); }

void Particles::Draw(Canvas& canvas) {
  if (!playing) return;
  const auto age = static_cast<float>(GameTime() - startedAt);
  auto emitting = static_cast<float>(std::min(GameTime(), stoppedAt) - startedAt);
  if (recipe.duration > 0) emitting = std::min(emitting, recipe.duration);
  // Rounded up because the first is born at 0: at rate 4, 0.3 seconds have let go 2, at 0 and at
  // 0.25.
  const int emitted = recipe.burst + static_cast<int>(std::ceil(emitting * recipe.rate));
  const float sinceFirstDeath = age - std::max(recipe.life.low, recipe.life.high);
  // Every number below this has outlived even the longest life. A few above it may be dead too,
  // which DrawParticle finds out.
  const int oldest =
      sinceFirstDeath > 0 ? recipe.burst + static_cast<int>(sinceFirstDeath * recipe.rate) : 0;
  if (oldest >= emitted) return;

  canvas.MarkAsMoving();
  canvas.additive = recipe.additive;
  if (recipe.trail) RememberOrigins(oldest, emitted, age, canvas.ToScreen().origin);
  // Origins are kept in screen space, where they stay put as the node moves, and are brought back
  // into its present space for drawing.
  const Transform fromScreen = canvas.ToScreen().Inverse();
  for (int index = oldest; index < emitted; ++index) {
    const Vec2 origin = recipe.trail ? fromScreen.Apply(origins[index % origins.size()]) : Vec2{};
    DrawParticle(canvas, index, age - BirthTime(recipe, index), origin);
  }
}

// Spreads the newcomers along the way that the node has come since it was last drawn.
void Particles::RememberOrigins(int oldest, int emitted, float age, Vec2 origin) {
  const float longestLife = std::max(recipe.life.low, recipe.life.high);
  // Holds more slots than there can be living particles, and their numbers are consecutive, so no
  // two share a slot.
  origins.resize(recipe.burst + static_cast<int>(longestLife * recipe.rate) + 3, origin);
  if (lastAge < 0) lastOrigin = origin;
  for (int index = std::max(originsKnown, oldest); index < emitted; ++index) {
    // Last drawn at 1.0 and now at 1.1, a particle born at 1.025 gets the share 0.25, a quarter of
    // the way along.
    const float share = age > lastAge ? (BirthTime(recipe, index) - lastAge) / (age - lastAge) : 1;
    origins[index % origins.size()] = Lerp(lastOrigin, origin, Clamp01(share));
  }
  originsKnown = emitted;
  lastOrigin = origin;
  lastAge = age;
}

void Particles::DrawParticle(Canvas& canvas, int index, float age, Vec2 origin) const {
  // The order of the draws below is part of the look: adding or moving one changes the values that
  // come after it.
  Dice dice(seed, index);
  const float lived = age / dice.Between(recipe.life);
  // Also turns away the result of 0 / 0, for a life of 0.
  if (!(lived < 1)) return;

  const Vec2 offset{dice.Between({-0.5f, 0.5f}), dice.Between({-0.5f, 0.5f})};
  const Vec2 heading = Vec2::FromAngle(dice.Between(recipe.direction));
  const float drag = recipe.drag;
  // The time that would cover the same way at full speed: with drag 3, one second counts as about
  // 0.32.
  const float coasted = drag > 0 ? (1 - std::exp(-drag * age)) / drag : age;
  const float fallen = recipe.gravity * (drag > 0 ? (age - coasted) / drag : age * age / 2);
  const Vec2 centre = origin + offset * recipe.area +
                      heading * (dice.Between(recipe.speed) * coasted) - Vec2{0, fallen};

  const float width = dice.Between(recipe.size) * Lerp(1, recipe.endScale, lived);
  const float startAngle = dice.Between(recipe.rotation);
  const float degrees = startAngle + dice.Between(recipe.spin) * age;

  Color color = kWhite;
  if (!recipe.colors.empty()) color = recipe.colors[index % recipe.colors.size()];
  // Falls evenly to 0 at the end of life: with fadeFrom 0.6, a particle at 0.8 has half its alpha.
  // A fadeFrom of 1 never gets here, so the divisor is not 0.
  if (lived > recipe.fadeFrom) color.a *= (1 - lived) / (1 - recipe.fadeFrom);

  if (recipe.sprite.empty()) {
    // A line as long as it is wide is a square, turned by its direction.
    const Vec2 half = Vec2::FromAngle(degrees) * (width / 2);
    canvas.DrawLine(centre - half, centre + half, width, color);
  } else if (const Drawing* drawing = Canvas::FindDrawing(recipe.sprite)) {
    const Vec2 size{width, width * drawing->Height() / drawing->Width()};
    canvas.DrawSprite(recipe.sprite, Rect::Around(centre, size), color, degrees);
  }
}
