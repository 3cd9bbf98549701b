// Plays the sounds of assets/sounds/ by name. Effects overlap; a piece of music replaces the one
// before it. A name without a recipe plays nothing, and is logged as an error. A machine without
// sound provides no `Audio`.
#pragma once

#include <string_view>

#include "engine/object.h"

class Audio : public Object {
 public:
  virtual void Play(std::string_view name) = 0;
  virtual void Stop(std::string_view name) = 0;
  virtual void StopAll() = 0;
  // A paused sound is not playing.
  virtual bool IsPlaying(std::string_view name) = 0;
  // Holds what is playing now. Sounds started later play as usual.
  virtual void PauseAll() = 0;
  virtual void ResumeAll() = 0;
  // Once a frame.
  virtual void Update() {}
};
