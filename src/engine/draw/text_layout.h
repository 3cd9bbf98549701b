// Breaks a text into lines: at spaces and after hyphens, and between the characters of Japanese and
// Chinese except where their punctuation forbids it. Lengths are in ems.
#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/draw/typeface.h"
#include "engine/geometry.h"

struct Letter {
  char32_t character = 0;
  Typeface::Glyph glyph;
  std::optional<Color> color;  // From a colour tag.
};

struct TextLine {
  std::size_t first = 0;
  std::size_t count = 0;
  float width = 0;
};

// Bytes that are not UTF-8 become question marks. Emoji are left out where no font has them.
std::vector<Letter> ReadLetters(std::string_view utf8, bool colorTags, Typeface& typeface);
std::string ToUtf8(std::span<const Letter> letters);

// A word wider than a line sticks out, unless `splitWords` allows cutting it anywhere.
std::vector<TextLine> BreakLines(std::span<const Letter> letters, float width, bool splitWords);
// Into as few lines, but of like length, so that no word is left over on the last. For short texts.
std::vector<TextLine> BreakLinesEvenly(std::span<const Letter> letters, float width,
                                       bool splitWords);
