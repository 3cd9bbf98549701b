// A sound as a list of notes, read from the notation that assets/sounds/README.md describes.
#pragma once

#include <string_view>
#include <vector>

struct Instrument;

struct Recipe {
  struct Note {
    const Instrument* instrument = nullptr;
    float start = 0;  // Seconds.
    float length = 0;
    float fromHertz = 0;
    float toHertz = 0;
    float volume = 1;
  };

  // Throws std::runtime_error, naming the word that it cannot read.
  static Recipe Parse(std::string_view text);

  bool IsTune() const { return isMusic && loops; }
  // The same sound at a slightly different pitch. Take 0 is as written.
  Recipe Take(int number) const;

  std::vector<Note> notes;
  float seconds = 0;  // Until the last note ends, or the loop comes round.
  bool isMusic = false;
  bool loops = false;
  float level = 1;  // Against the loudness that all sounds are brought to.
  float room = 0;   // How much it reverberates.
  int takes = 1;    // An effect's plays go through so many pitches in turn.
};
