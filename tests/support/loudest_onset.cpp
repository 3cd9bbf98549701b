/*
 * Finds the steepest rise in a sound's power by comparing two adjoining windows, each a twentieth
 * of a second long, in steps of a hundredth.
 */
#include "support/loudest_onset.h"

#include <numeric>

#include "engine/audio/sound_book.h"
#include "engine/audio/synthesiser.h"

double LoudestOnset(std::string_view sound) {
  constexpr int kWindow = kSampleRate / 20, kStep = kSampleRate / 100;
  std::vector<float> samples(kWindow);  // The silence before it.
  const std::vector<float> body = Synthesise(*SoundBook().Find(sound));
  samples.insert(samples.end(), body.begin(), body.end());
  const auto power = [&](int from) {
    const float* first = samples.data() + from;
    return std::inner_product(first, first + kWindow, first, 0.f);
  };
  int onset = 0;
  float steepest = 0;
  for (int start = 0; start + 2 * kWindow <= std::ssize(samples); start += kStep) {
    const float rise = power(start + kWindow) - power(start);
    if (rise <= steepest) continue;
    steepest = rise;
    onset = start;
  }
  // The silence in front is exactly one window long, so `start` in the padded samples is also
  // where the louder window begins in the sound itself.
  return static_cast<double>(onset) / kSampleRate;
}
