// Synthesises sounds on a thread of its own, so that no frame waits for one. Effects are all made
// ahead, and whatever is asked for goes to the front of the queue. A tune is as large as fifty
// effects, so it is made only when asked for.
#pragma once

#include <atomic>
#include <map>
#include <semaphore>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/audio/sound_book.h"

class SampleStore {
 public:
  explicit SampleStore(SoundBook& book);
  ~SampleStore();

  // Null until the sound is ready, and for an unknown name. The samples last until forgotten.
  const std::vector<float>* Find(std::string_view name);
  // Frees every tune that is ready, except this one.
  void ForgetOtherTunes(std::string_view kept);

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
  std::counting_semaphore<> news{0};
  std::jthread worker;
};
