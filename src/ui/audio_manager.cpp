/*
 * Passes requests on to the Audio service, and does nothing when there is none.
 */
#include "ui/audio_manager.h"

#include "core/game_global_data.h"
#include "engine/audio/audio.h"
#include "engine/run.h"

namespace {

// Without ignoreAlreadyPlaying, a sound goes to Audio even while it is playing.
void Play(std::string_view audioID, bool ignoreAlreadyPlaying) {
  Audio* audio = FindService<Audio>();
  if (audio && !(ignoreAlreadyPlaying && audio->IsPlaying(audioID))) audio->Play(audioID);
}

}  // namespace

// The switch is read only when a start is asked for; music already playing has to be stopped
// separately.
void AudioManager::PlayBGM(std::string_view audioID, bool ignoreAlreadyPlaying) {
  if (Globals().isBGM) Play(audioID, ignoreAlreadyPlaying);
}

void AudioManager::PlayEffect(std::string_view audioID, bool ignoreAlreadyPlaying) {
  if (Globals().isEffect) Play(audioID, ignoreAlreadyPlaying);
}

void AudioManager::StopEffect(std::string_view audioID) {
  if (Audio* audio = FindService<Audio>()) audio->Stop(audioID);
}

void AudioManager::StopAll() {
  if (Audio* audio = FindService<Audio>()) audio->StopAll();
}

void AudioManager::PauseAll() {
  if (Audio* audio = FindService<Audio>()) audio->PauseAll();
}

void AudioManager::ResumeAll() {
  if (Audio* audio = FindService<Audio>()) audio->ResumeAll();
}
