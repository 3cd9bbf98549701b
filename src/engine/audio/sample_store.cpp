/*
 * Fills the entries with takes on a worker thread, while Find hands out those that are ready and
 * marks the entry as wanted. The constructor adds every entry before the worker starts and none
 * come or go later, so looking one up needs no lock. Work lets go of the lock while it
 * synthesises.
 */
#include "engine/audio/sample_store.h"

#include <utility>

#include "engine/audio/synthesiser.h"

SampleStore::SampleStore(SoundBook& book) {
  for (const std::string& name : book.Names()) {
    if (const Recipe* recipe = book.Find(name)) entries[name].recipe = *recipe;
  }
  worker = std::jthread([this](const std::stop_token& stop) { Work(stop); });
}

const std::vector<float>* SampleStore::Find(std::string_view name, std::size_t take) {
  const auto found = entries.find(name);
  if (found == entries.end()) return nullptr;
  Entry& entry = found->second;
  const std::lock_guard lock(mutex);
  if (!std::exchange(entry.wanted, true)) news.notify_one();
  // A deque keeps its elements in place as it grows, so this pointer survives the arrival of later
  // takes.
  return take < entry.takes.size() ? &entry.takes[take] : nullptr;
}

void SampleStore::ForgetTune(std::string_view name) {
  const auto found = entries.find(name);
  if (found == entries.end() || !found->second.recipe.IsTune()) return;
  Entry& entry = found->second;
  const std::lock_guard lock(mutex);
  entry.wanted = false;
  entry.making.request_stop();
  entry.takes.clear();
}

void SampleStore::Work(const std::stop_token& stop) {
  std::unique_lock lock(mutex);
  // The wait can return true after a stop request if work is left, hence the second check.
  while (news.wait(lock, stop, [this] { return NextToMake(); }) && !stop.stop_requested()) {
    Entry& entry = *NextToMake();
    entry.making = {};
    const std::stop_token calledOff = entry.making.get_token();
    const Recipe recipe = entry.recipe.Take(static_cast<int>(entry.takes.size()));
    lock.unlock();
    std::vector<float> samples = Synthesise(recipe, calledOff);
    lock.lock();
    // ForgetTune may have run meanwhile, and these samples must not bring the tune back.
    if (!calledOff.stop_requested()) entry.takes.push_back(std::move(samples));
  }
}

// Among equals the shortest, since an effect cannot wait and music can.
SampleStore::Entry* SampleStore::NextToMake() {
  // False sorts before true, so a wanted 60 s tune goes before an unwanted 0.2 s effect.
  const auto rank = [](const Entry& entry) {
    return std::pair(!entry.wanted, entry.recipe.seconds);
  };
  Entry* next = nullptr;
  for (auto& [name, entry] : entries) {
    if (entry.IsComplete() || (entry.recipe.IsTune() && !entry.wanted)) continue;
    if (!next || rank(entry) < rank(*next)) next = &entry;
  }
  return next;
}
