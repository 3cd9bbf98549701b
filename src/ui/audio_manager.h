// The one way in which the game makes a sound. Music and effects each obey their switch in the
// settings. The ids are those of `SoundCommon`; one that names no sound plays nothing.
#pragma once

#include <string_view>

class AudioManager {
 public:
  // With `ignoreAlreadyPlaying`, a sound that is playing is left alone instead of started again.
  static void PlayBGM(std::string_view audioID, bool ignoreAlreadyPlaying = false);
  static void PlayEffect(std::string_view audioID, bool ignoreAlreadyPlaying = false);

  // Stopping works whatever the switches say, or a loop could be left running.
  static void StopEffect(std::string_view audioID);
  static void StopAll();

  // For the length of an advertisement.
  static void PauseAll();
  static void ResumeAll();
};
