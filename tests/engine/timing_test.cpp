/*
 * Steps a bare engine frame by frame and checks on which frame routines, timers, watches, tweens
 * and sequences act. Callbacks write their name and the frame number into a diary, so one
 * comparison covers both order and timing. A frame lasts a sixtieth of a second, so 0.1 seconds
 * are 6 frames.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/pool.h"
#include "engine/timer.h"
#include "engine/tween.h"
#include "support/bare_engine.h"
#include "support/test_log.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Timing : testing::Test, BareEngine {
  void Note(std::string_view what) { diary.push_back(fmt::format("{}@{}", what, FrameCount())); }
  Action Noting(const char* what) {
    return {node, [this, what] { Note(what); }};
  }

  Routine Inner() {
    co_await Wait(0.1f);
    Note("inner");
  }

  Routine Outer() {
    Note("first");
    co_await Wait(0);
    Note("second");
    co_await Inner();
    Note("last");
  }

  // The caller's handle is assigned only after StartRoutine returns, and a routine runs at once up
  // to its first wait. Waiting a frame first makes sure that self points to a filled handle. Stop
  // does not cut off the code that is running; it keeps the next wait from resuming.
  Routine StopItself(RoutineHandle* self) {
    co_await NextFrame();
    self->Stop();
    Note("runs on");
    co_await NextFrame();
    Note("never");
  }

  static Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("oops");
  }

  Routine AwaitFailure() {
    co_await Fail();
    Note("never");
  }

  std::vector<std::string> diary;
  // Members are initialized in the order of declaration, so node must stand before host, which is
  // added to it.
  Node& node = AddNode();
  Component& host = node.Add<Component>();
};

TEST_F(Timing, ARoutineStartsAtOnceAndEveryWaitTakesAFrame) {
  const RoutineHandle handle = host.StartRoutine(Outer());
  Step(10);
  // Wait(0) still costs a frame. Inner then waits 6 frames from frame 1, and Outer goes on in the
  // same frame in which Inner ends.
  EXPECT_THAT(diary, ElementsAre("first@0", "second@1", "inner@7", "last@7"));
  EXPECT_FALSE(handle.IsRunning());
}

TEST_F(Timing, ARoutineEndsWhenStoppedOrFailed) {
  RoutineHandle handle;
  handle = host.StartRoutine(StopItself(&handle));
  host.StartRoutine(AwaitFailure());
  Step(3);
  // The routine is already over, so this second Stop must change nothing.
  handle.Stop();
  EXPECT_THAT(diary, ElementsAre("runs on@1"));
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("oops")));
}

TEST_F(Timing, HidingEndsRoutinesButOnlyDestructionEndsTimers) {
  host.StartRoutine(Inner());
  StartTimer({.seconds = 0.1f, .repeats = true}, Noting("tick"));
  // 0.09 seconds are 5.4 frames and round up to 6, the frame of the first tick. Timers due
  // together fire in the order they were made.
  StartTimer({.seconds = 0.09f}, Noting("made later"));
  node.SetActive(false);
  // Showing the node again within the same frame does not bring back the routine, so "inner" is
  // missing from the diary.
  node.SetActive(true);
  Step(13);
  node.Destroy();
  Step(20);
  EXPECT_THAT(diary, ElementsAre("tick@6", "made later@6", "tick@12"));
}

TEST_F(Timing, OnlyRealTimeMovesWhileTheGameIsPaused) {
  SetTimeScale(0);
  StartTimer({.seconds = 0.1f}, Noting("game"));
  StartTimer({.seconds = 0.1f, .realTime = true}, Noting("real"));
  TweenFade(node, 0, 0.2f).InRealTime().OnComplete(Noting("tween"));
  // The game timer gains nothing in these 20 frames and needs its full 6 afterwards, hence frame
  // 26.
  Step(20);
  SetTimeScale(1);
  Step(20);
  EXPECT_THAT(diary, ElementsAre("real@6", "tween@12", "game@26"));
}

TEST_F(Timing, AWatchSeesOnlyTheLastValueOfAFrame) {
  int value = 0;
  Watch(node, [&] { return value; }, [this](int seen) { Note(std::to_string(seen)); });
  // The watch meets the starting 0 here and reports nothing, as no change has happened yet.
  Step();
  value = 1;
  value = 2;
  Step(3);
  EXPECT_THAT(diary, ElementsAre("2@2"));
}

TEST_F(Timing, TweensOverlapAndAKilledOneDoesNotComplete) {
  const Tween killed = TweenLocalMove(node, {100, 100}, 1).SetEase(Ease::Linear);
  killed.OnComplete(Noting("killed"));
  TweenLocalMoveX(node, -50, 0.5f).OnComplete(Noting("later"));
  // A tween of no length sets its value at once, but its callback waits for the next frame.
  TweenScale(node, 3, 0).OnComplete(Noting("instant"));
  EXPECT_EQ(node.scale.x, 3);
  Step(30);
  killed.Kill();
  Step(60);
  // After 30 of 60 frames the linear move has brought y to 50. Both tweens write x, and the one
  // made later wins with -50.
  EXPECT_NEAR(Distance(node.position, {-50, 50}), 0, 0.01);
  EXPECT_THAT(diary, ElementsAre("instant@1", "later@30"));
}

TEST_F(Timing, ASequenceLoopsFromItsFirstValues) {
  Sequence(node)
      .Append(TweenAnchorPosX(node, 10, 0.1f).SetEase(Ease::Linear))
      .Join(TweenShake(node, {0, 9}, 0.1f))
      .AppendInterval(0.1f)
      .AppendCallback(Noting("lap"))
      .SetLoops(2)
      .OnComplete(Noting("done"));
  // A lap takes 0.2 seconds, 12 frames, so this is 3 frames into the second one: half of the
  // 6-frame move from 0 to 10.
  Step(15);
  EXPECT_NEAR(node.position.x, 5, 0.01);
  Step(15);
  EXPECT_NEAR(Distance(node.position, {10, 0}), 0, 0.01);
  EXPECT_THAT(diary, ElementsAre(testing::AnyOf("lap@12", "lap@13"), "lap@24", "done@24"));
}

TEST_F(Timing, AnOldTweenLeavesARespawnedNodeAloneButCompletes) {
  DefineTemplate("Piece", [](Node&) {});
  Node& piece = Pool::Named("Pieces").Spawn("Piece", {0, 0});
  TweenMove(piece, {5, 5}, 0.5f).OnComplete(Noting("done"));
  Step(5);
  Pool::Despawn(piece);
  // The pool hands out the same node again, so piece now refers to the new spawn.
  Pool::Named("Pieces").Spawn("Piece", {0, 0});
  Step(30);
  EXPECT_EQ(piece.position, Vec3());
  EXPECT_THAT(diary, ElementsAre("done@30"));
}

TEST(Easing, EveryCurveIsContinuousFromZeroToOne) {
  for (int ease = 0; ease <= static_cast<int>(Ease::InOutBounce); ++ease) {
    // The range begins just below 0 and ends just past 1, so a jump at either end of a curve would
    // show as well.
    for (float t = -0.001f; t < 1; t += 0.001f) {
      ASSERT_NEAR(Eased(Ease(ease), t), Eased(Ease(ease), t + 0.001f), 0.06) << ease << " " << t;
    }
  }
}

TEST_F(Timing, TheLocalDayFollowsTheTimeZone) {
  clock.unixStart = DateTime{2024, 12, 31, 23, 30}.ToUnixSeconds();
  clock.utcOffset = 3600;
  // 2024 is a leap year, so December 31 is day 366; an hour further east it is already January 1.
  EXPECT_EQ(UtcNow().DayOfYear(), 366);
  EXPECT_EQ(LocalNow(), (DateTime{2025, 1, 1, 0, 30}));
}

}  // namespace
