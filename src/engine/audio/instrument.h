// The voices that a sound recipe can name.
#pragma once

#include <array>
#include <string_view>

struct Instrument {
  enum class Envelope { Struck, Held, Swell };
  enum class Source { Tone, Hiss, Rumble };

  // An overtone: its frequency and strength against the note's, and how much faster it dies away.
  struct Partial {
    float ratio = 0;
    float strength = 0;
    float damping = 0;
  };

  // Null for an unknown name.
  static const Instrument* Find(std::string_view name);

  std::string_view name;
  Envelope envelope = Envelope::Struck;
  float attack = 0.003f;  // Seconds.
  float ring = 0;         // How long a struck note sounds, unless the recipe says.
  std::array<Partial, 6> partials{};
  float vibrato = 0;  // As a share of the frequency.
  float vibratoRate = 5.5f;
  Source source = Source::Tone;  // Noise is filtered around, or below, the note.
};
