// Sound for a game without speakers: it keeps a list of what was played, and knows what would
// still be playing by the game's own clock.
#pragma once

#include <string>
#include <vector>

#include "engine/audio/audio.h"
#include "engine/audio/sound_book.h"

class RecordingAudio final : public Audio {
 public:
  void Play(std::string_view name) override;
  void Stop(std::string_view name) override;
  void StopAll() override { voices.clear(); }
  bool IsPlaying(std::string_view name) override;
  void PauseAll() override;
  void ResumeAll() override;

  // In order, known names or not.
  std::vector<std::string> played;

 private:
  struct Voice {
    const Recipe* recipe = nullptr;
    double endsAt = 0;
    bool paused = false;
  };

  SoundBook book;
  std::vector<Voice> voices;
};
