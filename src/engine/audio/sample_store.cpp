#include "engine/audio/sample_store.h"

#include <utility>

#include "engine/audio/synthesiser.h"

SampleStore::SampleStore(SoundBook& book) {
  for (const std::string& name : book.Names()) {
    if (const Recipe* recipe = book.Find(name)) entries[name].recipe = *recipe;
  }
  worker = std::jthread([this](const std::stop_token& stop) { Work(stop); });
}

SampleStore::~SampleStore() {
  worker.request_stop();
  news.release();
}

const std::vector<float>* SampleStore::Find(std::string_view name) {
  const auto found = entries.find(name);
  if (found == entries.end()) return nullptr;
  Entry& entry = found->second;
  if (!entry.wanted.exchange(true)) news.release();
  return entry.ready ? &entry.samples : nullptr;
}

void SampleStore::ForgetOtherTunes(std::string_view kept) {
  for (auto& [name, entry] : entries) {
    if (name == kept || !entry.recipe.IsTune() || !entry.ready) continue;
    entry.samples = std::vector<float>();
    entry.wanted = false;
    entry.ready = false;
  }
}

void SampleStore::Work(const std::stop_token& stop) {
  while (!stop.stop_requested()) {
    if (Entry* entry = NextToMake()) {
      entry->samples = Synthesise(entry->recipe);
      entry->ready = true;
    } else {
      news.acquire();
    }
  }
}

// Among equals the shortest, since an effect cannot wait and music can.
SampleStore::Entry* SampleStore::NextToMake() {
  const auto rank = [](const Entry& entry) {
    return std::pair(!entry.wanted, entry.recipe.seconds);
  };
  Entry* next = nullptr;
  for (auto& [name, entry] : entries) {
    if (entry.ready || (entry.recipe.IsTune() && !entry.wanted)) continue;
    if (!next || rank(entry) < rank(*next)) next = &entry;
  }
  return next;
}
