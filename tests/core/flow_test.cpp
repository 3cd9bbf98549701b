/*
 * Tests the helpers that control the order and timing of things: managers, sequences, states,
 * signals, countdowns and paired nodes. They run on a bare engine that moves only when a test
 * calls Step, with 60 steps to the second. Many callbacks add a letter to a shared diary, whose
 * final text proves both which of them ran and in what order. Errors that a test provokes are
 * taken from the test log and compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/condition_counter.h"
#include "core/do_sequencer.h"
#include "core/enable_pair.h"
#include "core/signal_manager.h"
#include "core/singleton.h"
#include "core/state_machine.h"
#include "core/time_manager.h"
#include "support/bare_engine.h"
#include "support/test_log.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Keeper final : public Singleton<Keeper> {
  // Instance() must already find this object while it is being created; otherwise a lookup from
  // here would make a second one.
  void OnCreate() override { EXPECT_EQ(Instance(), this); }
};

struct Flow : testing::Test, BareEngine {
  // The action keeps a pointer to the fixture, so it must not run after the test has ended.
  Action Noting(char what) {
    return {WholeRun(), [this, what] { diary += what; }};
  }

  std::string diary;
};

TEST_F(Flow, AManagerIsMadeOncePerSceneAndNotAfterQuit) {
  engine.DefineScene("Placed", [](Scene& scene) { scene.root.AddChild("Mine").Add<Keeper>(); });
  // No scene holds a Keeper yet, so asking for one makes it on a node of its own.
  const Ref<Keeper> first = Keeper::Instance();
  EXPECT_THAT(first->node->name, testing::StartsWith("(singleton) "));
  EXPECT_EQ(Keeper::Instance(), first);

  LoadScene("Placed");
  Step();
  // The reference turns empty when the scene change destroys its node. The next request finds the
  // Keeper placed in the new scene instead of making another.
  EXPECT_FALSE(first);
  EXPECT_EQ(Keeper::Instance()->node->name, "Mine");

  engine.Quit();
  EXPECT_FALSE(Keeper::Instance());
}

TEST_F(Flow, ASequenceRunsItsStepsInTurn) {
  auto& sequencer = AddNode().Add<DoSequencer>();
  Action complete;
  sequencer.Add(DoInstant{Noting('a')});
  sequencer.Add(DoDelay{0.5f});
  // The wait hands out its completion callback, and the sequence rests until someone calls it.
  sequencer.Add(DoWait{{WholeRun(), [&](Action done) { complete = done; }}});
  sequencer.Add(DoInstant{Noting('b')});
  sequencer.StartSequence(Noting('.'));
  // 29 steps are just short of the half second, which takes 30. The next 30 get past the delay and
  // into the wait, where the sequence stays.
  Step(29);
  EXPECT_FALSE(complete);
  Step(30);
  EXPECT_EQ(diary, "a");
  // Runs the remaining step and the final action within this call, without another Step.
  complete();
  EXPECT_EQ(diary, "ab.");
}

TEST_F(Flow, AStateMayMoveOnFromItsEnterAction) {
  StateMachine::FSM machine;
  machine.AddState({1, {WholeRun(), [&] { machine.Transition(2); }}, Noting('x')});
  machine.AddState({2, Noting('B'), Noting('b')});
  // Entering state 1 moves straight on to 2, which notes 'x' and 'B'. Moving from 2 to itself
  // leaves and enters it again, adding 'b' and 'B'. The unknown state 7 only logs an error, and
  // the machine stays in 2.
  machine.Start(1);
  machine.Transition(2);
  machine.Transition(7);
  EXPECT_EQ(diary, "xBbB");
  EXPECT_EQ(machine.CurrentState()->id, 2);
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("[ID:7]")));
}

TEST_F(Flow, BadNumbersFromTheServerGiveNeutralAnswers) {
  // With 0 as the divisor, a plain remainder would divide by zero. The answer is false even after
  // a count.
  ConditionCounter counter(0, "shares");
  counter.IncreaseCount();
  EXPECT_FALSE(counter.IsMultipleOf());

  SignalManager<int>::AddListener("news", {WholeRun(), [this](const SignalData<int>& data) {
                                             // The signal carries one parameter, so index 1 is
                                             // past the end. That gives 0 and an error in the log.
                                             diary += std::to_string(data.GetParams(1));
                                           }});
  SignalManager<int>::Notify("news", {.parameters = {4}});
  EXPECT_EQ(diary, "0");
  EXPECT_THAT(TestLog().TakeErrors(), ElementsAre("No parameter"));
}

TEST_F(Flow, ACountdownFallsSilentAndResumes) {
  std::vector<int> heard;
  TimeManager::Add("ask", 2);
  TimeManager::AddTickListener("ask", {WholeRun(), [&](int left) { heard.push_back(left); }});
  // Five seconds pass on a countdown of two. The listener hears 1, 0 and a final -1, then nothing
  // for the rest.
  Step(5 * 60);
  // Adding the same name again restarts the countdown with its listener still attached, so one
  // second later it hears 4.
  TimeManager::Add("ask", 5);
  Step(60);
  EXPECT_THAT(heard, ElementsAre(1, 0, -1, 4));

  // Minutes do not roll over into hours: 3725 = 62 * 60 + 5.
  EXPECT_EQ(TimeManager::parseMinSec(3725), "62:05");
  // Exactly one day is still written in hours. The day part appears beyond that: 90061 is a day,
  // an hour, a minute and a second.
  EXPECT_EQ(TimeManager::parseDayHourMinSec(86400), "24:00:00");
  EXPECT_EQ(TimeManager::parseDayHourMinSec(90061), "1D01:01:01");
}

TEST_F(Flow, PairedNodesFollowAHiddenLeader) {
  Node& follower = AddNode();
  Node& leader = AddNode();
  leader.SetActive(false);
  // The leader is already hidden here, and the follower has to take that over at once, not at the
  // next change.
  leader.Add<EnablePair>(std::vector<Ref<Node>>{follower});
  EXPECT_FALSE(follower.IsActive());
  leader.SetActive(true);
  EXPECT_TRUE(follower.IsActive());
}

}  // namespace
