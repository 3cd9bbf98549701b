// The doors through which outside data enters the game. Whatever comes in may be refused, but must
// not crash, hang or break a promise. scripts/fuzz tries each at length with libFuzzer; the tests
// feed it its seeds and a fixed series of mutations.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class LogCapture;
class Random;

class FuzzTarget {
 public:
  virtual ~FuzzTarget() = default;

  // Sound inputs, made from the game's own data.
  virtual std::vector<std::string> Seeds() = 0;
  // Throws when the game breaks a promise.
  virtual void Feed(std::string_view input) = 0;

 protected:
  static void Require(bool isKept, std::string_view promise);
  // Logging a bad value is fair, but the engine also logs what a callback throws.
  static void RequireNoException(LogCapture& log);
};

std::unique_ptr<FuzzTarget> MakeFeatureReplies();
std::unique_ptr<FuzzTarget> MakeServerRequests();

// By name. A target may run a game, so only one can exist at a time.
std::map<std::string, std::unique_ptr<FuzzTarget> (*)()> FuzzTargets();

// One small change. JSON stays JSON, which changing bytes at random hardly ever achieves.
std::string Mutate(std::string_view input, Random& random);
