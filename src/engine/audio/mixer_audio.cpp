#include "engine/audio/mixer_audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <span>

#include "engine/audio/synthesiser.h"
#include "engine/log.h"

namespace {

constexpr int kBufferSamples = 1024;
constexpr int kFadeMilliseconds = 80;
constexpr int kFadeInSamples = kSampleRate / 100;

// Twenty pieces that burst together are one pop, not one that is twenty times as loud.
constexpr std::chrono::milliseconds kSameMoment{45};
constexpr int kMostOfOneEffect = 4;

// An effect that comes later than this is no longer about what is on the screen.
constexpr std::chrono::milliseconds kTooLate{150};

// Rounds off the peaks of a busy moment instead of letting them clip.
void Limit(void* /*unused*/, Uint8* stream, int bytes) {
  constexpr float kKnee = 0.7f;
  for (float& sample : std::span(reinterpret_cast<float*>(stream), bytes / sizeof(float))) {
    const float over = std::abs(sample) - kKnee;
    if (over <= 0) continue;
    sample = std::copysign(kKnee + (1 - kKnee) * std::tanh(over / (1 - kKnee)), sample);
  }
}

// A tune's end rings on into its beginning, so its first sample is not silent. The mixer's own fade
// rises a buffer at a time, which would only make several steps of one.
void FadeIn(int /*channel*/, void* stream, int bytes, void* samplesFaded) {
  int& count = *static_cast<int*>(samplesFaded);
  for (float& sample : std::span(static_cast<float*>(stream), bytes / sizeof(float))) {
    if (count == kFadeInSamples) return;
    sample *= static_cast<float>(count++) / kFadeInSamples;
  }
}

// The system's sound libraries tell the terminal of every device that they try and do not find.
class HushedTerminal {
 public:
  HushedTerminal() {
    const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (terminal >= 0) dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
  HushedTerminal(const HushedTerminal&) = delete;
  HushedTerminal& operator=(const HushedTerminal&) = delete;
  ~HushedTerminal() {
    dup2(terminal, STDERR_FILENO);
    close(terminal);
  }

 private:
  int terminal = dup(STDERR_FILENO);
};

bool OpenDevice() {
  const HushedTerminal hush;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  if (Mix_OpenAudioDevice(kSampleRate, AUDIO_F32SYS, 1, kBufferSamples, nullptr, 0) == 0)
    return true;
  // Shutting the driver down waits a tenth of a second for its thread, so that is left to the end.
  std::atexit([] { SDL_QuitSubSystem(SDL_INIT_AUDIO); });
  return false;
}

}  // namespace

std::shared_ptr<MixerAudio> MixerAudio::Open() {
  if (!OpenDevice()) {
    LogInfo("[Audio] No sound: {}", SDL_GetError());
    return nullptr;
  }
  Mix_AllocateChannels(kChannels);
  Mix_ReserveChannels(kMusicChannels);
  Mix_SetPostMix(Limit, nullptr);
  return std::shared_ptr<MixerAudio>(new MixerAudio);
}

MixerAudio::~MixerAudio() {
  for (const auto& [recipe, chunk] : chunks) Mix_FreeChunk(chunk);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

template <class Test>
void MixerAudio::StopWhere(Test stops) {
  std::erase_if(waiting, stops);
  for (int channel = 0; channel < kChannels; ++channel) {
    if (!channels[channel].recipe || !stops(channels[channel])) continue;
    channels[channel] = {};
    Mix_Paused(channel) ? Mix_HaltChannel(channel) : Mix_FadeOutChannel(channel, kFadeMilliseconds);
  }
}

void MixerAudio::Play(std::string_view name) {
  const Recipe* recipe = book.Find(name);
  if (!recipe) return;
  if (recipe->isMusic) {
    StopWhere([](const Request& other) { return other.recipe->isMusic; });
    paused = false;
  }
  Request request{std::string(name), recipe, std::chrono::steady_clock::now()};
  if (recipe->IsTune()) {
    std::erase_if(tunes, [recipe](const Request& tune) { return tune.recipe == recipe; });
    tunes.push_back(request);
  }
  if (!TryToStart(request)) waiting.push_back(std::move(request));
}

void MixerAudio::Update() {
  ForgetEarlierTunes();
  if (paused) return;
  std::erase_if(waiting, [this](const Request& request) {
    const bool late = std::chrono::steady_clock::now() - request.askedAt > kTooLate;
    return (late && !request.recipe->isMusic) || TryToStart(request);
  });
}

// False only while the sound is still being synthesised.
bool MixerAudio::TryToStart(const Request& request) {
  const std::vector<float>* samples = store.Find(request.name);
  if (!samples) return false;
  if (!MakeRoomFor(request)) return true;

  Mix_Chunk*& chunk = chunks[request.recipe];
  if (!chunk) {
    chunk = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(const_cast<float*>(samples->data())),
                              samples->size() * sizeof(float));
  }
  constexpr int kAnyFree = -1, kForever = -1;
  int channel = request.recipe->isMusic ? PrepareMusicChannel() : kAnyFree;
  channel = Mix_PlayChannel(channel, chunk, request.recipe->loops ? kForever : 0);
  if (channel < 0) return true;
  Mix_Volume(channel, MIX_MAX_VOLUME);  // A fade that was cut short leaves it lower.
  channels[channel] = request;
  return true;
}

bool MixerAudio::IsOnAMusicChannel(const Mix_Chunk* chunk) {
  for (int channel = 0; channel < kMusicChannels; ++channel) {
    if (Mix_Playing(channel) && Mix_GetChunk(channel) == chunk) return true;
  }
  return false;
}

int MixerAudio::PrepareMusicChannel() {
  const int channel = Mix_Playing(0) ? 1 : 0;
  Mix_HaltChannel(channel);  // Takes its last fade off it.
  samplesFadedIn[channel] = 0;
  Mix_RegisterEffect(channel, FadeIn, nullptr, &samplesFadedIn[channel]);
  return channel;
}

// The latest stays even when it has stopped, since it is the likeliest to be played again.
void MixerAudio::ForgetEarlierTunes() {
  if (tunes.size() < 2) return;
  std::erase_if(tunes, [this, latest = tunes.back().recipe](const Request& tune) {
    if (tune.recipe == latest) return false;
    if (const auto chunk = chunks.find(tune.recipe); chunk != chunks.end()) {
      if (IsOnAMusicChannel(chunk->second)) return false;  // Still fading out.
      Mix_FreeChunk(chunk->second);
      chunks.erase(chunk);
    }
    store.ForgetTune(tune.name);
    return true;
  });
}

bool MixerAudio::MakeRoomFor(const Request& request) {
  int count = 0;
  Moment oldest = Moment::max();
  for (int channel = 0; channel < kChannels; ++channel) {
    if (!Sounds(channel, request.recipe)) continue;
    if (request.askedAt - channels[channel].askedAt < kSameMoment) return false;
    oldest = std::min(oldest, channels[channel].askedAt);
    ++count;
  }
  if (count >= kMostOfOneEffect) {
    for (int channel = 0; channel < kChannels; ++channel) {
      if (!Sounds(channel, request.recipe) || channels[channel].askedAt != oldest) continue;
      Mix_FadeOutChannel(channel, kFadeMilliseconds);
      channels[channel] = {};
    }
  }
  return true;
}

bool MixerAudio::Sounds(int channel, const Recipe* recipe) const {
  return channels[channel].recipe == recipe && Mix_Playing(channel) && !Mix_Paused(channel);
}

void MixerAudio::Stop(std::string_view name) {
  StopWhere([name](const Request& request) { return request.name == name; });
}

void MixerAudio::StopAll() {
  StopWhere([](const Request&) { return true; });
}

bool MixerAudio::IsPlaying(std::string_view name) {
  const Recipe* recipe = book.Find(name);
  if (!recipe) return false;
  for (int channel = 0; channel < kChannels; ++channel) {
    if (Sounds(channel, recipe)) return true;
  }
  return !paused && std::ranges::find(waiting, recipe, &Request::recipe) != waiting.end();
}

void MixerAudio::PauseAll() {
  paused = true;
  Mix_Pause(-1);
}

void MixerAudio::ResumeAll() {
  paused = false;
  Mix_Resume(-1);
}
