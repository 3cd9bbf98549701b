#include "engine/draw/text_layout.h"

#include <algorithm>
#include <array>
#include <bit>
#include <charconv>

namespace {

constexpr std::u32string_view kNeverStartsALine =
    U"、。，．・：；？！）」』】〉》”’ー〜～…々ぁぃぅぇぉっゃゅょァィゥェォッャュョ!?,.:;)%";
constexpr std::u32string_view kNeverEndsALine = U"（「『【〈《“‘(";
// French sets these off with a space, and still they belong to the word before.
constexpr std::u32string_view kSpacedPunctuation = U"!?:;»%";
constexpr std::u32string_view kEndsAClause = U"、。，：；？！…";
constexpr std::u32string_view kEndsASentence = U".!?。！？…";
constexpr std::u32string_view kPolitePrefixes = U"おご";

// In square ems. Two lines may differ by seven ems if that lets the second begin a sentence.
constexpr float kWorthOfASentence = 25;
constexpr std::array<float, 4> kCostOfShortWords{0, 12, 8, 6};  // By their length.

bool IsAmong(char32_t character, std::u32string_view set) {
  return set.find(character) != set.npos;
}

bool IsSpace(char32_t character) {
  return character == U' ' || character == U'\u3000' || character == U'\n';
}

// Korean is not, since it has spaces between its words.
bool IsWrittenWithoutSpaces(char32_t c) {
  return (c >= 0x2E80 && c < 0x3130) || (c >= 0x3190 && c < 0xA000) || (c >= 0xFF00 && c < 0xFFF0);
}

bool MayBreakBetween(char32_t before, char32_t after) {
  if (IsSpace(after)) return false;
  if (IsSpace(before)) return !IsAmong(after, kSpacedPunctuation);
  if (IsAmong(after, kNeverStartsALine) || IsAmong(before, kNeverEndsALine)) return false;
  if (before == U'-') return after < U'0' || after > U'9';
  return IsWrittenWithoutSpaces(before) || IsWrittenWithoutSpaces(after);
}

bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30A0; }

// Japanese and Chinese may break inside a word, but short centred texts read far better when they
// do not. Punctuation ends a phrase, and in Japanese so do the particles and endings in hiragana.
bool IsBetweenPhrases(char32_t before, char32_t after) {
  if (IsSpace(before) || before == U'-' || IsAmong(before, kEndsAClause)) return true;
  return IsHiragana(before) && !IsHiragana(after) && !IsAmong(before, kPolitePrefixes);
}

char32_t TakeCharacter(std::string_view& utf8) {
  const auto lead = static_cast<unsigned char>(utf8.front());
  utf8.remove_prefix(1);
  const int length = std::countl_one(lead);
  if (length == 0) return lead;
  if (length == 1 || length > 4) return U'?';
  char32_t character = lead & (0x7f >> length);
  for (int i = 1; i < length; ++i) {
    if (utf8.empty() || (utf8.front() & 0xc0) != 0x80) return U'?';
    character = character << 6 | (utf8.front() & 0x3f);
    utf8.remove_prefix(1);
  }
  return character <= 0x10FFFF ? character : U'?';
}

bool TakeColorTag(std::string_view& utf8, std::optional<Color>& color) {
  constexpr std::string_view kOpen = "<color=#", kClose = "</color>";
  constexpr std::size_t kDigits = 6;
  if (utf8.starts_with(kClose)) {
    utf8.remove_prefix(kClose.size());
    color.reset();
    return true;
  }
  if (!utf8.starts_with(kOpen)) return false;
  const std::size_t end = utf8.find('>');
  if (end == utf8.npos || end < kOpen.size() + kDigits) return false;
  std::uint32_t rgb = 0;
  std::from_chars(&utf8[kOpen.size()], &utf8[kOpen.size() + kDigits], rgb, 16);
  color = Color::Hex(rgb);
  utf8.remove_prefix(end + 1);
  return true;
}

bool IsEmoji(char32_t c) { return (c >= 0x2190 && c < 0x2C00) || (c >= 0x1F000 && c < 0x20000); }

// What joins emoji, or gives one another colour of skin. Each is drawn by itself, as it comes.
bool IsEmojiModifier(char32_t c) {
  return c == 0x200D || (c >= 0xFE00 && c < 0xFE10) || (c >= 0x1F3FB && c < 0x1F400);
}

// In UTF-8 these two bytes begin the Russian letters, and occur nowhere else.
bool HasCyrillic(std::string_view utf8) { return utf8.find_first_of("\xD0\xD1") != utf8.npos; }

TextLine LineOf(std::span<const Letter> letters, std::size_t first, std::size_t end) {
  TextLine line{first, end - first};
  for (const Letter& letter : letters.subspan(first, line.count)) {
    line.width += letter.glyph.advance;
  }
  return line;
}

TextLine TrimmedLineOf(std::span<const Letter> letters, std::size_t first, std::size_t end) {
  while (end > first && IsSpace(letters[end - 1].character)) --end;
  return LineOf(letters, first, end);
}

// What speaks against a way of breaking a text: first what it tears apart, then the number of its
// lines, then how unlike these are in length.
struct BreakCost {
  int tornWords = 0;
  int tornPhrases = 0;
  int lines = 0;
  float unevenness = 0;

  BreakCost operator+(const BreakCost& other) const {
    return {tornWords + other.tornWords, tornPhrases + other.tornPhrases, lines + other.lines,
            unevenness + other.unevenness};
  }
  auto operator<=>(const BreakCost&) const = default;
};

// A place where a line may begin, and the best way of breaking the text before it.
struct LineStart {
  std::size_t at = 0;
  float offset = 0;
  float endOfLast = 0;  // The offset at which a line ends that is broken here.
  bool isForced = true;
  BreakCost cost;
  std::size_t previous = 0;
};

float CostOfLastWord(std::span<const Letter> letters) {
  constexpr char32_t kPastLetters = 0x2000;
  std::size_t length = 0;
  for (std::size_t i = letters.size(); i > 0 && !IsSpace(letters[i - 1].character); --i) {
    const char32_t character = letters[i - 1].character;
    if (character < U'A' || character >= kPastLetters) return 0;
    if (++length == kCostOfShortWords.size()) return 0;
  }
  return kCostOfShortWords[length];
}

// A line begins well with a sentence. A short word should not end the line before it, since most
// are articles and prepositions, which belong to the next word.
float WorthOfBreak(std::span<const Letter> letters, std::size_t at) {
  std::size_t end = at;
  while (end > 0 && IsSpace(letters[end - 1].character)) --end;
  if (end == 0) return 0;
  if (IsAmong(letters[end - 1].character, kEndsASentence)) return kWorthOfASentence;
  return end < at ? -CostOfLastWord(letters.first(end)) : 0;
}

// The last of them is the end of the text.
std::vector<LineStart> FindLineStarts(std::span<const Letter> letters, bool splitWords) {
  std::vector<LineStart> starts(1);
  float offset = 0;
  float end = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const char32_t before = i > 0 ? letters[i - 1].character : 0;
    const char32_t character = letters[i].character;
    const bool mayBreak = MayBreakBetween(before, character);
    if (before == U'\n') {
      starts.push_back({i, offset, end});
    } else if (i > 0 && (mayBreak || splitWords)) {
      const BreakCost cost{.tornWords = !mayBreak,
                           .tornPhrases = !IsBetweenPhrases(before, character),
                           .unevenness = -WorthOfBreak(letters, i)};
      starts.push_back({i, offset, end, false, cost});
    }
    offset += letters[i].glyph.advance;
    if (!IsSpace(character)) end = offset;
  }
  starts.push_back({letters.size(), offset, end});
  return starts;
}

void FindBestLineBefore(std::vector<LineStart>& starts, std::size_t next, float width) {
  LineStart& start = starts[next];
  const BreakCost tear = start.cost;
  for (std::size_t from = next; from-- > 0;) {
    const bool isShortest = from + 1 == next;
    const float length = start.endOfLast - starts[from].offset;
    if (length > width && !isShortest) return;
    const BreakCost cost =
        starts[from].cost + tear + BreakCost{.lines = 1, .unevenness = length * length};
    if (isShortest || cost < start.cost) {
      start.cost = cost;
      start.previous = from;
    }
    if (starts[from].isForced) return;
  }
}

}  // namespace

std::vector<Letter> ReadLetters(std::string_view utf8, bool colorTags, Typeface& typeface) {
  std::vector<Letter> letters;
  std::optional<Color> color;
  const bool hasCyrillic = HasCyrillic(utf8);
  while (!utf8.empty()) {
    if (colorTags && TakeColorTag(utf8, color)) continue;
    const char32_t character = TakeCharacter(utf8);
    if (character == U'\n') {
      letters.push_back({character});
    } else if (character >= U' ' && !IsEmojiModifier(character)) {
      const Typeface::Glyph glyph = typeface.GlyphOf(character, hasCyrillic);
      if (!glyph.missing || !IsEmoji(character)) letters.push_back({character, glyph, color});
    }
  }
  return letters;
}

std::string ToUtf8(std::span<const Letter> letters) {
  std::string utf8;
  for (const Letter& letter : letters) {
    const char32_t c = letter.character;
    const int more = (c >= 0x80) + (c >= 0x800) + (c >= 0x10000);
    utf8 += static_cast<char>((more ? 0xff80 >> more : 0) | c >> 6 * more);
    for (int i = more - 1; i >= 0; --i) utf8 += static_cast<char>(0x80 | (c >> 6 * i & 0x3f));
  }
  return utf8;
}

std::vector<TextLine> BreakLines(std::span<const Letter> letters, float width, bool splitWords) {
  std::vector<TextLine> lines;
  std::size_t first = 0;
  std::size_t lastChance = 0;
  std::size_t lastPhrase = 0;
  float used = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const char32_t character = letters[i].character;
    if (character == U'\n') {
      lines.push_back(LineOf(letters, first, i));
      first = i + 1;
      used = 0;
      continue;
    }
    if (i > first && MayBreakBetween(letters[i - 1].character, character)) {
      lastChance = i;
      if (IsBetweenPhrases(letters[i - 1].character, character)) lastPhrase = i;
    }
    used += letters[i].glyph.advance;
    if (used <= width || IsSpace(character)) continue;

    std::size_t next = lastPhrase > first ? lastPhrase : lastChance;
    if (next <= first) next = splitWords ? i : first;
    if (next == first) continue;
    lines.push_back(TrimmedLineOf(letters, first, next));
    first = next;
    used = LineOf(letters, first, i + 1).width;
  }
  lines.push_back(LineOf(letters, first, letters.size()));
  return lines;
}

std::vector<TextLine> BreakLinesEvenly(std::span<const Letter> letters, float width,
                                       bool splitWords) {
  std::vector<TextLine> lines = BreakLines(letters, width, splitWords);
  if (lines.size() == 1) return lines;
  if (splitWords) {
    // Seldom is a word too long, and far fewer places are left to try without cutting any.
    lines = BreakLinesEvenly(letters, width, false);
    const auto fits = [width](const TextLine& line) { return line.width <= width; };
    if (std::ranges::all_of(lines, fits)) return lines;
  }
  lines.clear();
  std::vector<LineStart> starts = FindLineStarts(letters, splitWords);
  for (std::size_t i = 1; i < starts.size(); ++i) FindBestLineBefore(starts, i, width);
  for (std::size_t i = starts.size() - 1; i > 0; i = starts[i].previous) {
    lines.push_back(TrimmedLineOf(letters, starts[starts[i].previous].at, starts[i].at));
  }
  std::ranges::reverse(lines);
  return lines;
}
