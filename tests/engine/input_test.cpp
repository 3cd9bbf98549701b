/*
 * Sends touches, wheel turns and keys to a button inside a clipped list that drags vertically, and
 * checks which callbacks run and in what order. Input is queued and dealt with as frames are
 * stepped. Settle therefore steps until nothing is pending and then hands over what the callbacks
 * wrote, leaving heard empty for the next stroke. The tests of polling step by hand to see single
 * frames.
 */
#include "engine/input/input.h"

#include <gtest/gtest.h>

#include "engine/draw/clip.h"
#include "engine/input/touchable.h"
#include "support/bare_engine.h"

namespace {

// A button in a list that scrolls up and down.
class Finger : public testing::Test, public BareEngine {
 protected:
  Finger() {
    list.node->size = {200, 200};
    list.node->Add<Clip>();
    list.dragAxis = DragAxis::Vertical;
    list.onDragBegin = {&list, [this] { heard += "grab "; }};
    list.onDrag = {&list, [this](const Touch& touch) { scrolled += touch.delta.y; }};
    list.onDragEnd = {&list, [this] { heard += "drop "; }};
    list.onWheel = {&list, [this](float notches) { scrolled += notches; }};
    button.node->size = {100, 100};
    button.onPress = {&button, [this] { heard += "press "; }};
    button.onRelease = {&button, [this] { heard += "release "; }};
    button.onClick = {&button, [this] { heard += "click "; }};
  }

  std::string Stroke(Vec2 from, Vec2 to) {
    input.PressTouch(from);
    input.ReleaseTouch(to);
    return Settle();
  }

  std::string Settle() {
    while (input.HasPendingInput()) Step();
    return std::exchange(heard, {});
  }

  Input& input = Input::Get();
  Touchable& list = AddNode().Add<Touchable>();
  Touchable& button = list.node->AddChild().Add<Touchable>();
  std::string heard;
  float scrolled = 0;
};

TEST_F(Finger, ClicksUnlessItLeavesOrDrags) {
  EXPECT_EQ(Stroke({0, 0}, {3, 5}), "press release click ");
  // 30 sideways stays within the button's half width of 50 and is not along the list's axis, so it
  // still clicks. 70 ends outside. 30 upwards becomes a drag, which takes the touch from the
  // button.
  EXPECT_EQ(Stroke({0, 0}, {30, 0}), "press release click ");
  EXPECT_EQ(Stroke({0, 0}, {70, 0}), "press release ");
  EXPECT_EQ(Stroke({0, 0}, {0, 30}), "press release grab drop ");
  // The whole stroke counts, including the part that was needed to begin the drag.
  EXPECT_EQ(scrolled, 30);
}

TEST_F(Finger, MissesWhatIsClippedCoveredOrScaledToNothing) {
  // The button now reaches from 70 to 170 while the list clips at 100, so 90 hits it and 110 hits
  // nothing.
  button.node->position.y = 120;
  EXPECT_EQ(Stroke({0, 90}, {0, 90}), "press release click ");
  EXPECT_EQ(Stroke({0, 110}, {0, 110}), "");
  button.node->SetScale(0);
  EXPECT_EQ(Input::HitTest({0, 90}), &list);

  Node& blocker = AddNode();
  blocker.fillsParent = true;
  blocker.Add<Touchable>();
  input.TurnWheel({}, 1);
  EXPECT_EQ(Stroke({0, 0}, {0, 50}), "");
  EXPECT_EQ(scrolled, 0);
}

TEST_F(Finger, TheWheelReachesTheListThroughItsButton) {
  input.TurnWheel({}, -2);
  Settle();
  EXPECT_EQ(scrolled, -2);
}

TEST_F(Finger, NoClickAfterACancelOrOnAButtonThatIsGone) {
  input.PressTouch({});
  // The cancel releases the button without a click, and the ReleaseTouch after it has no touch
  // left to end.
  input.CancelTouch();
  input.ReleaseTouch({});
  EXPECT_EQ(Settle(), "press release ");

  input.PressTouch({});
  Settle();
  button.node->Destroy();
  input.ReleaseTouch({0, 5});
  EXPECT_EQ(Settle(), "");
}

TEST_F(Finger, ASwipeWithinOneFrameIsPolledWhole) {
  // Press, move and end are spread over three frames, so code that polls sees the stroke although
  // it was queued at once.
  input.PressTouch({1, 1});
  input.ReleaseTouch({80, 1});
  Step();
  EXPECT_TRUE(input.TouchBegan() && input.TouchPosition() == (Vec2{1, 1}));
  Step();
  EXPECT_TRUE(input.TouchHeld() && !input.TouchBegan() && input.TouchPosition() == (Vec2{80, 1}));
  Step();
  EXPECT_TRUE(input.TouchEnded() && !input.TouchHeld());
  Step();
  EXPECT_FALSE(input.TouchEnded());
}

TEST_F(Finger, TypingAndKeysKeepTheirOrder) {
  input.TypeText("ab");
  input.PressKey(Key::Backspace);
  input.PressKey(Key::Backspace);
  input.TypeText("c");
  for (int frame = 0; frame < 5; ++frame) {
    Step();
    heard += input.TypedText() + (input.KeyPressed(Key::Backspace) ? "<" : "") + '|';
  }
  // The second Backspace waits for a frame of its own, since two in one frame would look like one.
  // The c waits behind both.
  EXPECT_EQ(heard, "ab|<|<|c||");
}

}  // namespace
