/*
 * Derives integers and floats from a 64-bit state that moves on with each draw, so the order of
 * draws shapes the results.
 */
#include "engine/random.h"

#include "engine/engine.h"

// SplitMix64. The standard distributions differ between libraries, so the ranges are ours too.
std::uint64_t Random::Next() {
  std::uint64_t mixed = state += 0x9e3779b97f4a7c15;
  mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
  return mixed ^ (mixed >> 31);
}

int Random::Int(int low, int high) {
  // An empty range draws nothing and leaves the state alone.
  if (high <= low) return low;
  const auto span = static_cast<std::uint64_t>(std::int64_t{high} - low);
  return static_cast<int>(low + static_cast<std::int64_t>(Next() % span));
}

float Random::Float(float low, float high) {
  constexpr int kMantissaBits = 24;
  // A float holds 24 bits exactly, so the fraction peaks at 16777215/16777216, below 1.
  const float fraction = static_cast<float>(Next() >> (64 - kMantissaBits)) / (1 << kMantissaBits);
  return low + (high - low) * fraction;
}

int RandomInt(int low, int high) { return Engine::Current().random.Int(low, high); }

float RandomFloat(float low, float high) { return Engine::Current().random.Float(low, high); }
