/*
 * Takes steps off the queue one at a time; each kind of step leads back to DoSequence when it
 * ends, which keeps the chain going.
 */
#include "core/do_sequencer.h"

#include "engine/timer.h"

void DoSequencer::Add(DoBase step) { queue.push_back(std::move(step)); }

void DoSequencer::StartSequence(Action onFinished) {
  OnSequenceFinished = std::move(onFinished);
  DoSequence();
}

void DoSequencer::DoSequence() {
  if (queue.empty()) {
    OnSequenceFinished();
    return;
  }
  // Taken off the queue before it runs, so its action can call Add or Clear without destroying the
  // running step.
  const DoBase step = std::move(queue.front());
  queue.pop_front();
  std::visit([this](const auto& kind) { Do(kind); }, step);
}

void DoSequencer::Clear() { queue.clear(); }

void DoSequencer::Do(const DoInstant& step) {
  step.action();
  DoSequence();
}

void DoSequencer::Do(const DoDelay& step) { After(this, step.duration, &DoSequencer::DoSequence); }

void DoSequencer::Do(const DoWait& step) { step.action({this, &DoSequencer::DoSequence}); }
