#include "features/teams/forms/text_units.h"

namespace {

// What a byte of UTF-8 adds: only the first of a character counts, and four bytes are two units.
int UnitsOf(unsigned char byte) { return (byte & 0xc0) == 0x80 ? 0 : byte >= 0xf0 ? 2 : 1; }

}  // namespace

int CountTextUnits(std::string_view text) {
  int units = 0;
  for (const char byte : text) units += UnitsOf(byte);
  return units;
}

std::string GetLimitString(int most, std::string_view text) {
  std::size_t length = 0;
  while (length < text.size() && (most -= UnitsOf(text[length])) >= 0) ++length;
  return std::string(text.substr(0, length));
}
