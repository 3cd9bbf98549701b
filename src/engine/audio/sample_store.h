// Synthesises every sound on a thread of its own, so that no frame waits for one. Whatever is asked
// for goes to the front of the queue.
#pragma once

#include <atomic>
#include <map>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/audio/sound_book.h"

class SampleStore {
 public:
  explicit SampleStore(SoundBook& book);

  // Null until the sound is ready, and for an unknown name. The samples last as long as the store.
  const std::vector<float>* Find(std::string_view name);

 private:
  struct Entry {
    Recipe recipe;
    std::vector<float> samples;  // The worker's until `ready`.
    std::atomic<bool> wanted = false;
    std::atomic<bool> ready = false;
  };

  void Work(const std::stop_token& stop);
  Entry* NextToMake();

  std::map<std::string, Entry, std::less<>> entries;
  std::jthread worker;
};
