/*
 * Chooses a face for each character, measures it, and draws runs of text into pictures. GlyphOf
 * finds which face has a character and how wide it is, and Render draws with such a face. Both get
 * their font from FontOf, which opens it on first use. Measuring and drawing share that one font,
 * so a size holds only until the next AtSize.
 */
#include "engine/draw/typeface.h"

#include <SDL_ttf.h>
#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>

#include "engine/strings.h"

namespace {

constexpr char kLatinFamily[] = "M PLUS 2:style=Black";
constexpr char kJapaneseFamily[] = "Noto Sans CJK JP:style=Bold";
constexpr char kKoreanFamily[] = "Noto Sans CJK KR:style=Bold";
constexpr char kChineseFamily[] = "Noto Sans CJK SC:style=Bold";

constexpr char kEmojiFamily[] = "emoji:color=true";

constexpr float kMeasuringSize = 1000;
constexpr float kEmojiAdvance = 1.2f;

// Sizes are whole points, and at this resolution a point is an eighth of a pixel.
constexpr int kDotsPerInch = 9;
constexpr int kPointsPerPixel = 72 / kDotsPerInch;

// Falls back on whatever the system has in place of a family that is not installed, but not on
// plain letters in place of coloured ones.
TTF_Font* OpenFamily(const std::string& family) {
  FcConfig* config = FcInitLoadConfigAndFonts();
  FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(family.c_str()));
  FcBool wantsColor = FcFalse, hasColor = FcFalse;
  // Read before the substitutions below, which can add properties that the family name did not ask
  // for.
  FcPatternGetBool(wanted, FC_COLOR, 0, &wantsColor);
  FcConfigSubstitute(config, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result{};
  TTF_Font* font = nullptr;
  if (FcPattern* found = FcFontMatch(config, wanted, &result)) {
    FcChar8* file = nullptr;
    int index = 0;
    FcPatternGetInteger(found, FC_INDEX, 0, &index);
    FcPatternGetBool(found, FC_COLOR, 0, &hasColor);
    // Turns down only a plain font where a coloured one was wanted. The file name belongs to the
    // pattern, so the font is opened before the pattern is destroyed.
    if (hasColor >= wantsColor && FcPatternGetString(found, FC_FILE, 0, &file) == FcResultMatch) {
      font = TTF_OpenFontIndex(reinterpret_cast<const char*>(file), kPointsPerPixel, index);
    }
    FcPatternDestroy(found);
  }
  FcPatternDestroy(wanted);
  FcConfigDestroy(config);
  // Hinting would fit letters to the pixel grid of each size, and widths measured at one size
  // would not hold at another.
  if (font) TTF_SetFontHinting(font, TTF_HINTING_NONE);
  return font;
}

// Cyrillic at 0x416 and kana at 0x3042 are beyond; é at 0xE9 and the dash at 0x2014 are not.
bool IsBeyondLatin(char32_t character) {
  constexpr char32_t kGreek = 0x370, kLatinAdditional = 0x1E00, kRadicals = 0x2E80;
  return (character >= kGreek && character < kLatinAdditional) || character >= kRadicals;
}

}  // namespace

class Typeface::Font {
 public:
  explicit Font(const std::string& family) {
    TTF_Init();
    handle = OpenFamily(family);
  }
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;
  ~Font() {
    TTF_CloseFont(handle);
    TTF_Quit();
  }

  bool Has(char32_t character) const { return handle && TTF_GlyphIsProvided32(handle, character); }

  // Rounds to an eighth of a pixel, and to no less than one pixel: 12.3 gives 98 points, which is
  // 12.25 pixels. Setting a size discards the glyphs that SDL_ttf has cached, so an unchanged one
  // is skipped. Null if the font did not open.
  TTF_Font* AtSize(float pixelsPerEm) {
    const int points =
        std::max<int>(kPointsPerPixel, RoundHalfToEven(pixelsPerEm * kPointsPerPixel));
    if (handle && points != currentPoints)
      TTF_SetFontSizeDPI(handle, points, kDotsPerInch, kDotsPerInch);
    currentPoints = points;
    return handle;
  }

 private:
  TTF_Font* handle = nullptr;
  int currentPoints = 0;
};

Typeface::Typeface() : fallbackFamily(kChineseFamily) {}
Typeface::~Typeface() = default;

void Typeface::SetLanguage(std::string_view code) {
  const std::string_view family =
      code == "ja" ? kJapaneseFamily : (code == "ko" ? kKoreanFamily : kChineseFamily);
  if (family == fallbackFamily) return;
  fallbackFamily = family;
  fonts[static_cast<int>(Face::Fallback)].reset();
  // Both maps go, as a character tried in the Latin face first may also have ended up in the
  // fallback.
  glyphs = {};
  ++revision;
}

Typeface::Font& Typeface::FontOf(Face face) {
  auto& font = fonts[static_cast<int>(face)];
  // A font that fails to open still leaves an object here, so it is not tried again for every
  // character.
  if (!font) {
    font = std::make_unique<Font>(face == Face::Latin      ? kLatinFamily
                                  : face == Face::Fallback ? fallbackFamily
                                                           : kEmojiFamily);
  }
  return *font;
}

Typeface::Glyph Typeface::GlyphOf(char32_t character, bool isAmongCyrillic) {
  constexpr char32_t kBeyondAscii = 0x80;
  // The Latin face has some of the other scripts' characters, but a word must not mix two faces.
  const bool fallsBack = IsBeyondLatin(character) || (isAmongCyrillic && character < kBeyondAscii);
  // The same letter can have two answers: A is kept under 1 among Cyrillic letters and under 0
  // elsewhere.
  auto& known = glyphs[fallsBack ? 1 : 0];
  if (const auto found = known.find(character); found != known.end()) return found->second;

  const Face first = fallsBack ? Face::Fallback : Face::Latin;
  const Face second = first == Face::Latin ? Face::Fallback : Face::Latin;
  // Emoji come last, so a symbol that a text face has is drawn as text, and the emoji font is not
  // opened until both lack a character.
  if (!FontOf(first).Has(character) && !FontOf(second).Has(character) &&
      FontOf(Face::Emoji).Has(character)) {
    return known[character] = {Face::Emoji, kEmojiAdvance};
  }
  Glyph glyph{.face = FontOf(first).Has(character) ? first : second};
  glyph.missing = !FontOf(glyph.face).Has(character);
  int advance = 0;
  if (TTF_Font* font = FontOf(glyph.face).AtSize(kMeasuringSize)) {
    TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &advance);
  }
  glyph.advance = advance / kMeasuringSize;
  return known[character] = glyph;
}

Typeface::Run Typeface::Render(Face face, const std::string& utf8, float pixelsPerEm, Pixel color) {
  if (face == Face::Emoji) return RenderEmoji(utf8, pixelsPerEm);
  TTF_Font* font = FontOf(face).AtSize(pixelsPerEm);
  // White on black in 8 bits makes each byte the coverage itself, from 0 to 255, which becomes the
  // alpha below.
  SDL_Surface* grey =
      font ? TTF_RenderUTF8_Shaded(font, utf8.c_str(), {255, 255, 255, 255}, {0, 0, 0, 255})
           : nullptr;
  if (!grey) return {};
  Run run{Picture(grey->w, grey->h), TTF_FontAscent(font)};
  for (int y = 0; y < grey->h; ++y) {
    const auto* coverage =
        static_cast<const std::uint8_t*>(grey->pixels) + std::ptrdiff_t{y} * grey->pitch;
    for (int x = 0; x < grey->w; ++x)
      run.picture.Row(y)[x] = {color.r, color.g, color.b, coverage[x]};
  }
  SDL_FreeSurface(grey);
  return run;
}

// They are pictures of one size, whatever is asked for.
Typeface::Run Typeface::RenderEmoji(const std::string& utf8, float pixelsPerEm) {
  constexpr char32_t kGrinningFace = 0x1F600;
  TTF_Font* font = FontOf(Face::Emoji).AtSize(pixelsPerEm);
  int advance = 0;
  // One emoji sets the scale for all. If its advance is 136 pixels and an em is to be 20, the
  // scale is 1.2 * 20 / 136, and a picture 136 wide becomes 24, the advance that GlyphOf gives.
  TTF_GlyphMetrics32(font, kGrinningFace, nullptr, nullptr, nullptr, nullptr, &advance);
  SDL_Surface* drawn = TTF_RenderUTF8_Blended(font, utf8.c_str(), {255, 255, 255, 255});
  if (!drawn) return {};
  Picture picture(drawn->w, drawn->h);
  SDL_ConvertPixels(drawn->w, drawn->h, drawn->format->format, drawn->pixels, drawn->pitch,
                    SDL_PIXELFORMAT_RGBA32, picture.Row(0), picture.BytesPerRow());
  SDL_FreeSurface(drawn);
  const float scale = kEmojiAdvance * pixelsPerEm / static_cast<float>(std::max(advance, 1));
  const auto scaled = [scale](int length) {
    return std::max(RoundHalfToEven(static_cast<float>(length) * scale), 1);
  };
  return {picture.Shrunk(scaled(picture.Width()), scaled(picture.Height())),
          scaled(TTF_FontAscent(font))};
}
