// Runs a queue of steps one after another: things done at once, pauses, and waits that somebody
// else ends. For sequences that are put together as the game goes; a fixed one reads better as a
// routine.
#pragma once

#include <deque>
#include <variant>

#include "engine/callback.h"
#include "engine/component.h"

struct DoInstant {
  Action action;
};

struct DoDelay {
  float duration = 0;
};

// The sequence stays at this step until the action calls the completion that it is handed.
struct DoWait {
  Callback<Action> action;
};

using DoBase = std::variant<DoInstant, DoDelay, DoWait>;

class DoSequencer final : public Component {
 public:
  void Add(DoBase step);
  // `onFinished` is called each time the queue runs empty.
  void StartSequence(Action onFinished);
  void DoSequence();
  // A step that is under way still ends, and then reports the end of the sequence.
  void Clear();

 private:
  void Do(const DoInstant& step);
  void Do(const DoDelay& step);
  void Do(const DoWait& step);

  std::deque<DoBase> queue;
  Action OnSequenceFinished;
};
