/*
 * Keeps a component's live state in step with its own switch and its node's, and calls the hooks
 * so that an exception stops at the log.
 */
#include "engine/component.h"

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/routine_runner.h"
#include "engine/run.h"

void Component::SetEnabled(bool on) {
  enabled = on;
  if (node) RefreshLive();
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!node->IsActive()) {
    LogWarning("A routine cannot start on '{}', which is switched off", node->name);
    return {};
  }
  return RunState<RoutineRunner>().Start(*this, std::move(routine));
}

void Component::Call(void (Component::*hook)()) {
  try {
    (this->*hook)();
  } catch (...) {
    LogCurrentException();
  }
}

void Component::RefreshLive() {
  const bool shouldBeLive = enabled && node->IsActive();
  // The state changes before the hook runs, so a hook that calls SetEnabled is compared with the
  // new state, and a call that changes nothing runs no hook.
  if (std::exchange(live, shouldBeLive) == shouldBeLive) return;
  if (live) Engine::Current().Enlist(*this);
  Call(live ? &Component::OnEnable : &Component::OnDisable);
}
