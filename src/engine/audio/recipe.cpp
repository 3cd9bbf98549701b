/*
 * Turns the text of a sound recipe into a list of notes with times in seconds and pitches in
 * hertz. Reader takes the text line by line: a `sound` line sets tempo and bar, `chords` lines add
 * chords, and other lines name an instrument and its notes. Notes are worked out as their line is
 * read, so the settings and chords that a voice relies on must stand above it. Anything unreadable
 * throws through Refuse, so no half-read recipe comes out.
 */
#include "engine/audio/recipe.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include <string>

#include "engine/audio/instrument.h"
#include "engine/strings.h"

namespace {

constexpr int kOctave = 12;
constexpr int kConcertA = 57;  // Semitones above C0.
constexpr float kConcertHertz = 440;

[[noreturn]] void Refuse(std::string_view word) {
  throw std::runtime_error(fmt::format("cannot read '{}'", word));
}

float Number(std::string_view word) {
  const auto number = ParseFloat(word);
  if (!number) Refuse(word);
  return *number;
}

float Hertz(float semitones) {
  return kConcertHertz * std::exp2((semitones - kConcertA) / kOctave);
}

// Takes "C", "F#" or "Bb" off the front, and answers its semitones above C.
int TakeNoteName(std::string_view& word) {
  // A letter's place in this string is its number of semitones above C: D is at 2, F at 5, B at
  // 11. An empty word would be found at 0, hence the separate test below.
  const std::size_t natural = std::string_view("C D EF G A B").find(word.substr(0, 1));
  if (word.empty() || natural == word.npos) Refuse(word);
  word.remove_prefix(1);
  // The difference of the two tests is 1 for a sharp, -1 for a flat and 0 for neither.
  const int accidental = word.starts_with('#') - word.starts_with('b');
  word.remove_prefix(std::abs(accidental));
  return static_cast<int>(natural) + accidental;
}

int Semitones(std::string_view note) {
  // The name is cut off first, so the octave is what remains: "Bb3" gives 10 + 36 = 46.
  const int name = TakeNoteName(note);
  return name + kOctave * static_cast<int>(Number(note));
}

struct Chord {
  // `root` is declared before `isMinor` and so is initialised first; by then its letters are gone,
  // and only "m" or nothing may be left.
  explicit Chord(std::string_view word) : root(TakeNoteName(word)), isMinor(word == "m") {
    if (!isMinor && !word.empty()) Refuse(word);
  }

  // Counted from the first root that is not below `floor`.
  int Tone(std::string_view degree, int floor) const {
    const int third = isMinor ? 3 : 4;
    const std::map<std::string_view, int> tones{
        {"1", 0}, {"3", third}, {"5", 7}, {"8", kOctave}, {"10", kOctave + third}};
    if (!tones.contains(degree)) Refuse(degree);
    // From a floor of G3 (43), a C chord has its root 5 semitones up, at 48. The added octave
    // keeps the remainder from going negative for a root of Cb, which is -1.
    return floor + (root + kOctave - floor % kOctave) % kOctave + tones.at(degree);
  }

  int root;
  bool isMinor;
};

// A line's first word, its plain words, and its name=value settings.
class Line {
 public:
  explicit Line(std::string_view text) {
    for (std::string& word : SplitNonEmpty(text, ' ')) {
      if (const std::size_t equals = word.find('='); equals != word.npos) {
        settings[word.substr(0, equals)] = word.substr(equals + 1);
      } else if (head.empty()) {
        head = std::move(word);
      } else if (word != "|") {
        words.push_back(std::move(word));
      }
    }
  }

  std::string TakeWord(const std::string& name) {
    // Taking a setting removes it, so whatever is left when RefuseLeftovers runs is a name that
    // nothing asked for, such as a misspelt one.
    auto setting = settings.extract(name);
    return setting ? std::move(setting.mapped()) : "";
  }

  float Take(const std::string& name, float otherwise) {
    const std::string value = TakeWord(name);
    return value.empty() ? otherwise : Number(value);
  }

  void RefuseLeftovers() const {
    if (!settings.empty()) Refuse(settings.begin()->first);
  }

  std::string head;
  std::vector<std::string> words;

 private:
  std::map<std::string, std::string> settings;
};

// One line of notes. Times are in beats.
struct Voice {
  explicit Voice(Line& line)
      : instrument(Instrument::Find(line.head)),
        at(line.Take("at", 0)),
        step(line.Take("step", 0.1f)),
        length(line.Take("len", 0)),
        volume(line.Take("vol", 1)),
        transposition(std::exp2(line.Take("up", 0) / kOctave)),
        times(line.Take("times", 1)),
        over(line.TakeWord("over")) {
    // ReadVoice takes a remainder by the number of words and may divide by the step, so neither
    // may be zero.
    if (!instrument || line.words.empty() || step <= 0) Refuse(line.head);
  }

  const Instrument* instrument;
  float at, step, length, volume, transposition, times;
  std::string over;
};

class Reader {
 public:
  Recipe Read(std::string_view text) {
    // A line that begins with two spaces and a bar is joined to the one before it.
    for (const std::string& source : SplitNonEmpty(ReplaceAll(text, "\n  |", " "), '\n')) {
      Line line(source);
      if (line.head.empty() || line.head.starts_with('#')) continue;
      if (line.head == "sound") {
        ReadSettings(line);
      } else if (line.head == "chords") {
        for (const std::string& word : line.words) chords.emplace_back(word);
      } else {
        ReadVoice(line);
      }
      line.RefuseLeftovers();
    }
    // A loop over chords lasts whole bars, wherever its last note ends: four chords of 4 beats at
    // tempo 120 make 8 seconds.
    if (recipe.loops && !chords.empty()) recipe.seconds = chords.size() * bar * beat;
    return std::move(recipe);
  }

 private:
  void ReadSettings(Line& line) {
    for (const std::string& word : line.words) {
      if (word != "music" && word != "loop") Refuse(word);
      (word == "music" ? recipe.isMusic : recipe.loops) = true;
    }
    beat = 60 / line.Take("tempo", 60);
    bar = line.Take("bar", bar);
    recipe.level = line.Take("level", 1);
    recipe.room = line.Take("room", 0);
    // Music does not take this setting, so `takes` on a music line is refused as a leftover.
    if (!recipe.isMusic) recipe.takes = std::max(1, static_cast<int>(line.Take("takes", 1)));
  }

  void ReadVoice(Line& line) {
    const Voice voice(line);
    const std::vector<std::string>& words = line.words;
    // Without `over` the words are played `times` times, and a fraction stops partway: 8 words at
    // 2.5 make 20 steps. With it they repeat until the chords run out: four bars of 4 beats at a
    // step of 0.5 make 32.
    const long steps =
        std::lround(voice.over.empty() ? words.size() * voice.times
                                       : (chords.size() * bar - voice.at) / voice.step);
    for (long i = 0; i < steps; ++i) {
      const std::size_t index = i % words.size();
      if (words[index] == "." || words[index] == "-") continue;
      // Each "-" after a note lengthens it by a step, so "C4 - - ." holds for three. The count
      // stops at the end of the words and does not wrap round.
      std::size_t held = 1;
      while (index + held < words.size() && words[index + held] == "-") ++held;
      for (const std::string& pitch : Split(words[index], '+')) {
        AddNote(voice, pitch, voice.at + i * voice.step, held);
      }
    }
  }

  void AddNote(const Voice& voice, const std::string& pitch, float start, std::size_t steps) {
    // "C4>G4" glides from one pitch to the other; without ">" both ends are the same word.
    const std::vector<std::string> ends = Split(pitch, '>');
    Recipe::Note note{.instrument = voice.instrument,
                      .start = start * beat,
                      .length = (voice.length > 0 ? voice.length : steps * voice.step) * beat,
                      .fromHertz = Pitch(voice, ends.front(), start) * voice.transposition,
                      .toHertz = Pitch(voice, ends.back(), start) * voice.transposition,
                      .volume = voice.volume};
    // An instrument with a ring of its own sounds that long, plus the steps it is held beyond the
    // first: a ring of 0.55 held for 3 steps of 0.25 seconds lasts 1.05. A `len` setting overrides
    // this.
    if (voice.length <= 0 && voice.instrument->ring > 0) {
      note.length = voice.instrument->ring + (steps - 1) * voice.step * beat;
    }
    recipe.notes.push_back(note);
    recipe.seconds = std::max(recipe.seconds, note.start + note.length);
  }

  float Pitch(const Voice& voice, const std::string& word, float start) const {
    if (!voice.over.empty()) {
      // The small addition keeps a start that rounding has left just under a bar line from falling
      // into the bar before.
      const Chord& chord = chords[static_cast<std::size_t>(start / bar + 0.001f) % chords.size()];
      return Hertz(chord.Tone(word, Semitones(voice.over)));
    }
    const auto hertz = ParseFloat(word);
    return hertz ? *hertz : Hertz(Semitones(word));
  }

  Recipe recipe;
  std::vector<Chord> chords;
  float beat = 1;  // Seconds.
  float bar = 4;   // Beats.
};

}  // namespace

Recipe Recipe::Parse(std::string_view text) { return Reader().Read(text); }

Recipe Recipe::Take(int number) const {
  // Multiples of the golden ratio keep clear of each other, and most of all of the one before.
  constexpr float kGoldenRatio = 0.618f, kSemitones = 3;
  // The remainder lies between -0.5 and 0.5, so a take shifts by at most 1.5 semitones either way.
  // Take 0 is unchanged; take 1 gives -0.382, about 1.15 semitones down.
  const float pitch = std::exp2(std::remainder(number * kGoldenRatio, 1.f) * kSemitones / kOctave);
  Recipe take = *this;
  for (Note& note : take.notes) {
    note.fromHertz *= pitch;
    note.toHertz *= pitch;
  }
  return take;
}
