/*
 * Reads a text into letters and steps the scale down from 1 until the lines fit the box. The
 * constructor does all of this and ends with a hash of the look; measuring and painting then read
 * the lines and the scale that the last trial left. Line widths are in ems, so size and scale turn
 * them into node units, and painting turns those into pixels.
 */
#include "engine/draw/text_block.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <limits>

#include "engine/draw/outline.h"
#include "engine/run.h"
#include "engine/strings.h"

namespace {

constexpr float kShrinkStep = 0.025f;
constexpr float kUnlimited = std::numeric_limits<float>::max();

// In ems. A box made to a text's measure must hold it in spite of rounding.
constexpr float kSlack = 0.02f;
// In ems. A line needs less height than it keeps from its neighbour.
constexpr float kLeastLineHeight = 0.95f;
constexpr float kOverhang = 0.2f;

// Comparing and hashing go by this opaque style, so a text that fades keeps its layout and its
// key.
TextStyle Opaque(TextStyle style) {
  style.color.a = 1;
  return style;
}

// The loops cover only the overlap: with a left of -3 they start at column 3 of the run. Where
// runs overlap, the more opaque pixel stays.
void Stamp(Picture& target, const Picture& run, int left, int top) {
  for (int y = std::max(0, -top); y < std::min(run.Height(), target.Height() - top); ++y) {
    for (int x = std::max(0, -left); x < std::min(run.Width(), target.Width() - left); ++x) {
      Pixel& pixel = target.Row(top + y)[left + x];
      if (run.At(x, y).a > pixel.a) pixel = run.At(x, y);
    }
  }
}

}  // namespace

TextBlock::TextBlock(std::string_view text, const TextStyle& style, Vec2 box)
    : typeface(RunState<Typeface>()),
      typefaceRevision(typeface.Revision()),
      text(text),
      style(Opaque(style)),
      box(box),
      letters(ReadLetters(text, style.colorTags, typeface)) {
  const float smallest = std::clamp(style.minScale, kShrinkStep, 1.f);
  bool fits = false;
  // With a smallest scale of 0.5 this makes about twenty trials and cuts no word; with 1 it makes
  // none.
  for (float trial = 1; trial > smallest && !fits; trial -= kShrinkStep) {
    fits = TryToFit(trial, false);
  }
  // Only at the smallest scale may words be cut. If that fails as well, its lines and scale stay
  // in use.
  if (!fits && !TryToFit(smallest, true)) {
    problems.push_back(fmt::format("text overflows: \"{}\" in {} x {}", text, box.x, box.y));
  }
  for (const Letter& letter : letters) {
    if (!letter.glyph.missing) continue;
    problems.push_back(
        fmt::format("missing glyph: U+{:04X} in \"{}\"", std::uint32_t{letter.character}, text));
  }
  // Must come after the trials, since it mixes in the scale and the lines they settled on.
  key = HashLook();
}

bool TextBlock::IsFor(std::string_view otherText, const TextStyle& otherStyle,
                      Vec2 otherBox) const {
  return text == otherText && style == Opaque(otherStyle) && box == otherBox &&
         typefaceRevision == typeface.Revision();
}

bool TextBlock::TryToFit(float tryScale, bool splitWords) {
  scale = tryScale;
  const float em = style.size * scale;
  // A box 320 wide and a size of 32 without outline give 10.02 ems at full scale and 20.02 at
  // half.
  const float room = box.x > 0 ? (box.x - 2 * style.outline * scale) / em + kSlack : kUnlimited;
  // What hangs from the top is read or written like a page, and fills its lines.
  const bool isPage = style.verticalAlign == TextVAlign::Top;
  lines = style.wrap && box.x > 0 && !isPage
              ? BreakLinesEvenly(letters, room, splitWords)
              : BreakLines(letters, style.wrap ? room : kUnlimited, splitWords);
  // Even an empty text has one line, so the subtraction cannot wrap. Two lines of size 32 with a
  // spacing of 1.2 need (1.2 + 0.95) * 32 = 68.8.
  const float height = ((lines.size() - 1) * style.lineSpacing + kLeastLineHeight) * em;
  return (box.y <= 0 || height <= box.y) &&
         std::ranges::all_of(lines, [room](const TextLine& line) { return line.width <= room; });
}

std::uint64_t TextBlock::HashLook() const {
  std::uint64_t hash = std::hash<std::string>()(text);
  const auto mix = [&hash](std::uint64_t value) { hash = (hash ^ value) * 0x100000001b3; };
  for (const float number : {style.size, style.outline, style.lip, style.lineSpacing, scale}) {
    mix(std::bit_cast<std::uint32_t>(number));
  }
  mix(std::bit_cast<std::uint32_t>(ToPixel(style.color)));
  mix(std::bit_cast<std::uint32_t>(ToPixel(style.outlineColor)));
  mix(static_cast<int>(style.align));
  mix(style.colorTags);
  mix(typefaceRevision);
  // The box itself is not mixed in, so equal texts that break alike at the same scale can share a
  // key.
  for (const TextLine& line : lines) mix(line.count);
  return hash;
}

Vec2 TextBlock::Size() const {
  // Each line counts with its full spacing, so the result can be higher than the box: one line of
  // size 32 gives 38.4 here, while TryToFit asks for 30.4.
  const float widest = std::ranges::max(lines, {}, &TextLine::width).width;
  return Vec2{widest * style.size + 2 * style.outline,
              lines.size() * style.lineSpacing * style.size} *
         scale;
}

float TextBlock::Margin() const {
  return (kOverhang * style.size + style.outline + style.lip) * scale;
}

Picture TextBlock::Rasterise(int width, int height) const {
  const Vec2 extent = Size() + Vec2{2, 2} * Margin();
  const float pixelsPerUnit = (width + height) / (extent.x + extent.y);
  const float em = style.size * scale * pixelsPerUnit;

  Picture picture(width, height, ToPixel(style.color.WithAlpha(0)));
  // Capitals and digits sit in the middle of their line.
  float baseline = height / 2.f - (lines.size() - 1) * style.lineSpacing * em / 2 +
                   (Typeface::kCapitalHeight * em - style.lip * scale * pixelsPerUnit / 2) / 2;
  for (const TextLine& line : lines) {
    PaintLine(picture, line, baseline, pixelsPerUnit);
    baseline += style.lineSpacing * em;
  }
  if (style.outline > 0 || style.lip > 0) {
    AddOutline(picture, style.outline * scale * pixelsPerUnit, style.lip * scale * pixelsPerUnit,
               ToPixel(style.outlineColor));
  }
  return picture;
}

void TextBlock::PaintLine(Picture& picture, const TextLine& line, float baseline,
                          float pixelsPerUnit) const {
  std::vector<Typeface::Run> runs;
  int width = 0;
  // A run ends where the face or the colour changes. Runs are collected first because alignment
  // needs their total width.
  for (auto rest = std::span(letters).subspan(line.first, line.count); !rest.empty();) {
    const Letter& first = rest.front();
    const auto end = std::ranges::find_if(rest, [&](const Letter& letter) {
      return letter.glyph.face != first.glyph.face || letter.color != first.color;
    });
    runs.push_back(typeface.Render(first.glyph.face, ToUtf8({rest.begin(), end}),
                                   style.size * scale * pixelsPerUnit,
                                   ToPixel(first.color.value_or(style.color))));
    width += runs.back().picture.Width();
    rest = {end, rest.end()};
  }

  // Size includes the outline but not the margin, so letters begin past both. In a picture 200
  // wide, with an inset of 10 and runs 100 wide, left is 10, 50 or 90 by alignment.
  const float inset = (Margin() + style.outline * scale) * pixelsPerUnit;
  int left = RoundHalfToEven(Lerp(inset, picture.Width() - inset - width, ShareOf(style.align)));
  for (const Typeface::Run& run : runs) {
    Stamp(picture, run.picture, left, RoundHalfToEven(baseline) - run.baseline);
    left += run.picture.Width();
  }
}
