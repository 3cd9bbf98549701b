// Gives each play a process of its own, so that a crash or a hang costs that play only.
#pragma once

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

// Runs `play(0)` to `play(count - 1)`, `jobs` at a time. The result of one that dies, or is still
// running after `seconds`, is all zeros.
template <class Play, class Result = std::invoke_result_t<Play, std::size_t>>
  requires std::is_trivially_copyable_v<Result>
std::vector<Result> RunApart(std::size_t count, int jobs, unsigned seconds, Play play) {
  const std::size_t bytes = count * sizeof(Result);
  void* shared = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) throw std::runtime_error("out of memory");
  auto* results = static_cast<Result*>(shared);
  const bool isWatched = isatty(STDERR_FILENO) != 0;

  for (std::size_t started = 0, ended = 0; ended < count;) {
    if (started < count && std::cmp_less(started - ended, jobs)) {
      const pid_t child = fork();
      if (child < 0) throw std::runtime_error("cannot start a process");
      if (child == 0) {
        alarm(seconds);
        results[started] = play(started);
        _exit(0);
      }
      ++started;
      continue;
    }
    wait(nullptr);
    ++ended;
    if (isWatched || ended % 100 == 0)
      fmt::print(stderr, "{} of {} plays{}", ended, count, isWatched ? '\r' : '\n');
  }
  std::vector<Result> copies(results, results + count);
  munmap(shared, bytes);
  return copies;
}
