// The pieces of the theme that take input.
#include "engine/draw/clip.h"
#include "engine/input/touchable.h"
#include "ui/dynamic_scroll_rect.h"
#include "ui/theme.h"
#include "ui/widgets/box.h"
#include "ui/widgets/drop_down.h"
#include "ui/widgets/push_button.h"
#include "ui/widgets/text_field.h"
#include "ui/widgets/toggle_button.h"

namespace {

// The full-size button height. Lozenge divides the wanted height by it, so slices and padding
// shrink along with the button.
constexpr float kButtonHeight = 106;
constexpr float kSmallButtonHeight = 72;
constexpr float kFieldHeight = 76;

// Only the face sinks, so that a dialog can scale the whole button at the same time.
Widget Pressable(Widget face, const Handler<>& onTap) {
  // The face takes the whole width and height of the outer node, so a size set on the button
  // afterwards reaches the picture as well.
  face.Stretch().GetBox().fillsHeight = true;
  const Widget button = Stack(face).OnTap(onTap);
  // This counts on OnTap having just put a PushButton on the node, so the two lines can't trade
  // places.
  PushButton& push = *button.GetNode().Get<PushButton>();
  push.face = face.GetNode();
  // With a background set, PushButton shows its disabled state by turning this picture grey;
  // without one it would fade the face to half instead.
  push.background = face.GetNode().Get<Sprite>();
  return button;
}

// The bottom padding is larger than the top, which lifts the content above the middle. At a height
// of 72 the scale is 72 / 106 = 0.68, so the sides get 19 units, the top 2.7 and the bottom 9.5.
Widget Lozenge(Widget content, Hue hue, float height) {
  const float scale = height / kButtonHeight;
  const Widget face = Stack(content.Stretch(false)).On(InHue("ui/button", hue));
  face.GetNode().Get<Sprite>()->sliceScale = scale;
  return face.Pad(28 * scale, 4 * scale, 28 * scale, 14 * scale);
}

Widget PictureButton(std::string_view shape, std::string_view icon, Hue hue, const Handler<>& onTap,
                     float size) {
  // Pictures under "glyphs/" are drawn smaller than other icons: on a button of 100 they get 56
  // units, the others 72.
  const bool isGlyph = icon.starts_with("glyphs/");
  const Widget face = Stack(Icon(icon, size * (isGlyph ? 0.56f : 0.72f))).On(InHue(shape, hue));
  face.GetNode().Get<Sprite>()->sliceScale = size / 108;
  // Padding only the bottom by a twentieth raises the icon by half of that, 2.5 units on a button
  // of 100.
  const Widget button = Pressable(face.Pad(0, 0, 0, size * 0.05f), onTap);
  // The Touchable is there by now because PushButton adds one to its node in OnCreate.
  button.GetNode().Get<Touchable>()->margin = 6;
  return button.Size(size, size).Named(std::string(icon));
}

Widget SwitchLook(bool on) {
  const Widget knob = Icon(InHue("ui/round", Hue::Cream), 62);
  // The offset points inwards from whichever end the knob is at, so the two looks mirror each
  // other.
  const Widget look = Stack(knob.At(on ? Anchor::kRight : Anchor::kLeft, {on ? -26.f : 26.f, 0}));
  look.On(on ? InHue("ui/fill", Hue::Green) : "ui/track").Size(108, 50);
  look.GetNode().Get<Sprite>()->sliceScale = 1.25f;
  return look;
}

Widget Scrolling(ScrollView::Direction direction, float height, Widget content) {
  const bool runsDown = direction == ScrollView::Direction::Down;
  // The sheet is tied to the view across the scrolling direction and free along it. Running down,
  // it takes the view's width and keeps the height of its content; running sideways, it takes the
  // height and keeps the width.
  const Widget sheet = Stack(content).Named("Content").Inside(Anchor::kCenter).Stretch(runsDown);
  sheet.GetBox().fillsHeight = !runsDown;
  if (runsDown) sheet.Pad(ScrollView::kScrollBarRoom, 0);
  const Widget view = Stack(sheet).Named("Scroll").Height(height).Stretch();
  view.GetNode().Add<ScrollView>(direction, sheet.GetNode()).ShowScrollBar();
  return view;
}

}  // namespace

// The outline is the dark shade of `hue`, so pass the hue of the button that the label sits on.
// PushButton replaces this outline with a grey one while it is disabled.
Widget ButtonLabel(Wording words, Hue hue) {
  return Lettering(std::move(words), OutlinedStyle(42, DarkOf(hue)));
}

Widget Button(Widget content, Hue hue, const Handler<>& onTap) {
  const Widget button = Pressable(Lozenge(content, hue, kButtonHeight), onTap);
  button.GetNode().Get<PushButton>()->popsIn = true;
  // The height is fixed while the width follows the content from 270 up: content 300 wide plus 28
  // of padding on each side makes a button of 356.
  return button.Named("Button").Height(kButtonHeight).MinSize(270, 0);
}

Widget Button(Wording words, Hue hue, const Handler<>& onTap) {
  // The wording is copied into the label rather than moved, because its text is still needed for
  // the name.
  return Button(ButtonLabel(words, hue), hue, onTap).Named(words.text);
}

Widget IconButton(std::string_view icon, Wording words, Hue hue, const Handler<>& onTap) {
  return Button(Row(Icon(icon, 58), ButtonLabel(words, hue)).Gap(8), hue, onTap)
      .Named(words.text.empty() ? std::string(icon) : words.text);
}

Widget SmallButton(Wording words, Hue hue, const Handler<>& onTap) {
  // The font goes from 42 to 28, a factor of 0.67, which keeps it close to the 0.68 by which
  // Lozenge shrinks the padding.
  return Pressable(Lozenge(ButtonLabel(words, hue).FontSize(28), hue, kSmallButtonHeight), onTap)
      .Named(words.text)
      .Height(kSmallButtonHeight)
      .MinSize(150, 0);
}

Widget RoundButton(std::string_view icon, Hue hue, const Handler<>& onTap, float size) {
  return PictureButton("ui/round", icon, hue, onTap, size);
}

Widget SquareButton(std::string_view icon, Hue hue, const Handler<>& onTap, float size) {
  return PictureButton("ui/tile", icon, hue, onTap, size);
}

Widget Link(Wording words, const Handler<>& onTap) {
  const Color color = DarkOf(Hue::Blue);
  const Widget underline = Widget("Underline").Height(2).Stretch().Tint(color);
  // Without Stretch(false) the column could be wider than the words, and the underline, which
  // stretches, would run on past them. The padding belongs to the node that takes the tap.
  return Column(Label(words).FontSize(26).Tint(color), underline)
      .Gap(0)
      .Pad(6, 10)
      .Stretch(false)
      .Named(words.text)
      .OnTap(onTap);
}

Widget Toggle(Widget off, Widget on, const Handler<bool>& onChange) {
  const Widget widget = Stack(off, on).Named("Toggle");
  auto& toggle = widget.GetNode().Add<ToggleButton>(off.GetNode(), on.GetNode());
  // A handler that names a method finds its dialog only when it is called, so it can be bound here
  // although the toggle has no parent yet.
  if (onChange) toggle.onValueChanged.Add(onChange.For(widget.GetNode()));
  return widget.OnTap({&toggle, &ToggleButton::Tap});
}

Widget CheckBox(const Handler<bool>& onChange) {
  // Made by a function because the two looks need a box each: a node can't hang under two parents.
  const auto box = [] { return Widget("Box").On("ui/field").Size(60, 60); };
  return Toggle(box(), box().With(Icon("icons/check", 68).At(Anchor::kCenter, {5, 5})), onChange)
      .Size(68, 68);
}

Widget OnOffSwitch(const Handler<bool>& onChange) {
  return Toggle(SwitchLook(false), SwitchLook(true), onChange).Size(120, 68);
}

Widget Tab(Wording words, const Handler<>& onChosen) {
  const auto look = [](Widget label, Hue hue) {
    return Lozenge(label.FontSize(28), hue, kSmallButtonHeight)
        .Height(kSmallButtonHeight)
        .Stretch();
  };
  const Widget tab = Toggle(look(Label(words).Tint(kSoftInk), Hue::Cream),
                            look(ButtonLabel(words, Hue::Orange), Hue::Orange));
  Node& node = tab.GetNode();
  // Switching off is ignored, so moving from one tab to another runs only the handler of the tab
  // that was switched on.
  node.Get<ToggleButton>()->onValueChanged.Add(node, [chosen = onChosen.For(node)](bool on) {
    if (on) chosen();
  });
  // When all tabs in a row grow, Box gives them equal widths, whatever the length of their words.
  return tab.Named(words.text).Grow();
}

Widget RadioGroup(Widget toggles) { return toggles.Having<ToggleGroup>(); }

Widget Field(Wording placeholder, int characterLimit, int lines) {
  const Vec2 corner = lines > 1 ? Anchor::kTopLeft : Anchor::kLeft;
  // One line gives 40. The window adds 16 and the field's own padding 20, which comes to 76, the
  // same as kFieldHeight; three lines give 112 and a field of 148.
  const float inner = 4 + 36 * static_cast<float>(lines);
  // Copied now, since the placeholder is moved into the hint below and the name is set after that.
  const std::string name = placeholder.text;
  Ref<Text> label;
  Ref<Node> hint;
  const Widget words = Label().Align(corner).Height(inner).As(label);
  // One line runs on behind the edges of its window, however long it gets.
  const Widget window = Stack(
      lines > 1 ? words : words.Inside(Anchor::kLeft),
      Label(std::move(placeholder)).Tint(BodyOf(Hue::Grey)).Align(corner).Height(inner).As(hint));
  const Widget field = Stack(window.Pad(0, 8).Height(inner + 16).Stretch().Having<Clip>());
  label->style.wrap = lines > 1;
  field.GetNode().Add<TextField>(label, hint).characterLimit = characterLimit;
  return field.Named(name).On("ui/field").Pad(20, 12, 20, 8).MinSize(200, kFieldHeight).Stretch();
}

Widget NumberField(Wording placeholder, int digits) {
  const Widget field = Field(std::move(placeholder), digits);
  // As only digits are accepted, the character limit passed to Field is also the limit on digits.
  field.GetNode().Get<TextField>()->digitsOnly = true;
  return field;
}

Widget Choice(std::vector<std::string> options, const Handler<int>& onChange) {
  Ref<Text> caption;
  // The caption grows and so pushes the arrow to the right-hand edge.
  const Widget choice =
      Row(Label().Left().Grow().As(caption), Icon("glyphs/down", 34).Tint(DarkOf(Hue::Cream)));
  auto& dropDown = choice.GetNode().Add<DropDown>(caption);
  dropDown.SetOptions(std::move(options));
  if (onChange) dropDown.onValueChanged.Add(onChange.For(choice.GetNode()));
  return choice.Named("Choice")
      .On("ui/field")
      .Pad(20, 4, 18, 0)
      .Height(kFieldHeight)
      .MinSize(240, 0)
      .OnTap({&dropDown, &DropDown::ShowList});
}

Widget Scroll(float height, Widget content) {
  return Scrolling(ScrollView::Direction::Down, height, content);
}

Widget SideScroll(float height, Widget content) {
  return Scrolling(ScrollView::Direction::Right, height, content);
}

Widget RecyclingList(float height) {
  const Widget list = Widget("List").Height(height).Stretch();
  list.GetNode().Add<DynamicScrollRectVertical>().ShowScrollBar();
  return list;
}
