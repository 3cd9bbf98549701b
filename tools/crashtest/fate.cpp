/*
 * Arranges for the process to be killed by SIGKILL, which no handler or destructor can soften, and
 * returns while the game runs on. The kill comes at a given change in the folder or, failing that,
 * within two milliseconds.
 */
#include "fate.h"

#include <fcntl.h>

#include <atomic>
#include <csignal>
#include <ctime>

#include "engine/random.h"

namespace {

constexpr int kLongestFrameNanoseconds = 2'000'000;

// Only a global can be reached from a signal handler.
std::atomic<int> writesLeft;

// False where the kernel cannot watch a folder.
bool DieAfterWrites(const std::filesystem::path& folder, int writes) {
  writesLeft = writes;
  // Real-time signals queue up, so two quick changes count as two.
  std::signal(SIGRTMIN, [](int) {
    if (--writesLeft == 0) std::raise(SIGKILL);
  });
  // Stays open, because closing it would end the watch.
  const int watched = open(folder.c_str(), O_RDONLY);
  return fcntl(watched, F_SETSIG, SIGRTMIN) == 0 &&
         fcntl(watched, F_NOTIFY, DN_MODIFY | DN_CREATE | DN_RENAME | DN_MULTISHOT) == 0;
}

void DieIn(int nanoseconds) {
  sigevent event{};
  event.sigev_notify = SIGEV_SIGNAL;
  event.sigev_signo = SIGKILL;
  timer_t timer{};
  const itimerspec delay{.it_interval = {}, .it_value = {0, nanoseconds}};
  if (timer_create(CLOCK_MONOTONIC, &event, &timer) != 0) std::raise(SIGKILL);
  timer_settime(timer, 0, &delay, nullptr);
}

}  // namespace

void Doom(const Fate& fate, const std::filesystem::path& folder) {
  if (fate.writes > 0 && DieAfterWrites(folder, fate.writes)) return;
  DieIn(Random(fate.seed).Int(1, kLongestFrameNanoseconds));
}
