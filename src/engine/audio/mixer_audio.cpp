/*
 * Starts synthesised samples on SDL_mixer channels and shapes their volume sample by sample. Play
 * tries a request at once and queues it if its samples are not ready or music finds no channel;
 * Update, called once a frame, tries the queue again. A slot in `channels` is cleared as soon as
 * its sound begins to fade out, so a channel can still be busy in the mixer while its slot is
 * empty. The mixer's audio thread runs Limit and Fade::Apply, and shares the atomic values in
 * `fades` with the game's thread.
 */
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
#include "engine/geometry.h"
#include "engine/log.h"

namespace {

constexpr int kBufferSamples = 1024;
constexpr float kFadeInSamples = kSampleRate * 0.01f;
constexpr float kFadeOutSamples = kSampleRate * 0.08f;

// Twenty pieces that burst together are one pop, not one that is twenty times as loud.
constexpr std::chrono::milliseconds kSameMoment{45};
constexpr int kMostOfOneEffect = 4;

// An effect that comes later than this is no longer about what is on the screen.
constexpr std::chrono::milliseconds kTooLate{150};

// Rounds off the peaks of a busy moment instead of letting them clip.
void Limit(void* /*unused*/, Uint8* stream, int bytes) {
  constexpr float kKnee = 0.7f;
  for (float& sample : std::span(reinterpret_cast<float*>(stream), bytes / sizeof(float))) {
    // Only the part above the knee is squeezed, and the result nears 1 without passing it: 0.5
    // stays as it is, and 1.2 becomes about 0.98.
    const float over = std::abs(sample) - kKnee;
    if (over <= 0) continue;
    sample = std::copysign(kKnee + (1 - kKnee) * std::tanh(over / (1 - kKnee)), sample);
  }
}

// The system's sound libraries tell the terminal of every device that they try and do not find.
class HushedTerminal {
 public:
  HushedTerminal() {
    const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    // `terminal` was duplicated by its initialiser before this body runs, so the real stream can
    // be put back afterwards. The redirection holds for the whole process.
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
  // No changes of format are allowed, so SDL converts for a device that differs, and the callbacks
  // can rely on single-channel floats.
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
  Mix_SetPostMix(Limit, nullptr);
  return std::shared_ptr<MixerAudio>(new MixerAudio);
}

MixerAudio::~MixerAudio() {
  // Chunks go before the mixer closes. The samples they point to belong to `store`, which is
  // destroyed only after this body.
  for (const auto& [recipe, chunk] : chunks) Mix_FreeChunk(chunk);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void MixerAudio::Fade::Apply(int /*channel*/, void* stream, int bytes, void* fade) {
  auto& [volume, perSample] = *static_cast<Fade*>(fade);
  // The step is read once a buffer. FadeOut changes only the step, so a fade starts from the
  // volume reached so far, without a jump.
  const float step = perSample;
  float now = volume;
  for (float& sample : std::span(static_cast<float*>(stream), bytes / sizeof(float))) {
    sample *= now;
    now = Clamp01(now + step);
  }
  volume = now;
}

template <class Test>
void MixerAudio::StopWhere(Test stops) {
  std::erase_if(waiting, stops);
  for (int channel = 0; channel < kChannels; ++channel) {
    // The test for a recipe comes first because `stops` may look into it, and idle or fading slots
    // have none.
    if (channels[channel].recipe && stops(channels[channel])) FadeOut(channel);
  }
}

void MixerAudio::FadeOut(int channel) {
  channels[channel] = {};
  fades[channel].perSample = -1 / kFadeOutSamples;
  // The mixer does not run effects on a paused channel, so its fade would not advance and the
  // channel would stay taken.
  if (Mix_Paused(channel)) Mix_HaltChannel(channel);
}

void MixerAudio::EndFades() {
  for (int channel = 0; channel < kChannels; ++channel) {
    // A piece that is just fading in also has volume 0, but its slot has a recipe, which keeps it
    // from being halted.
    if (!channels[channel].recipe && fades[channel].volume == 0 && Mix_Playing(channel)) {
      Mix_HaltChannel(channel);
    }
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
    // Taking out the earlier entry and adding a new one keeps each tune in the list once, with the
    // latest at the end.
    std::erase_if(tunes, [recipe](const Request& tune) { return tune.recipe == recipe; });
    tunes.push_back(request);
  }
  if (!TryToStart(request)) waiting.push_back(std::move(request));
}

void MixerAudio::Update() {
  EndFades();
  ForgetEarlierTunes();
  // Requests keep ageing during a pause, so effects that waited through a long one are dropped
  // after it, while music still starts.
  if (paused) return;
  std::erase_if(waiting, [this](const Request& request) {
    const bool late = std::chrono::steady_clock::now() - request.askedAt > kTooLate;
    return (late && !request.recipe->isMusic) || TryToStart(request);
  });
}

// False only while the sound is still being synthesised, or music waits for a channel.
bool MixerAudio::TryToStart(const Request& request) {
  int& take = nextTakes[request.recipe];
  const std::vector<float>* samples = store.Find(request.name, take);
  if (!samples) return false;
  // True here means that the request is settled, not that it is heard: a near-duplicate is dropped
  // instead of queued.
  if (!MakeRoomFor(request)) return true;
  const bool isMusic = request.recipe->isMusic;
  const int channel = FreeChannel(isMusic);
  // An effect without a free channel is given up. Music waits until an earlier piece has faded out
  // and left its channel.
  if (channel < 0) return !isMusic;

  Mix_Chunk*& chunk = chunks[{request.recipe, take}];
  if (!chunk) {
    // The chunk points at the store's samples without copying them, so they must outlive it.
    chunk = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(const_cast<float*>(samples->data())),
                              samples->size() * sizeof(float));
  }
  // A tune's end rings on into its beginning, so its first sample is not silent.
  fades[channel].volume = isMusic ? 0 : 1;
  fades[channel].perSample = 1 / kFadeInSamples;
  // The mixer removes a channel's effects when its sound ends, so the fade is registered for every
  // start. Its values are set first, since the audio thread may read them as soon as the channel
  // plays.
  Mix_RegisterEffect(channel, Fade::Apply, nullptr, &fades[channel]);
  constexpr int kForever = -1;
  Mix_PlayChannel(channel, chunk, request.recipe->loops ? kForever : 0);
  channels[channel] = request;
  take = (take + 1) % request.recipe->takes;
  return true;
}

bool MixerAudio::IsOnAMusicChannel(const Mix_Chunk* chunk) {
  for (int channel = 0; channel < kMusicChannels; ++channel) {
    if (Mix_Playing(channel) && Mix_GetChunk(channel) == chunk) return true;
  }
  return false;
}

int MixerAudio::FreeChannel(bool forMusic) {
  const int end = forMusic ? kMusicChannels : kChannels;
  for (int channel = forMusic ? 0 : kMusicChannels; channel < end; ++channel) {
    // A paused channel still counts as playing here, so its sound is not overwritten.
    if (!Mix_Playing(channel)) return channel;
  }
  return -1;
}

// The latest stays even when it has stopped, since it is the likeliest to be played again.
void MixerAudio::ForgetEarlierTunes() {
  if (tunes.size() < 2) return;
  // The latest recipe is copied out first, because erasing moves the elements that `tunes.back()`
  // would refer to.
  std::erase_if(tunes, [this, latest = tunes.back().recipe](const Request& tune) {
    if (tune.recipe == latest) return false;
    if (const auto chunk = chunks.find({tune.recipe, 0}); chunk != chunks.end()) {
      if (IsOnAMusicChannel(chunk->second)) return false;  // Still fading out.
      // The chunk must be freed before the store forgets the samples under it.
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
    // The times compared are those of asking. A request 30 ms after the last of its kind is
    // refused, before anything has been faded out for it.
    if (request.askedAt - channels[channel].askedAt < kSameMoment) return false;
    oldest = std::min(oldest, channels[channel].askedAt);
    ++count;
  }
  if (count >= kMostOfOneEffect) {
    for (int channel = 0; channel < kChannels; ++channel) {
      // Fading clears the slot, so Sounds no longer counts it: four become three, and the new one
      // makes four again.
      if (Sounds(channel, request.recipe) && channels[channel].askedAt == oldest) FadeOut(channel);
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
  // A request that still waits counts as playing, so a sound does not seem to have ended before it
  // is first heard.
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
