// A game that is left alone leaves the heap alone, in its logic and in its drawing.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "support/allocations.h"
#include "support/play.h"
#include "support/start.h"
#include "support/wayfinder.h"

namespace {

class NoSurface : public Surface {
  std::unique_ptr<Texture> Upload(Picture) override { return std::make_unique<Texture>(); }
  void FillFan(std::span<const Vertex>, const Paint&) override {}
};

class QuietFrames : public testing::Test {
 protected:
  // Clocks tick, the network is looked at and a hint rocks, so a few frames of each second do have
  // something happening.
  void ExpectQuiet() {
    constexpr int kFrames = 120, kMostBusyFrames = 12;
    BusyFramesOf(kFrames);
    EXPECT_LE(BusyFramesOf(kFrames), kMostBusyFrames);
  }

  int BusyFramesOf(int frames) {
    int busy = 0;
    for (int frame = 0; frame < frames; ++frame) {
      const int before = AllocationsSoFar();
      game.Step();
      renderer.Draw(Engine::Current().Root(), {0, 0, 225, 400});
      if (AllocationsSoFar() != before) ++busy;
    }
    return busy;
  }

  Game game;
  NoSurface surface;
  Renderer renderer{surface, Renderer::Mode::Film};
};

TEST_F(QuietFrames, OnTheMapAndOnTheBoard) {
  ReturnToMap(StartAsReturningPlayer(game, {.level = 45}));
  ExpectQuiet();
  GoOnTo(game, 45);
  WaitForRest(game);
  ExpectQuiet();
}

}  // namespace
