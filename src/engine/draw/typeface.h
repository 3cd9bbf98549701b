// The game's fonts as one: a rounded Latin face, a broader one for whatever that lacks, and emoji
// where the system has them.
// Lengths are in ems, so they hold at any size.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/draw/picture.h"

class Typeface {
 public:
  enum class Face { Latin, Fallback, Emoji };

  struct Glyph {
    Face face = Face::Latin;
    float advance = 0;
    bool missing = false;
  };

  struct Run {
    Picture picture;
    int baseline = 0;
  };

  static constexpr float kCapitalHeight = 0.73f;

  Typeface();
  ~Typeface();

  void SetLanguage(std::string_view code);
  // Changes whenever the same text would come out differently.
  int Revision() const { return revision; }

  // Among Cyrillic letters, plain Latin ones and digits take their face, which is the lighter.
  Glyph GlyphOf(char32_t character, bool isAmongCyrillic);
  // Emoji bring colours of their own.
  Run Render(Face face, const std::string& utf8, float pixelsPerEm, Pixel color);

 private:
  class Font;
  Font& FontOf(Face face);
  Run RenderEmoji(const std::string& utf8, float pixelsPerEm);

  std::string fallbackFamily;
  int revision = 0;
  std::array<std::unique_ptr<Font>, 3> fonts;  // By face.
  // By the face that was tried first.
  std::array<std::unordered_map<char32_t, Glyph>, 2> glyphs;
};
