/*
 * Pins down the order in which components are created, enabled, started and destroyed, and what
 * happens to callbacks, pooled nodes and animations when a node goes away or comes back.
 * Components write their lifecycle calls into a shared diary, which the tests compare entry by
 * entry. Loading a scene or destroying a node is a request that is carried out as the engine
 * steps, so a test has to call Step before it sees the result.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/animator.h"
#include "engine/pool.h"
#include "engine/timer.h"
#include "support/bare_engine.h"
#include "support/test_log.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Diary = std::vector<std::string>;

class Diarist final : public Component {
 public:
  Diarist(Diary& diary, std::string name) : diary(diary), name(std::move(name)) {}

 private:
  void OnCreate() override { diary.push_back(name + " create"); }
  void OnEnable() override { diary.push_back(name + " enable"); }
  void OnStart() override { diary.push_back(name + " start"); }
  void OnDisable() override { diary.push_back(name + " disable"); }
  void OnQuit() override { diary.push_back(name + " quit"); }
  void OnDestroy() override { diary.push_back(name + " destroy"); }

  Diary& diary;
  std::string name;
};

struct Lifecycle : testing::Test {
  Diary Take() { return std::exchange(diary, {}); }

  // Declared before run and so destroyed after it, because components in the engine keep a
  // reference to the diary.
  Diary diary;
  BareEngine run;
};

TEST_F(Lifecycle, ASceneCreatesEverythingBeforeAnythingStarts) {
  run.engine.DefineScene("Two", [this](Scene& scene) {
    scene.interface.AddChild().Add<Diarist>(diary, "a");
    KeepAcrossScenes(*scene.interface.AddChild().Add<Diarist>(diary, "b").node);
  });
  run.engine.DefineScene("Empty", [](Scene&) {});
  LoadScene("Two");
  EXPECT_THAT(Take(), ElementsAre());
  run.Step();
  EXPECT_THAT(Take(),
              ElementsAre("a create", "a enable", "b create", "b enable", "a start", "b start"));

  LoadScene("Empty");
  run.Step();
  run.engine.Quit();
  // The kept node outlives the change of scene, so b gets no disable or destroy then, and it alone
  // is left to hear of quitting.
  EXPECT_THAT(Take(), ElementsAre("a disable", "a destroy", "b quit"));
}

TEST_F(Lifecycle, AHiddenComponentStartsOnceWhenFirstShown) {
  Node& parent = run.AddNode();
  parent.SetActive(false);
  parent.AddChild().Add<Diarist>(diary, "a");
  run.Step();
  for (const bool on : {true, false, true}) {
    parent.SetActive(on);
    run.Step();
  }
  // Showing it a second time enables it again but does not create or start it again.
  EXPECT_THAT(Take(), ElementsAre("a create", "a enable", "a start", "a disable", "a enable"));
}

TEST_F(Lifecycle, DestructionWaitsForTheFrameAndTakesCallbacksWithIt) {
  const Ref<Node> node = run.AddNode();
  const Action late(node, [this] { diary.push_back("late"); });
  node->Destroy();
  // A second request in the same frame does no harm. Once the node is gone, the empty reference
  // throws instead, as checked below.
  node->Destroy();
  EXPECT_TRUE(node);
  run.Step();
  late();
  EXPECT_FALSE(node);
  EXPECT_THAT(diary, ElementsAre());
  EXPECT_THROW(node->Destroy(), std::logic_error);
}

TEST_F(Lifecycle, ListenersMayLeaveJoinAndThrowDuringACall) {
  Event<int> event;
  Node& leaver = run.AddNode();
  event.Add(leaver, [&] {
    event.Remove(leaver);
    event.Add(leaver, [this] { diary.push_back("joined"); });
    throw std::runtime_error("oops");
  });
  event.Add(run.AddNode(), [this](int value) { diary.push_back(std::to_string(value)); });
  // The first listener swaps itself for another and throws. The error is logged, and the second
  // listener still gets its 1. The new one joins at the end and is first called with the 2.
  event(1);
  event(2);
  EXPECT_THAT(diary, ElementsAre("1", "2", "joined"));
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("oops")));
}

TEST_F(Lifecycle, AnyNodeCanBePlacedInEitherSpace) {
  run.engine.SetScreenSize(kLongScreen);
  Node& icon = run.AddNode();
  icon.anchor = Anchor::kTop;
  icon.position = {160, -12};
  Node& piece = CurrentScene().world.AddChild();
  piece.SetWorldPosition(icon.WorldPosition());
  EXPECT_NEAR(Distance(piece.position, {2, 10}), 0, 1e-4);

  // Keeps the place and size on screen: the position becomes zero because the piece already lies
  // on the icon, and the scale grows to make up for the smaller units.
  piece.SetParentInPlace(icon);
  EXPECT_NEAR(piece.position.Length(), 0, 1e-3);
  EXPECT_FLOAT_EQ(piece.scale.x, kUnitsPerWorld);
}

TEST_F(Lifecycle, APoolTellsOneUseOfANodeFromTheNext) {
  DefineTemplate("Piece", [](Node& node) { node.SetScale(2); });
  Pool& pool = Pool::Named("Pieces");
  Node& piece = pool.Spawn("Piece", {1, 1});
  Node& rider = pool.Spawn("Piece", piece);
  const Spawned<Node> firstUse(piece);
  piece.SetScale(0);
  // This delay of 6 frames belongs to the first use. It must not take the node away once it has
  // been spawned again.
  Pool::DespawnAfter(piece, 0.1f);

  Pool::Despawn(piece);
  Pool::Despawn(piece);
  EXPECT_TRUE(firstUse && !firstUse.IsOut());
  // The rider was spawned under the piece, so it is despawned along with it and detached.
  EXPECT_FALSE(Pool::IsSpawned(rider) || rider.IsUnder(piece));

  // Reuses the two free nodes and makes one more. firstUse then turns false although its node is
  // alive, and the template sets the scale back from 0 to 2.
  for (int i = 0; i < 3; ++i) pool.Spawn("Piece", {0, 0});
  run.Step(10);
  EXPECT_FALSE(firstUse);
  EXPECT_EQ(piece.scale.x, 2);
  EXPECT_EQ(pool.SpawnedNodes().size(), 3u);
}

TEST_F(Lifecycle, AnAnimatorFollowsItsClipsAndKeepsATriggerUntilItApplies) {
  auto& animator = run.AddNode().Add<Animator>();
  const Action cue(animator, [this] { diary.push_back("cue"); });
  animator.Define("Idle", {});
  animator.Define("Shoot", {.length = 0.5f, .next = "Idle", .cues = {{0.5f, cue}}});
  animator.Define("Bow", {.length = 1});
  animator.DefineTrigger("finish", "Bow", "Idle");

  animator.SetTrigger("Shoot");
  // This trigger leads to Bow from Idle alone, so it waits while Shoot runs. Shoot lasts 30
  // frames: after 29 it is still on, and two more pass through Idle into Bow. The cue lies at the
  // very end of the clip and still has to run once.
  animator.SetTrigger("finish");
  run.Step(29);
  EXPECT_EQ(animator.State(), "Shoot");
  run.Step(2);
  EXPECT_EQ(animator.State(), "Bow");
  EXPECT_THAT(diary, ElementsAre("cue"));

  animator.node->SetActive(false);
  animator.node->SetActive(true);
  // Switching the node off and on returns the animator to its first state.
  EXPECT_EQ(animator.State(), "Idle");
}

}  // namespace
