// Doing something later, or again and again.
//
//   After(this, 0.5f, [this] { isFlag = false; });
//   Every(this, 1, &LifeManager::Tick);
//
// A timer counts from the call and fires no sooner than the next frame; timers that are due in
// one frame fire in the order of their creation. A timer ends with its owner's destruction, not
// when the owner is hidden or returned to a pool.
#pragma once

#include <utility>

#include "engine/callback.h"

struct TimerPlan {
  float seconds = 0;
  bool repeats = false;
  bool realTime = false;
};

Subscription StartTimer(TimerPlan plan, Action action);

template <class Who, class What>
Subscription After(const Who& owner, float seconds, What function) {
  return StartTimer({.seconds = seconds}, Action(owner, std::move(function)));
}

template <class Who, class What>
Subscription AfterRealTime(const Who& owner, float seconds, What function) {
  return StartTimer({.seconds = seconds, .realTime = true}, Action(owner, std::move(function)));
}

template <class Who, class What>
Subscription Every(const Who& owner, float seconds, What function) {
  return StartTimer({.seconds = seconds, .repeats = true}, Action(owner, std::move(function)));
}

template <class Who, class What>
Subscription EveryRealTime(const Who& owner, float seconds, What function) {
  return StartTimer({.seconds = seconds, .repeats = true, .realTime = true},
                    Action(owner, std::move(function)));
}

template <class Who, class What>
Subscription EveryFrame(const Who& owner, What function) {
  return EveryRealTime(owner, 0, std::move(function));
}

// Samples a value once a frame and reports only a change, so of several values set in one frame
// only the last is seen. The value that it has now is not reported.
template <class Who, class Sample, class What>
Subscription Watch(const Who& owner, Sample sample, What onChange) {
  auto last = sample();
  Callback<decltype(last)> report(owner, std::move(onChange));
  return EveryFrame(owner, [sample = std::move(sample), last, report]() mutable {
    auto now = sample();
    if (now == last) return;
    last = now;
    report(std::move(now));
  });
}
