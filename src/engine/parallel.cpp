/*
 * Runs indexed work on up to eight threads, which draw their indices from one atomic counter.
 */
#include "engine/parallel.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>
#include <vector>

void ParallelFor(std::size_t count, const std::function<void(std::size_t)>& work) {
  constexpr std::size_t kMostThreads = 8;
  std::atomic<std::size_t> next = 0;
  const auto takeWork = [&] {
    for (std::size_t index = next++; index < count; index = next++) work(index);
  };
  const std::size_t threads =
      std::min<std::size_t>({count, std::thread::hardware_concurrency(), kMostThreads});
  std::vector<std::future<void>> others;
  for (std::size_t i = 1; i < threads; ++i)
    others.push_back(std::async(std::launch::async, takeWork));
  // The caller works too, so everything still runs here when hardware_concurrency gives 0 and no
  // helper starts.
  takeWork();
  for (std::future<void>& other : others) other.get();
}
