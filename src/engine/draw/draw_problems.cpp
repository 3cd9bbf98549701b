/*
 * Keeps the faults in a set, so a repeated one is logged again only after Take has emptied it.
 */
#include "engine/draw/draw_problems.h"

#include <utility>

#include "engine/log.h"

void DrawProblems::Report(std::string problem) {
  const auto [entry, isNew] = problems.insert(std::move(problem));
  if (isNew) LogInfo("[Draw] {}", *entry);
}

std::vector<std::string> DrawProblems::Take() {
  const std::set<std::string> taken = std::exchange(problems, {});
  return {taken.begin(), taken.end()};
}
