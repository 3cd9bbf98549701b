// Chance. The run has one seeded generator, so a run is a function of its seed and its input, on
// every machine.
#pragma once

#include <cstdint>

class Random {
 public:
  explicit Random(std::uint64_t seed) : state(seed) {}

  std::uint64_t Next();
  // From `low` up to but not including `high`; `low` when the range is empty.
  int Int(int low, int high);
  float Float(float low, float high);

 private:
  std::uint64_t state;
};

// Draws from the run's generator.
int RandomInt(int low, int high);
float RandomFloat(float low, float high);

// One element of a list that is not empty.
template <class List>
auto RandomPick(const List& list) {
  return list.at(RandomInt(0, static_cast<int>(list.size())));
}
