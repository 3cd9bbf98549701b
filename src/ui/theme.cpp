// Colours, arrangement, surfaces, letters and pictures. The controls are in theme_controls.cpp.
#include "ui/theme.h"

#include <array>

#include "ui/image_manager.h"
#include "ui/locale.h"
#include "ui/simple_spin.h"
#include "ui/ui_image_text_pair.h"
#include "ui/ui_portrait.h"
#include "ui/widgets/box.h"
#include "ui/widgets/progress_bar.h"

namespace {

// One row of the palette. The name is also the suffix that picks the coloured variant of a sprite.
struct Shades {
  std::string_view name;
  std::uint32_t light, body, dark;
};

// The rows stand in the order of the enum Hue, whose value is the index. A new hue needs its row
// at the same place and a larger array size; a size without a row would compile and give black
// with an empty name.
constexpr std::array<Shades, 10> kHues{{
    {"red", 0xff8d86, 0xee3a4c, 0x951a33},
    {"orange", 0xffc46e, 0xff8a1e, 0xa8480a},
    {"yellow", 0xfff49a, 0xffd21f, 0xa87a06},
    {"green", 0xb4f07a, 0x4cc23c, 0x1f7428},
    {"blue", 0x8fdcff, 0x2a9bf2, 0x14539e},
    {"purple", 0xd3a4ff, 0x9552ee, 0x52249e},
    {"pink", 0xffc4e6, 0xff72bd, 0xa82a72},
    {"cream", 0xfffdf4, 0xffeecb, 0xc08a4a},
    {"wood", 0xf0bd7c, 0xc98444, 0x6f3d19},
    {"grey", 0xe6e9f2, 0xaab1c6, 0x5d6582},
}};

const Shades& ShadesOf(Hue hue) { return kHues[static_cast<std::size_t>(hue)]; }

Widget Flowing(std::string name, Box::Flow flow, float gap) {
  const Widget widget(std::move(name));
  widget.GetBox().flow = flow;
  return widget.Gap(gap).Stretch();
}

// Stretches by default. Pieces that should not, such as Tile and Ribbon, switch it off again later
// in their chain.
Widget Surface(std::string name, std::string_view sprite, Widget content) {
  return Widget(std::move(name)).On(sprite).With(content).Stretch();
}

// Both refs must have been filled by As before this is called, so the callers build their row or
// stack in a statement of its own first.
Widget Paired(Widget widget, Ref<Sprite> icon, Ref<Text> count) {
  return widget.Having<UIImageTextPair>(std::move(icon), std::move(count));
}

}  // namespace

Color LightOf(Hue hue) { return Color::Hex(ShadesOf(hue).light); }
Color BodyOf(Hue hue) { return Color::Hex(ShadesOf(hue).body); }
Color DarkOf(Hue hue) { return Color::Hex(ShadesOf(hue).dark); }

std::string InHue(std::string_view sprite, Hue hue) {
  // An earlier hue is cut off first, so "ui/tile@green" in red becomes "ui/tile@red". A name
  // without "@" is kept whole, as substr then runs to its end.
  return fmt::format("{}@{}", sprite.substr(0, sprite.find('@')), ShadesOf(hue).name);
}

void SetHue(Sprite& sprite, Hue hue) { sprite.name = InHue(sprite.name, hue); }

std::string MascotSprite(Mascot mood) {
  // In the order of the enum Mascot, whose value is the index.
  constexpr std::array kMoods{"happy", "wave", "cheer", "wink", "sad", "bored", "surprised"};
  return std::string("mascot/") + kMoods[static_cast<std::size_t>(mood)];
}

TextStyle InkStyle(float size) { return {.size = size, .color = kInk}; }

TextStyle OutlinedStyle(float size, Color outline) {
  // The outline and the lip grow with the letters: size 48 gets an outline of 5.08 and a lip of
  // 2.88.
  return {.size = size, .outline = 1 + size * 0.085f, .outlineColor = outline, .lip = size * 0.06f};
}

Wording Verbatim(std::string text) {
  // The constructors take any string for a text key, so the mark has to be removed afterwards.
  Wording words(std::move(text));
  words.isKey = false;
  return words;
}

Widget detail::EmptyRow() { return Flowing("Row", Box::Flow::Row, 16); }
Widget detail::EmptyColumn() { return Flowing("Column", Box::Flow::Column, 24); }

Widget detail::EmptyGrid(int columns) {
  const Widget grid = Flowing("Grid", Box::Flow::Grid, 16);
  grid.GetBox().columns = columns;
  return grid;
}

// Takes up room both ways, so it works in a row as well as in a column.
Widget Space(float size) { return Widget("Space").Size(size, size); }
Widget Spring() { return Widget("Spring").Grow(); }

Widget Divider() {
  return Widget("Divider").Height(3).Stretch().Tint(DarkOf(Hue::Cream).WithAlpha(0.3f));
}

Widget Well(Widget content) { return Surface("Well", "ui/well", content).Pad(18, 20, 18, 18); }
Widget Card(Widget content) {
  return Surface("Card", "ui/card", content).Pad(16, 12, 16, 18).MinSize(0, 84);
}
Widget Card(Hue hue, Widget content) { return Card(content).On(InHue("ui/card_lit", hue)); }

Widget Tile(Hue hue, Widget content) {
  return Surface("Tile", InHue("ui/tile", hue), content).Pad(16, 12, 16, 18).Stretch(false);
}

Widget Bubble(Widget content, Vec2 tailSide) {
  // The direction from the middle of the bubble to its tail. The middle itself is no valid side,
  // since it gives no direction.
  const Vec2 outward = (tailSide - Anchor::kCenter).Normalized();
  // The tail covers the rim where it joins, and the rim is thicker below.
  const float standOff = outward.y < 0 ? 7 : 11;
  // The picture points down as drawn. A tail at the bottom has an angle of -90 and is not turned,
  // while one at the right has 0 and is turned by 90.
  const Widget tail = Image("ui/bubble_tail").Named("Tail").Rotated(outward.Angle() + 90);
  return Surface("Bubble", "ui/bubble", content)
      .Pad(30, 22, 30, 28)
      .MinSize(124, 124)
      .Stretch(false)
      .With(tail.At(tailSide, outward * standOff));
}

Widget Ribbon(Wording title, Hue hue) {
  const Widget words = Lettering(std::move(title), OutlinedStyle(48, DarkOf(hue)));
  return Surface("Ribbon", InHue("ui/ribbon", hue), words)
      .Stretch(false)
      .Pad(66, 6, 66, 26)
      .Height(116)
      .MinSize(440, 0)
      .MaxWidth(540);
}

Widget Lettering(Wording words, const TextStyle& style) {
  const Widget widget("Label");
  // A key is not shown as text itself: the label starts empty and LocaleSingle gets the key.
  // Verbatim text is set here directly. An empty key gets no LocaleSingle either, which leaves the
  // label free for its owner to fill.
  Text& text = widget.GetNode().Add<Text>(words.isKey ? "" : words.text, style);
  widget.GetBox().text = text;
  if (words.isKey && !words.text.empty()) widget.Having<LocaleSingle>(text, std::move(words.text));
  return widget;
}

Widget Heading(Wording words) { return Lettering(std::move(words), InkStyle(38)); }
Widget Label(Wording words) { return Lettering(std::move(words), InkStyle(30)); }
Widget Paragraph(Wording words) { return Label(std::move(words)).Lines(6); }

Widget Caption(Wording words) {
  return Lettering(std::move(words), InkStyle(23)).Tint(kSoftInk).Lines(3);
}

Widget Outlined(Wording words, float size) {
  return Lettering(std::move(words), OutlinedStyle(size));
}

Widget Headline(Wording words, Hue hue) {
  return Lettering(std::move(words), OutlinedStyle(64, DarkOf(hue)));
}

Widget Icon(std::string_view sprite, float size) {
  const Widget widget("Icon");
  Sprite& picture = widget.GetNode().Add<Sprite>(sprite);
  // The box is square, but the picture in it may not be.
  picture.keepAspect = true;
  widget.GetBox().icon = picture;
  return widget.Size(size, size);
}

Widget Image(std::string_view sprite) {
  const Vec2 size = Sprite::NaturalSize(sprite);
  return Widget("Image").On(sprite).Size(size.x, size.y);
}

Widget ItemIcon(int itemID, float size) {
  // This id does not go through GetIconImage, but takes the first entry of ItemIconImage.
  constexpr int kFiveMoves = 1;
  return Icon(
      itemID == kFiveMoves ? ImageManager::ItemIconImage[0] : ImageManager::GetIconImage(itemID),
      size);
}

Widget Portrait(Mascot mood, float size) { return Icon(MascotSprite(mood), size).Named("Dulcie"); }

Widget Avatar(float size) {
  Ref<Sprite> picture;
  // The frame comes last and so lies over the edge of the picture, which is a little smaller: 79.2
  // in a frame of 88.
  const Widget avatar = Stack(Icon(ImageManager::defaultPortrait, size * 0.9f).As(picture),
                              Icon("ui/avatar_frame", size));
  return avatar.Named("Avatar").Size(size, size).Having<UIPortrait>(picture);
}

Widget Shining(Widget prize, float size) {
  const Color gold = Color::Hex(0xffc933);
  // From back to front: glow, rays, prize. At a size of 340 the rays measure 391, but the minimum
  // size is only 255. The negative speed turns them clockwise, once in 20 seconds.
  return Stack(Icon("ui/glow", size).Tint(gold.WithAlpha(0.7f)).At(Anchor::kCenter),
               Icon("ui/rays", size * 1.15f).Tint(gold).Having<SimpleSpin>(-18).At(Anchor::kCenter),
               prize)
      .MinSize(size * 0.75f, size * 0.75f);
}

// Clockwise, one turn in 1.5 seconds.
Widget Spinner(float size) { return Icon("ui/spinner", size).Having<SimpleSpin>(-240); }

Widget Amount(std::string_view icon, std::string amount, float size) {
  Ref<Sprite> picture;
  Ref<Text> count;
  // As fills both refs while the row is built. At a size of 48 the number has letters of 33.6 and
  // stands 6 from the icon.
  const Widget row = Row(Icon(icon, size).As(picture),
                         Label(Verbatim(std::move(amount))).FontSize(size * 0.7f).As(count));
  return Paired(row.Gap(size / 8).Stretch(false), picture, count);
}

Widget Reward(std::string_view icon, std::string amount, float size) {
  Ref<Sprite> picture;
  Ref<Text> count;
  // A fixed part keeps the number legible on small icons: 108 gives letters of 33.6, and 96 gives
  // 31.2.
  const float letters = 12 + size * 0.2f;
  const Widget reward =
      Stack(Icon(icon, size).As(picture), Outlined(Verbatim(std::move(amount)), letters)
                                              .MaxWidth(size * 1.2f)
                                              .At(Anchor::kBottom, {0, letters * 0.55f})
                                              .As(count));
  // Half a letter size is added to the height for the number at the bottom edge. A reward of 108
  // is thus 124.8 high, with the icon aligned to the top.
  return Paired(reward.Named("Reward").Align(Anchor::kTop).Size(size, size + letters * 0.5f),
                picture, count);
}

Widget RewardTile(std::string_view icon, std::string amount) {
  return Card(Reward(icon, std::move(amount), 96)).Stretch(false).Size(134, 146);
}

Widget Counter(std::string_view icon, float width) {
  Ref<Sprite> picture;
  Ref<Text> count;
  const Widget pill =
      Stack(Label().As(count), Icon(icon, 78).At(Anchor::kLeft, {24, 2}).As(picture));
  return Paired(pill.Named("Counter").On("ui/pill").Size(width, 66).Pad(64, 2, 20, 8), picture,
                count);
}

Widget Tag(Wording words, Hue hue) {
  // The stack carries the coloured surface, so the label inside keeps only its letters. The
  // minimum width equals the height, so a single digit does not make the tag narrower than it is
  // high.
  return Stack(Lettering(std::move(words), OutlinedStyle(25, DarkOf(hue))))
      .Named("Tag")
      .On(InHue("ui/tag", hue))
      .Pad(12, 0, 12, 3)
      .Height(50)
      .MinSize(50, 0);
}

Widget Badge(Wording words, Hue hue) {
  return Tag(std::move(words), hue).Named("Badge").At(Anchor::kTopRight, {-12, -12});
}

Widget Bar(Hue hue, float height) {
  constexpr float kDrawnHeight = 40;
  const Widget bar = Widget("Bar").On("ui/track").Height(height).MinSize(160, 0).Stretch();
  // The rims of the track are scaled along with its height: a bar of 20 draws them at half their
  // size. The filling needs the same scale to fit into the track.
  bar.GetNode().Get<Sprite>()->sliceScale = height / kDrawnHeight;
  Node& filling = bar.GetNode().AddChild("Filling");
  // Held at its left end, so a change of width moves only the right one.
  filling.anchor = filling.pivot = Anchor::kLeft;
  Sprite& picture = filling.Add<Sprite>(InHue("ui/fill", hue));
  picture.sliceScale = height / kDrawnHeight;
  // The label is added after the filling and so lies in front of it. It starts without text, and
  // its letters are 26 high in a bar of 40.
  return bar.With(Outlined({}, height * 0.65f).At(Anchor::kCenter)).Having<ProgressBar>(picture);
}
