/*
 * Follows a sound from its written recipe, through synthesis, to what the mixer plays. SDL's dummy
 * and disk drivers stand in for a loudspeaker, so playback can be watched, or read back from a
 * file, without a sound card. The driver is chosen through the environment and has to be set
 * before MixerAudio::Open. Sound may be ready some time after Play, so the tests that listen call
 * Update in a loop with a limit on the tries.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <regex>
#include <thread>

#include "engine/assets.h"
#include "engine/audio/mixer_audio.h"
#include "engine/audio/synthesiser.h"
#include "support/temporary_folder.h"
#include "support/test_log.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(Recipes, NotesChordsAndHoldsLandWhereWritten) {
  // At tempo 120 a beat lasts 0.5 seconds, so a bar of 2 beats lasts 1 and two chords make 2
  // seconds. The dash holds A4 for a second beat, and the dot is a rest, which puts the slide at
  // 1.5. The bass figure 3 is the third of the chord and repeats in the next bar: C3 at 130.81 for
  // Am, then A3 at 220 for F.
  const Recipe recipe = Recipe::Parse(
      "sound loop tempo=120 bar=2\n"
      "chords Am F\n"
      "flute step=1\n"
      "  | A4 - | . 300>600\n"
      "bass over=A2 step=2 3");
  EXPECT_FLOAT_EQ(recipe.seconds, 2);
  // Start, length and final pitch, in the order of writing and not of time: the bass at 0 comes
  // after the flute at 1.5.
  const std::array<float, 3> expected[] = {
      {0, 1, 440}, {1.5f, 0.5f, 600}, {0, 1, 130.81f}, {1, 1, 220}};
  ASSERT_EQ(recipe.notes.size(), std::size(expected));
  for (std::size_t i = 0; i < recipe.notes.size(); ++i) {
    EXPECT_FLOAT_EQ(recipe.notes[i].start, expected[i][0]);
    EXPECT_FLOAT_EQ(recipe.notes[i].length, expected[i][1]);
    EXPECT_NEAR(recipe.notes[i].toHertz, expected[i][2], 0.01);
  }
  for (const char* faulty : {"kazoo C4", "bell H4", "bell C4 volume=1", "bell", "chords Cx"}) {
    EXPECT_THROW(Recipe::Parse(faulty), std::runtime_error) << faulty;
  }
}

TEST(Sounds, EachIsAudibleUnclippedClicklessAndItsOwn) {
  SoundBook book;
  std::set<std::size_t> heard;
  for (const std::string& name : book.Names()) {
    SCOPED_TRACE(name);
    const Recipe* recipe = book.Find(name);
    ASSERT_TRUE(recipe);
    const std::vector<float> samples = Synthesise(*recipe);
    const std::string_view bytes(reinterpret_cast<const char*>(samples.data()),
                                 samples.size() * sizeof(float));
    // The set holds hashes of the raw samples, so a sound identical to an earlier one fails to
    // insert.
    EXPECT_TRUE(heard.insert(std::hash<std::string_view>()(bytes)).second);
    const auto [lowest, highest] = std::ranges::minmax(samples);
    EXPECT_LT(std::max(highest, -lowest), 0.75f);
    EXPECT_GT(Loudness(samples), 0.05f);
    EXPECT_LT(Loudness(samples), 0.21f);
    // A loop runs from its last sample into its first, so those two must agree but need not be
    // zero. A sound played once meets silence at both ends and would click if it began or ended
    // away from zero.
    if (recipe->loops) {
      EXPECT_NEAR(samples.front(), samples.back(), 0.01f);
    } else {
      EXPECT_NEAR(samples.front(), 0, 0.002f);
      EXPECT_NEAR(samples.back(), 0, 0.002f);
    }
  }
}

TEST(Sounds, EveryIdHasARecipe) {
  const auto header = std::filesystem::canonical(AssetPath()) / "../src/ui/sound_common.h";
  const std::string ids = ReadWholeFile(header).value();
  const std::regex quoted("\"((sfx|bgm)_[^\"]+)\"");
  // The set sorts the ids and drops repeats, so Names() has to be sorted too. The comparison fails
  // both for an id without a recipe and for a recipe without an id.
  std::set<std::string> named;
  for (std::sregex_iterator id(ids.begin(), ids.end(), quoted), end; id != end; ++id) {
    named.insert((*id)[1]);
  }
  EXPECT_EQ(std::vector(named.begin(), named.end()), SoundBook().Names());
}

TEST(Mixer, MusicIsAskedForWithoutWaitingAndReplacesTheMusicBefore) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  const auto audio = MixerAudio::Open();
  ASSERT_TRUE(audio);
  audio->Play("bgm_lobby");
  EXPECT_TRUE(audio->IsPlaying("bgm_lobby"));
  audio->Play("bgm_fwk_in_popup_clear");
  // An unknown name is logged as an error and leaves the music playing, as the loop below relies
  // on.
  audio->Play("no such sound");
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("\"no such sound\"")));
  EXPECT_FALSE(audio->IsPlaying("bgm_lobby"));

  // It can only come to its end if it has been synthesised and mixed.
  for (int tries = 0; tries < 3000 && audio->IsPlaying("bgm_fwk_in_popup_clear"); ++tries) {
    // 3000 tries of 20 milliseconds allow about a minute.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    audio->Update();
  }
  EXPECT_FALSE(audio->IsPlaying("bgm_fwk_in_popup_clear"));
}

// A mixer whose loudspeaker is a file.
class RecordedMixer : public testing::Test {
 protected:
  RecordedMixer() {
    const std::filesystem::path file = folder.Path() / "heard.raw";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    audio = MixerAudio::Open();
    // Opened after the device, because SDL creates the file and a stream cannot open one that is
    // not there yet.
    recording.open(file, std::ios::binary);
  }

  // What has come out, from the first sample of a sound to the silence after it, or to `most`.
  // Plays `name` until it is heard, since an effect that is not ready in time is dropped.
  std::vector<float> Hear(std::size_t most, std::string_view name = {}) {
    constexpr int kSilence = 4000;
    std::vector<float> heard;
    bool isPlaying = name.empty();
    for (int tries = 0, silent = 0; tries < 3000 && heard.size() < most && silent < kSilence;) {
      float sample = 0;
      if (recording.read(reinterpret_cast<char*>(&sample), sizeof sample)) {
        // Zeros before the first sound are neither kept nor counted. Once it has begun, 4000 zeros
        // in a row end the recording, and a single other sample starts that count again.
        silent = sample == 0 && !heard.empty() ? silent + 1 : 0;
        if (sample != 0 || !heard.empty()) heard.push_back(sample);
        continue;
      }
      // Reaching the end of the file leaves the stream failed, and later reads would fail too,
      // even after the mixer has written more.
      recording.clear();
      if (heard.empty() && !isPlaying) audio->Play(name);
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
      audio->Update();
      isPlaying = name.empty() || audio->IsPlaying(name);
      // Counts just the waits for more data, so a long sound does not use up the tries.
      ++tries;
    }
    return heard;
  }

  TemporaryFolder folder;
  std::shared_ptr<MixerAudio> audio;
  std::ifstream recording;
};

TEST_F(RecordedMixer, ATuneRisesOutOfSilence) {
  const std::vector<float> heard = Hear(1, "bgm_lobby");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_LT(std::abs(heard[0]), 0.0005f);
}

// A step in the volume of a low sound stands out in its third differences.
TEST_F(RecordedMixer, ASoundThatIsCutOffFadesWithoutAStep) {
  // The third difference is zero along a straight line or a parabola, while a jump of 0.1 on a
  // flat line gives 0.1, -0.2 and 0.1.
  const auto roughest = [](const std::vector<float>& heard) {
    float most = 0;
    for (std::size_t i = 3; i < heard.size(); ++i)
      most = std::max(most, std::abs(heard[i] - heard[i - 3] - 3 * (heard[i - 1] - heard[i - 2])));
    return most;
  };
  const std::vector<float> playing = Hear(kSampleRate, "sfx_fwk_ufo_shoot_loop");
  audio->Stop("sfx_fwk_ufo_shoot_loop");
  // Reads on from where the first call stopped. The result must stay well below the limit given
  // here, which shows that the sound ended by itself.
  const std::vector<float> fading = Hear(3 * kSampleRate);
  EXPECT_LT(fading.size(), 2u * kSampleRate);
  EXPECT_LT(roughest(fading), 1.5f * roughest(playing));
}

TEST_F(RecordedMixer, AFrequentSoundGoesThroughItsTakesInTurn) {
  std::vector<std::vector<float>> plays;
  for (int i = 0; i < 6; ++i) {
    plays.push_back(Hear(kSampleRate, "sfx_fwk_in_block_drop"));
  }
  // The sixth play equals the first, and the five before it all differ, so the takes form a cycle
  // of five.
  EXPECT_EQ(plays.back(), plays.front());
  plays.pop_back();
  EXPECT_EQ(std::set(plays.begin(), plays.end()).size(), 5u);
}

TEST(Mixer, NoDeviceMeansNoAudio) {
  // SDL has no driver of this name, so opening the device fails and Open answers with null.
  setenv("SDL_AUDIODRIVER", "none", 1);
  EXPECT_EQ(MixerAudio::Open(), nullptr);
}

}  // namespace
