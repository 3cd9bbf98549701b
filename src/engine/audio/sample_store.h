// Synthesises sounds on a thread of its own, so that no frame waits for one. Effects are all made
// ahead, and whatever is asked for goes to the front of the queue. A tune is as large as seventy
// effects, so it is made only when asked for.
#pragma once

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/audio/sound_book.h"

class SampleStore {
 public:
  explicit SampleStore(SoundBook& book);

  // Null until that take is ready, and for an unknown name. The samples last until forgotten.
  const std::vector<float>* Find(std::string_view name, std::size_t take = 0);
  // Frees the tune, or calls it off if it is not ready yet.
  void ForgetTune(std::string_view name);

 private:
  struct Entry {
    bool IsComplete() const { return takes.size() == static_cast<std::size_t>(recipe.takes); }

    Recipe recipe;
    std::deque<std::vector<float>> takes;  // Those that are ready.
    bool wanted = false;
    std::stop_source making{std::nostopstate};
  };

  void Work(const std::stop_token& stop);
  Entry* NextToMake();

  std::map<std::string, Entry, std::less<>> entries;
  std::mutex mutex;  // Over all of an entry but its recipe.
  std::condition_variable_any news;
  std::jthread worker;
};
