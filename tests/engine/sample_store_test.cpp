/*
 * Asks a store for tunes by name, lets it forget them and asks again. Find yields nothing until a
 * tune is ready, so the tests poll it and compare the length with that of the first making.
 */
#include "engine/audio/sample_store.h"

#include <gtest/gtest.h>

namespace {

std::size_t AwaitLength(SampleStore& store, std::string_view name) {
  while (!store.Find(name)) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  return store.Find(name)->size();
}

TEST(SampleStore, AForgottenTuneIsMadeAgainWhenAskedFor) {
  SoundBook book;
  SampleStore store(book);
  const std::size_t length = AwaitLength(store, "bgm_lobby");
  AwaitLength(store, "bgm_ingame");
  AwaitLength(store, "bgm_fwk_in_popup_clear");

  store.ForgetTune("bgm_lobby");
  store.ForgetTune("bgm_fwk_in_popup_clear");  // A jingle is no tune.
  EXPECT_TRUE(store.Find("bgm_ingame"));
  EXPECT_TRUE(store.Find("bgm_fwk_in_popup_clear"));
  EXPECT_EQ(AwaitLength(store, "bgm_lobby"), length);
}

TEST(SampleStore, ATuneThatIsCalledOffAndAskedForAgainComesWhole) {
  SoundBook book;
  SampleStore store(book);
  const std::size_t length = AwaitLength(store, "bgm_lobby");
  // Pauses of 0, 10, 20, 30 and 40 ms let the next ForgetTune come at different stages of the
  // making.
  for (int milliseconds = 0; milliseconds < 50; milliseconds += 10) {
    store.ForgetTune("bgm_lobby");
    store.Find("bgm_lobby");
    std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
  }
  EXPECT_EQ(AwaitLength(store, "bgm_lobby"), length);
}

}  // namespace
