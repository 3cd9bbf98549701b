/*
 * Mixes a recipe's notes into one buffer and then finishes the buffer as a whole. AddNote picks an
 * oscillator for each partial of a tone, or filtered noise, and Play runs that source under the
 * envelope from Gain and the slide from Pitch. The finishing steps depend on their order: echoes
 * come first so that a loop can carry them over to its start, and loudness comes last because both
 * earlier steps change the peak.
 */
#include "engine/audio/synthesiser.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

#include "engine/audio/instrument.h"
#include "engine/geometry.h"

namespace {

constexpr float kEffectLoudness = 0.15f;
constexpr float kMusicLoudness = 0.11f;
constexpr float kHighestPeak = 0.7f;

// Pitch and envelope change this many samples at a time, gliding in between.
constexpr int kBlock = 32;
constexpr float kHighestHertz = 12000;
constexpr float kReleaseSeconds = 0.05f;
constexpr float kDecayOverLength = 4.5f;
// About eleven rounds of the longest echo line, after which a feedback of 0.62 leaves some 0.5%.
constexpr float kRoomSeconds = 0.7f;

std::size_t Samples(float seconds) { return std::lround(seconds * kSampleRate); }

// Of a phase from 0 to 1. Within 0.1%, and several times as fast as std::sin.
float Sine(float phase) {
  // The parabola alone is too full between its zeros and peaks, and the second factor corrects it.
  // At phase 1/12 it gives 0.556, times 0.9 is 0.5, the sine of 30 degrees.
  const float x = 1 - 2 * phase;
  const float parabola = 4 * x * (1 - std::abs(x));
  return parabola * (0.775f + 0.225f * std::abs(parabola));
}

// A held note sounds at full length and fades out after it, while the other envelopes end within
// the length.
float Duration(const Recipe::Note& note) {
  return note.length +
         (note.instrument->envelope == Instrument::Envelope::Held ? kReleaseSeconds : 0);
}

// Zero at both ends of the note, whatever its shape.
float Gain(const Recipe::Note& note, float time, float damping) {
  const float share = Clamp01(time / note.length);
  // Short notes fade over a third of their length: a struck note of 0.09 s starts its release at
  // 0.06 s.
  const float release = std::min(kReleaseSeconds, note.length / 3);
  const float gain = note.volume * Clamp01(time / note.instrument->attack) *
                     Clamp01((Duration(note) - time) / release);
  switch (note.instrument->envelope) {
    case Instrument::Envelope::Struck:
      // Falls to about 1% by the end of the note however long it is, and sooner for a damped
      // partial.
      return gain * std::exp(-kDecayOverLength * share * (1 + damping));
    case Instrument::Envelope::Held:
      // Damping works by seconds here, not by share, so an undamped partial only sags by 30% over
      // the note.
      return gain * (1 - 0.3f * share) * std::exp(-kDecayOverLength * time * damping);
    case Instrument::Envelope::Swell:
      // Half a sine wave, which the power skews so that it peaks about 37% of the way through.
      return gain * Sine(std::pow(share, 0.7f) / 2);
  }
  return 0;
}

// Slides by equal ratios in equal times, as the ear hears pitch: from 200 to 800 Hz, the halfway
// point is 400.
float Pitch(const Recipe::Note& note, float time) {
  const Instrument& instrument = *note.instrument;
  return note.fromHertz * std::pow(note.toHertz / note.fromHertz, Clamp01(time / note.length)) *
         (1 + instrument.vibrato * Sine(std::fmod(time * instrument.vibratoRate, 1.f)));
}

// Adds `source.Next()` to `out` under the note's envelope, retuning it as the note slides.
template <class Source>
void Play(const Recipe::Note& note, Instrument::Partial partial, Source source,
          std::span<float> out) {
  float gain = 0;
  for (std::size_t first = 0; first < out.size(); first += kBlock) {
    // The end of the block, because the gain glides from where it is now to the target there.
    // Starting from 0, the first block fades in without a click.
    const float time = static_cast<float>(first + kBlock) / kSampleRate;
    const float hertz = Pitch(note, time) * partial.ratio;
    // A partial that slides too high fades out over a block instead of being cut off, well before
    // half the sample rate, where it would fold back as a false lower tone.
    const float target = hertz < kHighestHertz ? Gain(note, time, partial.damping) : 0;
    const float glide = (target * partial.strength - gain) / kBlock;
    source.Tune(std::min(hertz, kHighestHertz));
    const std::size_t end = std::min(first + kBlock, out.size());
    for (std::size_t i = first; i < end; ++i, gain += glide) out[i] += source.Next() * gain;
  }
}

class Oscillator {
 public:
  void Tune(float hertz) { step = hertz / kSampleRate; }
  float Next() {
    phase += step;
    // One subtraction is enough, since Play caps the pitch at 12000 Hz and a step is then at most
    // 0.27.
    if (phase >= 1) phase -= 1;
    return Sine(phase);
  }

 private:
  float phase = 0;
  float step = 0;
};

// White noise through a state-variable filter.
class Noise {
 public:
  Noise(bool keepsLows, std::uint32_t seed) : keepsLows(keepsLows), state(seed) {}

  void Tune(float hertz) {
    constexpr float kHighestStable = 7500;
    // The filter's coefficient, about 0.063 at 441 Hz, where the make-up gain comes to about 4.8.
    // Next is silent until this has run, because the gain starts at 0.
    frequency = 2 * std::sin(kPi * std::min(hertz, kHighestStable) / kSampleRate);
    // A low band holds less of the noise's power.
    makeUp = 1.2f / std::sqrt(frequency);
  }

  float Next() {
    constexpr float kDamping = 0.7f;
    // Wraps at 32 bits by design. The upper 24 bits are then scaled to run from -1 to just below
    // 1.
    state = state * 1664525 + 1013904223;
    const float white = static_cast<float>(state >> 8) / (1 << 23) - 1;
    low += frequency * band;
    band += frequency * (white - low - kDamping * band);
    return (keepsLows ? low : band) * makeUp;
  }

 private:
  bool keepsLows;
  std::uint32_t state;
  float frequency = 0, makeUp = 0, low = 0, band = 0;
};

void AddNote(const Recipe::Note& note, std::span<float> samples) {
  const std::size_t first = Samples(note.start);
  // Start and duration are rounded separately and can together pass the end of the buffer by a
  // sample, so the span is cut to fit.
  const auto out =
      samples.subspan(first, std::min(Samples(Duration(note)), samples.size() - first));
  const Instrument& instrument = *note.instrument;
  if (instrument.source != Instrument::Source::Tone) {
    // Seeded with the starting sample, so a recipe sounds the same each time it is made, while
    // notes that start at different samples get different noise.
    return Play(note, {1, 1}, Noise(instrument.source == Instrument::Source::Rumble, first), out);
  }
  for (const Instrument::Partial& partial : instrument.partials) {
    if (partial.strength > 0) Play(note, partial, Oscillator(), out);
  }
}

// Echoes that feed back on themselves at lengths with no common measure, duller each time round.
void Reverberate(std::vector<float>& samples, float amount) {
  constexpr std::array<std::size_t, 6> kDelays{1217, 1493, 1789, 2053, 2399, 2741};
  constexpr float kFeedback = 0.62f, kDulling = 0.4f;
  struct Loop {
    std::vector<float> line;
    std::size_t at = 0;
    float echo = 0;
  };
  std::vector<Loop> loops;
  for (const std::size_t delay : kDelays) loops.push_back({std::vector<float>(delay)});
  for (float& sample : samples) {
    // Every loop is fed this and not the growing sum, or the loops would feed one another.
    const float dry = sample;
    for (auto& [line, at, echo] : loops) {
      // The slot holds what was written one full delay ago. Moving only 60% of the way towards it
      // smooths the echo, which takes off more treble on each round.
      echo += (line[at] - echo) * (1 - kDulling);
      line[at] = dry + echo * kFeedback;
      sample += echo * amount / 3;
      if (++at == line.size()) at = 0;
    }
  }
}

void WrapAround(std::vector<float>& samples, std::size_t length) {
  // A tail longer than the loop goes round more than once: with a length of 100, sample 250 is
  // added to sample 50.
  for (std::size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
  samples.resize(length);
}

void SetLoudness(std::span<float> samples, float loudness) {
  float peak = 0;
  for (const float sample : samples) peak = std::max(peak, std::abs(sample));
  if (peak == 0) return;
  // The peak limit wins over the loudness. A sound at 0.05 with a peak of 0.5 would need a gain of
  // 3 to reach 0.15, but gets 1.4.
  const float gain = std::min(loudness / Loudness(samples), kHighestPeak / peak);
  for (float& sample : samples) sample *= gain;
}

}  // namespace

std::vector<float> Synthesise(const Recipe& recipe, const std::stop_token& calledOff) {
  float seconds = recipe.seconds;
  for (const Recipe::Note& note : recipe.notes) {
    // A held note's release can run past the recipe's own end, and a loop needs that tail for
    // WrapAround.
    seconds = std::max(seconds, note.start + Duration(note));
  }
  std::vector<float> samples(Samples(seconds + (recipe.room > 0 ? kRoomSeconds : 0)));
  if (samples.empty()) return samples;
  for (const Recipe::Note& note : recipe.notes) {
    if (calledOff.stop_requested()) return {};
    AddNote(note, samples);
  }
  if (recipe.room > 0) Reverberate(samples, recipe.room);
  if (recipe.loops) WrapAround(samples, Samples(recipe.seconds));
  SetLoudness(samples, recipe.level * (recipe.isMusic ? kMusicLoudness : kEffectLoudness));
  return samples;
}

float Loudness(std::span<const float> samples) {
  // The sum of squares slides along with the window. It is divided by the full window even for a
  // shorter sound, so a steady 0.2 lasting 0.05 s counts as 0.14.
  constexpr std::size_t kWindow = kSampleRate / 10;
  double power = 0, loudest = 0;
  for (std::size_t i = 0; i < samples.size(); ++i) {
    power += samples[i] * samples[i];
    if (i >= kWindow) power -= samples[i - kWindow] * samples[i - kWindow];
    loudest = std::max(loudest, power);
  }
  return static_cast<float>(std::sqrt(loudest / kWindow));
}
