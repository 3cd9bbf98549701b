// The look of the game, as pieces from which dialogs, the HUD and the lobby are put together. A
// screen says what it holds; colours, sizes and spacing are decided here. widgets/widget.h has the
// methods that adjust a piece, and `gallery --only Theme` shows them all.
//
// A dialog's panel leaves 600 units of width to its content, and about 1000 of height.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/sprite.h"
#include "engine/draw/text.h"
#include "ui/locale_manager.h"
#include "ui/widgets/widget.h"

enum class Hue { Red, Orange, Yellow, Green, Blue, Purple, Pink, Cream, Wood, Grey };
enum class Mascot { Happy, Wave, Cheer, Wink, Sad, Bored, Surprised };

inline constexpr Color kInk = Color::Hex(0x3a2a5c);
inline constexpr Color kSoftInk = Color::Hex(0x80664e);

Color LightOf(Hue hue);
Color BodyOf(Hue hue);
Color DarkOf(Hue hue);
// "ui/tile" in green is "ui/tile@green".
std::string InHue(std::string_view sprite, Hue hue);
void SetHue(Sprite& sprite, Hue hue);
std::string MascotSprite(Mascot mood);

// Dark letters for cream, and white ones with an outline for everything else.
TextStyle InkStyle(float size);
TextStyle OutlinedStyle(float size, Color outline = kInk);

// What a label says: a text key, which follows the language; Verbatim("x3"); or nothing yet.
struct Wording {
  Wording() = default;
  Wording(const char* key) : text(key) {}
  Wording(std::string key) : text(std::move(key)) {}
  Wording(std::string_view key) : text(key) {}

  std::string text;
  bool isKey = true;
};
Wording Verbatim(std::string text);

// Arrangement. Children are widgets or vectors of them.
namespace detail {
Widget EmptyRow();
Widget EmptyColumn();
Widget EmptyGrid(int columns);
}  // namespace detail

template <class... Children>
Widget Row(const Children&... children) {
  return detail::EmptyRow().With(children...);
}
template <class... Children>
Widget Column(const Children&... children) {
  return detail::EmptyColumn().With(children...);
}
template <class... Children>
Widget Grid(int columns, const Children&... children) {
  return detail::EmptyGrid(columns).With(children...);
}
// One on top of the other, the last in front.
template <class... Children>
Widget Stack(const Children&... children) {
  return Widget("Stack").With(children...);
}
Widget Space(float size);
Widget Spring();  // Pushes its neighbours apart.
Widget Divider();

// Surfaces.
Widget Well(Widget content);           // Sunk into the panel.
Widget Card(Widget content);           // Raised: a row of a list, an offer.
Widget Card(Hue hue, Widget content);  // The same, picked out.
Widget Tile(Hue hue, Widget content);  // A glossy block for white letters or an icon.
// Speech. Its tail is on the side that the anchor names.
Widget Bubble(Widget content, Vec2 tailSide = Anchor::kBottom);
Widget Ribbon(Wording title, Hue hue);

// Letters. Only a paragraph wraps, unless told otherwise; all shrink to fit. As(Ref<Text>).
Widget Lettering(Wording words, const TextStyle& style);
Widget Heading(Wording words = {});
Widget Label(Wording words = {});
Widget Paragraph(Wording words = {});
Widget Caption(Wording words = {});  // Small print.
Widget Outlined(Wording words = {}, float size = 36);
Widget Headline(Wording words = {}, Hue hue = Hue::Purple);  // A score, a "Well done!".

// Pictures. As(Ref<Sprite>); one without a name shows nothing.
Widget Image(std::string_view sprite);  // At the size it was drawn.
Widget Icon(std::string_view sprite = {}, float size = 96);
Widget ItemIcon(int itemID, float size = 96);
Widget Portrait(Mascot mood, float size = 280);
Widget Avatar(float size = 88);                  // A player's picture. As(Ref<UIPortrait>).
Widget Shining(Widget prize, float size = 340);  // Rays turn behind it.
Widget Spinner(float size = 80);

// Amounts. As(Ref<Text>) for the number, or As(Ref<UIImageTextPair>) for icon and number.
Widget Amount(std::string_view icon, std::string amount = {}, float size = 48);  // Side by side.
Widget Reward(std::string_view icon = {}, std::string amount = {}, float size = 108);
Widget RewardTile(std::string_view icon = {}, std::string amount = {});  // On a card.
Widget Counter(std::string_view icon, float width = 210);  // The pill of a top bar or a countdown.
Widget Tag(Wording words, Hue hue = Hue::Red);
Widget Badge(Wording words = {}, Hue hue = Hue::Red);  // On the top right corner of its parent.
Widget Bar(Hue hue = Hue::Green, float height = 40);   // As(Ref<ProgressBar>), As(Ref<Text>).

// Buttons. As(Ref<PushButton>); As(Ref<Text>) for the first label. Green says yes, blue offers
// something else, red gives up, purple plays a video.
Widget Button(Wording words, Hue hue, const Handler<>& onTap);
Widget Button(Widget content, Hue hue, const Handler<>& onTap);
Widget ButtonLabel(Wording words, Hue hue);  // For a button with content of its own.
Widget IconButton(std::string_view icon, Wording words, Hue hue, const Handler<>& onTap);
Widget SmallButton(Wording words, Hue hue, const Handler<>& onTap);  // For a row of a list.
Widget RoundButton(std::string_view icon, Hue hue, const Handler<>& onTap, float size = 84);
Widget SquareButton(std::string_view icon, Hue hue, const Handler<>& onTap, float size = 100);
Widget Link(Wording words, const Handler<>& onTap);

// Choices. As(Ref<ToggleButton>).
Widget Toggle(Widget off, Widget on, const Handler<bool>& onChange = {});
Widget CheckBox(const Handler<bool>& onChange = {});
Widget OnOffSwitch(const Handler<bool>& onChange = {});
Widget Tab(Wording words, const Handler<>& onChosen);
Widget RadioGroup(Widget toggles);  // Round a row of tabs or check boxes.

// Entry. As(Ref<TextField>), As(Ref<DropDown>).
Widget Field(Wording placeholder, int characterLimit, int lines = 1);
Widget NumberField(Wording placeholder, int digits);
Widget Choice(std::vector<std::string> options, const Handler<int>& onChange = {});

// Scrolling. As(Ref<ScrollView>), As(Ref<DynamicScrollRect>).
Widget Scroll(float height, Widget content);
Widget SideScroll(float height, Widget content);
Widget RecyclingList(float height);
