// What went wrong in the frames drawn so far, each fault once: "missing sprite: ui/coin",
// "missing glyph: U+1F600 in ...", "text overflows: ...". A player sees only a gap, so the gallery
// and the tests read this, through RunState<DrawProblems>().
#pragma once

#include <set>
#include <string>
#include <vector>

class DrawProblems {
 public:
  void Report(std::string problem);
  // Hands them over and starts a new record.
  std::vector<std::string> Take();

 private:
  std::set<std::string> problems;
};
