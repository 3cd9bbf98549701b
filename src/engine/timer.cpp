/*
 * Keeps the run's timers in order of creation and fires those that are due. StartTimer shares each
 * timer with the Subscription it returns, so ending it there is seen here through the same flag.
 */
#include "engine/timer.h"

#include <memory>
#include <vector>

#include "engine/deadline.h"
#include "engine/frame_steps.h"
#include "engine/run.h"

namespace {

struct Timer : Subscription::State {
  TimerPlan plan;
  Deadline deadline;
  Action action;
};

struct Timers {
  std::vector<std::shared_ptr<Timer>> all;
};

// An interval keeps its rhythm, but does not make up for ticks that a long frame swallowed.
void Rearm(Timer& timer, const Engine::Time& now) {
  // With one-second ticks due at 10, a frame at 10.3 sets the next to 11. A frame at 12.5 finds 11
  // due as well, so counting restarts from now.
  timer.deadline.time += timer.plan.seconds;
  if (timer.deadline.IsDue(now)) {
    timer.deadline = Deadline::In(timer.plan.seconds, timer.plan.realTime);
  }
}

}  // namespace

Subscription StartTimer(TimerPlan plan, Action action) {
  const auto timer = std::make_shared<Timer>(
      Timer{{}, plan, Deadline::In(plan.seconds, plan.realTime), std::move(action)});
  RunState<Timers>().all.push_back(timer);
  return Subscription(timer);
}

void UpdateTimers() {
  const Engine::Time& now = Engine::Current().time;
  auto& timers = RunState<Timers>().all;
  // Actions may start timers; the fixed count leaves those for the next frame.
  for (std::size_t i = 0, count = timers.size(); i < count; ++i) {
    Timer& timer = *timers[i];
    if (timer.ended || !timer.deadline.IsDue(now)) continue;
    if (timer.plan.repeats) {
      Rearm(timer, now);
    } else {
      timer.ended = true;
    }
    timer.action();
  }
  std::erase_if(timers, [](const auto& timer) { return timer->ended || !timer->action; });
}
