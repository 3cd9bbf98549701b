/*
 * Parses, splits, edits and encodes text without keeping any state. The parsers share one template
 * that trims first, and the UTF-8 helpers share one test for the byte that begins a character.
 * Both Base64 directions collect bits in a small buffer and take them out from the top.
 */
#include "engine/strings.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace {

constexpr std::string_view kBlanks = " \t\r\n";
constexpr std::string_view kBase64Digits =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  // from_chars accepts a minus but no plus. The plus of "+-5" is left in place, so that text fails
  // instead of giving -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T value{};
  const auto result = std::from_chars(text.data(), text.data() + text.size(), value);
  const bool isWhole = result.ptr == text.data() + text.size();
  // "12px" stops at the p and is refused for not being whole. The finite test refuses "inf" and
  // "nan", which from_chars reads as floating-point values.
  if (result.ec != std::errc() || !isWhole || !std::isfinite(value)) return std::nullopt;
  return value;
}

// The later bytes of a UTF-8 character have the form 10xxxxxx; any other byte begins one.
bool StartsCharacter(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }

}  // namespace

std::optional<int> ParseInt(std::string_view text) { return ParseNumber<int>(text); }
std::optional<std::int64_t> ParseInt64(std::string_view text) {
  return ParseNumber<std::int64_t>(text);
}
std::optional<float> ParseFloat(std::string_view text) { return ParseNumber<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return ParseNumber<double>(text); }

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  while (true) {
    const std::size_t end = text.find(separator);
    // Without a further separator, end is npos and substr takes all the rest, so "a," gives "a"
    // and an empty part.
    parts.emplace_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

std::vector<std::string> SplitNonEmpty(std::string_view text, char separator) {
  std::vector<std::string> parts = Split(text, separator);
  std::erase(parts, "");
  return parts;
}

std::vector<int> SplitInts(std::string_view text, char separator) {
  std::vector<int> numbers;
  for (const std::string& part : Split(text, separator)) {
    // ParseInt trims, so "1, x, 3" split at commas gives 1 and 3.
    if (const auto number = ParseInt(part)) numbers.push_back(*number);
  }
  return numbers;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
  std::string text;
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (i > 0) text += separator;
    text += parts[i];
  }
  return text;
}

std::string_view Trim(std::string_view text) {
  // For text of blanks alone the search gives npos, and min turns that into removing everything.
  // Below, npos + 1 wraps to 0 and the result is empty.
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  return text.substr(0, text.find_last_not_of(kBlanks) + 1);
}

std::string ToLower(std::string_view text) {
  std::string result(text);
  for (char& c : result) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  }
  return result;
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
  std::string result;
  // An empty pattern would match forever without advancing, so the text is then returned
  // unchanged. Inserted text is not searched again: replacing "aa" by "a" in "aaa" gives "aa".
  while (!from.empty()) {
    const std::size_t found = text.find(from);
    if (found == std::string_view::npos) break;
    result.append(text.substr(0, found)).append(to);
    text.remove_prefix(found + from.size());
  }
  return result.append(text);
}

std::size_t CharacterCount(std::string_view text) {
  return static_cast<std::size_t>(std::ranges::count_if(text, StartsCharacter));
}

std::string FirstCharacters(std::string_view text, std::size_t count) {
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (!StartsCharacter(text[i])) continue;
    // Cuts only where the next character begins, so none is split. For "aéb" and a count of 2,
    // that is byte 3, after both bytes of é.
    if (count == 0) return std::string(text.substr(0, i));
    --count;
  }
  return std::string(text);
}

std::string WithThousandsSeparators(std::int64_t number) {
  std::string text = std::to_string(number);
  const std::size_t firstDigit = number < 0 ? 1 : 0;
  // Works from the right, so earlier positions stay valid. "-123456" gets a comma at 4, then end
  // is 4 and the loop stops before a comma could follow the sign.
  for (std::size_t end = text.size(); end > firstDigit + 3; end -= 3) text.insert(end - 3, ",");
  return text;
}

int RoundHalfToEven(double value) {
  // NaN would pass through clamp, and converting it to int is undefined. The same holds for values
  // out of range, hence the clamp before the cast.
  if (std::isnan(value)) return 0;
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<double>(std::nearbyint(value), Limits::min(), Limits::max()));
}

std::string EncodeBase64(std::string_view bytes) {
  std::string text;
  unsigned pending = 0;
  int bits = 0;
  for (const char byte : bytes) {
    // At most four bits are left over from the previous byte, so the mask loses nothing and keeps
    // pending small.
    pending = (pending & 0xFF) << 8 | static_cast<unsigned char>(byte);
    for (bits += 8; bits >= 6; bits -= 6) text += kBase64Digits[pending >> (bits - 6) & 63];
  }
  // Fills the last digit with zero bits. The single byte "M" is 77: 77 >> 2 gives T, the remaining
  // two bits give Q, and padding makes "TQ==".
  if (bits > 0) text += kBase64Digits[pending << (6 - bits) & 63];
  while (text.size() % 4 != 0) text += '=';
  return text;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  // Removes two signs at most; a third stays and fails the digit lookup below.
  for (int padding = 0; padding < 2 && text.ends_with('='); ++padding) text.remove_suffix(1);
  std::string bytes;
  unsigned pending = 0;
  int bits = 0;
  for (const char digit : text) {
    const std::size_t value = kBase64Digits.find(digit);
    if (value == std::string_view::npos) return std::nullopt;
    pending = (pending & 0xFF) << 6 | static_cast<unsigned>(value);
    bits += 6;
    if (bits >= 8) {
      bits -= 8;
      // For "TQ==" the values 19 and 16 make 1232 in 12 bits, and 1232 >> 4 is 77, the byte "M".
      bytes += static_cast<char>(pending >> bits & 0xFF);
    }
  }
  return bytes;
}
