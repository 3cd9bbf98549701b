// Keeps the running routines and resumes those whose wait is over. Private to the engine.
#pragma once

#include <memory>
#include <vector>

#include "engine/routine.h"

class Component;

class RoutineRunner {
 public:
  RoutineHandle Start(Component& owner, Routine routine);
  void Update();

  static bool IsRunning(const RoutineRun& run);

 private:
  static void Resume(RoutineRun& run);

  std::vector<std::shared_ptr<RoutineRun>> runs;
};
