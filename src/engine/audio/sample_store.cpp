#include "engine/audio/sample_store.h"

#include <utility>

#include "engine/audio/synthesiser.h"

SampleStore::SampleStore(SoundBook& book) {
  for (const std::string& name : book.Names()) {
    if (const Recipe* recipe = book.Find(name)) entries[name].recipe = *recipe;
  }
  worker = std::jthread([this](const std::stop_token& stop) { Work(stop); });
}

const std::vector<float>* SampleStore::Find(std::string_view name) {
  const auto found = entries.find(name);
  if (found == entries.end()) return nullptr;
  Entry& entry = found->second;
  entry.wanted = true;
  return entry.ready ? &entry.samples : nullptr;
}

void SampleStore::Work(const std::stop_token& stop) {
  while (Entry* entry = stop.stop_requested() ? nullptr : NextToMake()) {
    entry->samples = Synthesise(entry->recipe);
    entry->ready = true;
  }
}

// Among equals the shortest, since an effect cannot wait and music can.
SampleStore::Entry* SampleStore::NextToMake() {
  const auto rank = [](const Entry& entry) {
    return std::pair(!entry.wanted, entry.recipe.seconds);
  };
  Entry* next = nullptr;
  for (auto& [name, entry] : entries) {
    if (!entry.ready && (!next || rank(entry) < rank(*next))) next = &entry;
  }
  return next;
}
