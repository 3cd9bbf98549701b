/*
 * Builds picture names from a type's prefix and a colour's hue word, so that a red TNT becomes
 * "pieces/tnt@red".
 */
#include "puzzle/cascade/piece_sprites.h"

#include <array>

std::string_view HueOf(ColorType color) {
  constexpr std::array kHues{"red", "orange", "yellow", "green", "blue", "purple", "pink"};
  // Real colours count from 1, so value 2 reads index 1, "orange".
  return IsRealColor(color) ? kHues.at(static_cast<int>(color) - 1) : "blue";
}

char LetterOf(ColorType color) {
  constexpr std::string_view kLetters = "ROYGBVP";
  return IsRealColor(color) ? kLetters.at(static_cast<int>(color) - 1) : 'B';
}

std::string NormalBlockSprite(ColorType color) { return "pieces/" + std::string(HueOf(color)); }

std::string SpecialBlockSprite(BlockType type, ColorType color) {
  const std::string hue(HueOf(color));
  switch (type) {
    case BlockType::Boomerang:
      return "pieces/boomerang@" + hue;
    case BlockType::HorizontalRocket:
      // HorizontalRocket clears a column, since its sweep runs Top and Down, so it takes the
      // column picture and VerticalRocket the row one.
      return "pieces/rocket_column@" + hue;
    case BlockType::VerticalRocket:
      return "pieces/rocket_row@" + hue;
    case BlockType::TNT:
      return "pieces/tnt@" + hue;
    case BlockType::UFO:
      return "pieces/ufo";
    default:
      return {};
  }
}
