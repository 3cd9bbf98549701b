// Sound through the machine's speakers.
#pragma once

#include <array>
#include <atomic>
#include <chrono>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/audio/audio.h"
#include "engine/audio/sample_store.h"

struct Mix_Chunk;

class MixerAudio final : public Audio {
 public:
  // Null where there is no sound device.
  static std::shared_ptr<MixerAudio> Open();
  ~MixerAudio() override;

  void Play(std::string_view name) override;
  void Stop(std::string_view name) override;
  void StopAll() override;
  bool IsPlaying(std::string_view name) override;
  void PauseAll() override;
  void ResumeAll() override;
  void Update() override;

 private:
  static constexpr int kChannels = 32;
  // Effects leave these to the music: the piece that is fading out, and the next.
  static constexpr int kMusicChannels = 2;
  using Moment = std::chrono::steady_clock::time_point;

  struct Request {
    std::string name;
    const Recipe* recipe = nullptr;
    Moment askedAt;
  };

  // Moves a channel's volume with every sample. The mixer's own fades take steps, which click.
  struct Fade {
    static void Apply(int channel, void* stream, int bytes, void* fade);

    std::atomic<float> volume;
    std::atomic<float> perSample;
  };

  MixerAudio() = default;

  static bool IsOnAMusicChannel(const Mix_Chunk* chunk);
  static int FreeChannel(bool forMusic);
  bool TryToStart(const Request& request);
  void FadeOut(int channel);
  void EndFades();
  void ForgetEarlierTunes();
  bool MakeRoomFor(const Request& request);
  bool Sounds(int channel, const Recipe* recipe) const;
  template <class Test>
  void StopWhere(Test stops);

  SoundBook book;
  SampleStore store{book};
  std::map<const Recipe*, int> nextTakes;
  std::map<std::pair<const Recipe*, int>, Mix_Chunk*> chunks;  // By take.
  std::array<Request, kChannels> channels;
  std::array<Fade, kChannels> fades{};
  std::vector<Request> waiting;  // Not synthesised yet.
  std::vector<Request> tunes;    // Those that the store holds or is making, the latest last.
  bool paused = false;
};
