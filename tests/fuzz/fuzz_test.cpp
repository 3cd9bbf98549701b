/*
 * Runs every fuzz target as a test of its own: first its seeds, which must pass without a logged
 * error, then a repeatable series of mutated seeds, which must only not throw.
 */
#include <gtest/gtest.h>

#include "engine/random.h"
#include "fuzz/fuzz_target.h"
#include "support/test_log.h"

namespace {

constexpr int kMutatedInputs = 120;
constexpr int kMostMutations = 4;

using Fuzz = testing::TestWithParam<std::string>;

TEST_P(Fuzz, SurvivesItsSeedsAndTheirMutations) {
  const auto target = FuzzTargets().at(GetParam())();
  const std::vector<std::string> seeds = target->Seeds();
  ASSERT_FALSE(seeds.empty());
  for (const std::string& seed : seeds) ASSERT_NO_THROW(target->Feed(seed)) << seed;
  ASSERT_EQ(TestLog().TakeErrors(), std::vector<std::string>());

  // The fixed seed makes each run try the same inputs, so a failure can be repeated.
  Random random(1);
  for (int round = 0; round < kMutatedInputs; ++round) {
    std::string input = seeds[round % seeds.size()];
    // Counting down to 0 inclusive makes at least one change: a draw of 0 gives one, a draw of 4
    // gives five.
    for (int left = random.Int(0, kMostMutations); left >= 0; --left) input = Mutate(input, random);
    ASSERT_NO_THROW(target->Feed(input)) << input;
  }
  // Each target knows which errors are fair answers to bad input.
  TestLog().Clear();
}

std::vector<std::string> TargetNames() {
  std::vector<std::string> names;
  for (const auto& [name, make] : FuzzTargets()) names.push_back(name);
  return names;
}

INSTANTIATE_TEST_SUITE_P(, Fuzz, testing::ValuesIn(TargetNames()),
                         [](const auto& target) { return target.param; });

}  // namespace
