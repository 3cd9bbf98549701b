/*
 * Builds widgets in the current scene, works them by taps, typing and keys, and checks layout,
 * state and what their listeners heard. Layout and animation catch up when the game steps, so
 * changes made in code are followed by a step before sizes are read. Widgets are shown around the
 * middle of the screen, which is why TapAt({}) hits them and a tap at {0, 500} lands beside them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "support/game.h"
#include "ui/auto_fade.h"
#include "ui/theme.h"
#include "ui/widgets/box.h"
#include "ui/widgets/drop_down.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/text_field.h"
#include "ui/widgets/toggle_button.h"

namespace {

using testing::ElementsAre;

Node& Show(Widget widget) { return widget.AddTo(CurrentScene().interface); }

TEST(Layout, ClosesUpRoundAHiddenChildAndFollowsItsText) {
  Game game;
  Ref<Node> middle, last;
  Ref<Text> words;
  const Node& row = Show(Row(Space(100), Space(50).As(middle), Space(100).As(last)).Gap(10));
  const Node& column = Show(Column(Paragraph().As(words)).Width(300));
  const float oneLine = column.size.y;
  // 100 + 50 + 100 and two gaps of 10 make 270.
  EXPECT_EQ(row.size, Vec2(270, 100));

  middle->SetActive(false);
  words->text = "A sentence that is far too long for a single line of this width.";
  game.Step();
  // The hidden child takes its gap with it: 100 + 100 + 10. The row stays centred on 0, so its
  // right edge is at 105 and the centre of the last child at 55.
  EXPECT_EQ(row.size, Vec2(210, 100));
  EXPECT_EQ(last->ScreenPosition(), Vec2(55, 0));
  EXPECT_GT(column.size.y, oneLine * 2);
}

TEST(Layout, FollowsARefillWithTheSameTextsAndAChangeOfPadding) {
  Game game;
  Node& column = Show(Column());
  for (int round = 0; round < 10; ++round) {
    // The column is emptied and refilled with the same text while inactive, so nothing about its
    // content looks different afterwards. The new label must still be laid out.
    column.SetActive(false);
    column.DestroyChildren();
    game.Step();
    const Node& label = Label(Verbatim("Again")).AddTo(column);
    column.SetActive(true);
    game.Step();
    EXPECT_GT(label.size.x, 0);
  }
  const float width = column.size.x;
  // Padding is a plain field, so the box has to notice the change by itself at the next step.
  column.Get<Box>()->padding.left = 30;
  game.Step();
  EXPECT_EQ(column.size.x, width + 30);
}

TEST(TextField, ALongLineStaysInItsFieldAndShowsItsEnd) {
  Game game;
  Ref<Node> field;
  Show(Column(Field(Verbatim("Name"), 0).As(field)).Width(400));
  game.Step().Tap("Name").Type(std::string(80, 'W')).Step(3);
  EXPECT_EQ(field->size.x, 400);
  const Rect line = field->GetInChildren<Text>()->node->ScreenRect();
  // The end of the line, where typing goes on, stays at the field's right edge, and the surplus
  // runs out on the left.
  EXPECT_NEAR(line.max.x, field->ScreenRect().max.x, 30);
}

TEST(Layout, ACrowdedRowSqueezesOnlyWhatCanGive) {
  Game game;
  Ref<Node> icon, button;
  const Node& row =
      Show(Row(Icon("icons/coin", 80).As(icon), Label(Verbatim("Donaudampfschifffahrt")).Grow(),
               Button(Verbatim("Weiterspielen"), Hue::Green, {}).As(button))
               .Width(400));
  // The contents are too wide for 400, and the label marked with Grow gives way. The icon keeps
  // its size, and the outer two still touch the row's edges.
  EXPECT_EQ(icon->size.x, 80);
  EXPECT_NEAR(icon->ScreenRect().min.x, row.ScreenRect().min.x, 0.1);
  EXPECT_NEAR(button->ScreenRect().max.x, row.ScreenRect().max.x, 0.1);
}

TEST(Button, AnswersTapsOnlyWhileUsable) {
  Game game;
  int taps = 0;
  Ref<PushButton> button;
  Show(Button("Button_OK", Hue::Green, [&] { ++taps; }).As(button));
  button->SetInteractable(false);
  // Falls on the disabled button and must not count; the two quick taps after it both do.
  game.TapAt({});
  button->SetInteractable(true);
  game.Tap("Button_OK").Tap("Button_OK").Run(0.5);
  EXPECT_EQ(taps, 2);
  // The press animation must end at the original size, even when a second tap interrupts the
  // first.
  EXPECT_EQ(button->face->scale, Vec2(1, 1));
  EXPECT_EQ(button->background->name, "ui/button@green");
}

TEST(Toggle, TellsItsListenerUnlessAskedNotTo) {
  Game game;
  std::vector<bool> heard;
  Ref<ToggleButton> box;
  Show(CheckBox([&](bool on) { heard.push_back(on); }).As(box));
  game.Tap("Toggle");
  box->SetIsOnWithoutNotify(false);
  box->SetIsOn(true);
  box->SetIsOn(true);
  game.Tap("Toggle");
  // The tap gives the first true. The silent reset is not heard, setting it on again is, repeating
  // that changes nothing, and the last tap gives false.
  EXPECT_THAT(heard, ElementsAre(true, true, false));
}

TEST(Toggle, ExactlyOneTabStaysChosen) {
  Game game;
  std::string heard;
  Ref<ToggleButton> first;
  Show(RadioGroup(Row(Tab(Verbatim("A"), [&] { heard += 'A'; }).As(first),
                      Tab(Verbatim("B"), [&] { heard += 'B'; })))
           .Width(400));
  game.Tap("A").Tap("A").Tap("B");
  // Tapping the tab that is already chosen tells nobody, so three taps make two letters.
  EXPECT_EQ(heard, "AB");
  EXPECT_FALSE(first->IsOn());
}

TEST(TextField, CountsCharactersAndTakesKeysOnlyWithTheCaret) {
  Game game;
  Ref<TextField> name, age;
  Show(Column(Field(Verbatim("Name"), 3).As(name), NumberField(Verbatim("Age"), 2).As(age)));
  // The x comes before any field has the caret and is lost. The limit of 3 drops the ß, and
  // Backspace removes the whole ü although it takes two bytes, leaving "äö".
  game.Type("x").Tap("Name").Type("äöüß");
  Input::Get().PressKey(Key::Backspace);
  game.Step().Tap("Age").Type("a1b23");
  EXPECT_EQ(name->GetText(), "äö");
  // Letters are skipped without using up the limit, so 1 and 2 are taken and 3 no longer fits.
  EXPECT_EQ(age->GetText(), "12");
  EXPECT_TRUE(Input::Get().wantsText);
  game.TapAt({0, 500});
  EXPECT_FALSE(Input::Get().wantsText);
}

TEST(TextField, ShowsWhatIsBeingComposedAndKeepsItWhenTheCaretLeaves) {
  Game game;
  Ref<TextField> name;
  Show(Column(Field(Verbatim("Name"), 3).As(name)));
  int submissions = 0;
  name->onSubmit.Add(name, [&] { ++submissions; });
  Input& input = Input::Get();
  game.Tap("Name").Type("a");
  input.ComposeText("한");
  // During composition these keys belong to the input method: the field must not delete, leave or
  // submit.
  for (const Key key : {Key::Backspace, Key::Escape, Key::Enter}) input.PressKey(key);
  game.Step(4);
  EXPECT_EQ(game.TextOf("Name"), "a한");
  EXPECT_EQ(name->GetText(), "a");
  EXPECT_EQ(submissions, 0);

  // The composition is finished in the usual way: it is cleared first, and then the text arrives
  // as typed.
  input.ComposeText("");
  input.TypeText("한");
  input.ComposeText("글");
  // The second syllable is still being composed when the caret leaves, and it has to be kept as if
  // typed.
  game.Step().TapAt({0, 500});
  EXPECT_EQ(name->GetText(), "a한글");
  game.Tap("Name").PressBack();
  // The field does not swallow the back key, nor does the key undo the text.
  EXPECT_TRUE(input.BackPressed());
  EXPECT_EQ(game.TextOf("Name"), "a한글");
}

TEST(DropDown, ChoosesByTapAndClosesOnATapBeside) {
  Game game;
  std::vector<int> heard;
  Show(Choice({"One", "Two"}, [&](int index) { heard.push_back(index); }));
  // The second opening ends with a tap beside the list, which closes it without a choice, so only
  // index 1 is heard.
  game.Tap("Choice").Tap("DropDownList/Two").Tap("Choice").TapAt({0, 500});
  EXPECT_THAT(heard, ElementsAre(1));
  EXPECT_EQ(game.TextOf("Choice"), "Two");
  EXPECT_FALSE(game.IsShown("DropDownList"));
}

TEST(AutoFade, ClearsTheScreenAndThenGetsOutOfTheWay) {
  Game game;
  const Ref<Sprite> sheet = AutoFade::Instance()->fadeOutUIImage;
  game.Run(0.4);
  EXPECT_NEAR(sheet->color.a, 0.5, 0.05);
  game.Run(0.5);
  // A sheet that is merely transparent would not do; it has to be switched off once the fade is
  // over.
  EXPECT_FALSE(sheet->IsEnabled());
}

}  // namespace
