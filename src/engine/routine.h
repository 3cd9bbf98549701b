// Timed behaviour that reads top to bottom.
//
//   Routine GiftBox::Open(Ref<Gift> gift) {
//     animator->Play("Open");
//     co_await Wait(kLidOpens);
//     if (gift) co_await gift->FlyTo(counter);
//   }
//
// Start one with Component::StartRoutine, or await it from another. Every wait lasts at least
// until the next frame. Routines take their arguments by value and are never capturing lambdas.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

struct RoutineRun;

class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  struct ReturnToCaller : std::suspend_always {
    std::coroutine_handle<> await_suspend(Handle finished) const noexcept;
  };

  struct promise_type {
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    ReturnToCaller final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { failure = std::current_exception(); }

    RoutineRun* run = nullptr;
    Handle caller;
    std::exception_ptr failure;
  };

  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine();

  bool await_ready() const { return false; }
  std::coroutine_handle<> await_suspend(Handle caller) const;
  void await_resume() const;

 private:
  friend class RoutineRunner;
  explicit Routine(Handle handle) : handle(handle) {}

  Handle handle;
};

// What a routine waits for; made by the functions below.
struct [[nodiscard]] Pause : std::suspend_always {
  void await_suspend(Routine::Handle waiting);

  float seconds = 0;
  bool realTime = false;
  std::function<bool()> until;
};

Pause Wait(float seconds);
// Also runs out while game time stands still.
Pause WaitRealTime(float seconds);
Pause NextFrame();
// Asks once a frame, from the next frame on.
Pause WaitUntil(std::function<bool()> condition);

// Stopping a routine that has ended is harmless. One that stops itself runs on to its next wait.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::weak_ptr<RoutineRun> run) : run(std::move(run)) {}

  void Stop();
  bool IsRunning() const;

 private:
  std::weak_ptr<RoutineRun> run;
};
