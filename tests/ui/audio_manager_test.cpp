/*
 * Sends play and stop requests through AudioManager and reads the outcome from the test game's
 * audio, which records what was played and knows what is still sounding. The two switches in
 * Globals() gate new sounds only; stopping has to work whatever they say.
 */
#include "ui/audio_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "support/game.h"
#include "ui/sound_common.h"

namespace {

using testing::ElementsAre;

TEST(AudioManager, EachSwitchGatesOnlyItsOwnKind) {
  Game game;
  // Music alone is on in the first round and effects alone in the second, so of four requests the
  // first and the last get through.
  for (const bool music : {true, false}) {
    Globals().isBGM = music;
    Globals().isEffect = !music;
    AudioManager::PlayBGM(SoundCommon::LOBBY_BGM);
    AudioManager::PlayEffect(SoundCommon::COMBO3);
  }
  EXPECT_THAT(game.audio->played, ElementsAre(SoundCommon::LOBBY_BGM, SoundCommon::COMBO3));
  // Switching music off blocks new requests but does not silence the music already running.
  EXPECT_TRUE(game.audio->IsPlaying(SoundCommon::LOBBY_BGM));
}

TEST(AudioManager, WhatIsPlayingIsLeftAloneOnRequest) {
  Game game;
  AudioManager::PlayBGM(SoundCommon::LOBBY_BGM, true);
  AudioManager::PlayBGM(SoundCommon::LOBBY_BGM, true);
  EXPECT_EQ(game.audio->played.size(), 1u);
  AudioManager::PlayBGM(SoundCommon::LOBBY_BGM, false);
  EXPECT_EQ(game.audio->played.size(), 2u);
}

TEST(AudioManager, StoppingWorksWithTheSwitchesOff) {
  Game game;
  AudioManager::PlayBGM(SoundCommon::INGAME_BGM);
  AudioManager::PlayEffect(SoundCommon::WILD_RAISER);
  Globals().isBGM = Globals().isEffect = false;
  AudioManager::StopEffect(SoundCommon::WILD_RAISER);
  EXPECT_FALSE(game.audio->IsPlaying(SoundCommon::WILD_RAISER));
  EXPECT_TRUE(game.audio->IsPlaying(SoundCommon::INGAME_BGM));
  AudioManager::StopAll();
  EXPECT_FALSE(game.audio->IsPlaying(SoundCommon::INGAME_BGM));
}

}  // namespace
