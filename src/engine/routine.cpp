/*
 * Drives coroutines in steps, one run for each started routine. Awaiting a routine transfers
 * control straight into it and passes the run pointer down; a Pause stores the waiting frame, its
 * deadline and its condition in that run. Update then resumes the stored frame once both allow it.
 * A finished routine hands control to its caller, and the end of the outermost one ends the run.
 */
#include "engine/routine.h"

#include "engine/component.h"
#include "engine/deadline.h"
#include "engine/log.h"
#include "engine/routine_runner.h"

// A started routine with the routines that it awaits. Stopping only marks it: its frames are
// freed between steps, when none of them can be on the stack.
struct RoutineRun {
  Routine outermost;
  Ref<Component> owner;
  // The owner's epoch at the start. Once the owner's differs, the run counts as ended although the
  // owner still lives.
  int ownerEpoch = 0;
  bool stopped = false;

  Routine::Handle innermost;
  Deadline deadline;
  std::function<bool()> until;
};

std::coroutine_handle<> Routine::ReturnToCaller::await_suspend(Handle finished) const noexcept {
  if (const Handle caller = finished.promise().caller) return caller;
  return std::noop_coroutine();
}

Routine::~Routine() {
  if (handle) handle.destroy();
}

std::coroutine_handle<> Routine::await_suspend(Handle caller) const {
  handle.promise().caller = caller;
  handle.promise().run = caller.promise().run;
  return handle;
}

void Routine::await_resume() const {
  // Rethrows inside the caller, so a failure climbs the chain until a routine catches it or Resume
  // logs it.
  if (handle.promise().failure) std::rethrow_exception(handle.promise().failure);
}

void Pause::await_suspend(Routine::Handle waiting) {
  RoutineRun& run = *waiting.promise().run;
  run.innermost = waiting;
  run.deadline = Deadline::In(seconds, realTime);
  run.until = std::move(until);
}

Pause Wait(float seconds) { return {{}, seconds, false, {}}; }

Pause WaitRealTime(float seconds) { return {{}, seconds, true, {}}; }

Pause NextFrame() { return WaitRealTime(0); }

Pause WaitUntil(std::function<bool()> condition) { return {{}, 0, true, std::move(condition)}; }

void RoutineHandle::Stop() {
  if (const auto live = run.lock()) live->stopped = true;
}

bool RoutineHandle::IsRunning() const {
  const auto live = run.lock();
  return live && RoutineRunner::IsRunning(*live);
}

RoutineHandle RoutineRunner::Start(Component& owner, Routine routine) {
  const auto run =
      std::make_shared<RoutineRun>(RoutineRun{std::move(routine), owner, owner.routineEpoch});
  run->innermost = run->outermost.handle;
  run->innermost.promise().run = run.get();
  runs.push_back(run);
  Resume(*run);
  return RoutineHandle(run);
}

void RoutineRunner::Update() {
  const Engine::Time& now = Engine::Current().time;
  // The count is fixed first, so a routine started during a step is not resumed again in this
  // pass. Indexing survives the reallocation that such a start can cause.
  for (std::size_t i = 0, count = runs.size(); i < count; ++i) {
    RoutineRun& run = *runs[i];
    if (run.deadline.IsDue(now) && IsRunning(run)) Resume(run);
  }
  std::erase_if(runs, [](const auto& run) { return !IsRunning(*run); });
}

bool RoutineRunner::IsRunning(const RoutineRun& run) {
  return !run.stopped && run.owner && run.owner->routineEpoch == run.ownerEpoch;
}

void RoutineRunner::Resume(RoutineRun& run) {
  try {
    if (run.until && !run.until()) return;
    run.innermost.resume();
    if (!run.outermost.handle.done()) return;
    run.outermost.await_resume();
  } catch (...) {
    LogCurrentException();
  }
  // Reached when the outermost routine is done or something threw, the condition included. The
  // early returns above keep the run going.
  run.stopped = true;
}
