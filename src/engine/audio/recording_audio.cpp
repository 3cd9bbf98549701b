/*
 * Models playback as a list of voices, each holding a recipe and the moment by RealTime at which
 * it would end. Voices are matched by the recipe pointer that the book hands out, not by name.
 */
#include "engine/audio/recording_audio.h"

#include <algorithm>
#include <limits>

#include "engine/clock.h"

void RecordingAudio::Play(std::string_view name) {
  played.emplace_back(name);
  const Recipe* recipe = book.Find(name);
  if (!recipe) return;
  // A sound replaces its own earlier voice, and music also replaces whatever music was on.
  std::erase_if(voices, [recipe](const Voice& voice) {
    return voice.recipe == recipe || (recipe->isMusic && voice.recipe->isMusic);
  });
  const double seconds = recipe->loops ? std::numeric_limits<double>::infinity() : recipe->seconds;
  voices.push_back({recipe, RealTime() + seconds});
}

void RecordingAudio::Stop(std::string_view name) {
  // An unknown name finds null, which no voice holds, so nothing is erased.
  std::erase_if(voices, [recipe = book.Find(name)](const Voice& v) { return v.recipe == recipe; });
}

bool RecordingAudio::IsPlaying(std::string_view name) {
  const auto voice = std::ranges::find(voices, book.Find(name), &Voice::recipe);
  return voice != voices.end() && !voice->paused && RealTime() < voice->endsAt;
}

void RecordingAudio::PauseAll() {
  for (Voice& voice : voices) voice.paused = true;
}

void RecordingAudio::ResumeAll() {
  for (Voice& voice : voices) voice.paused = false;
}
