// The names of the pieces' pictures.
#pragma once

#include <string>
#include <string_view>

#include "core/board/hexa_object_define.h"

// "red", "blue"...: the hue in which a colour's art is drawn. The colourless take blue.
std::string_view HueOf(ColorType color);
// The letter that ends the names of a colour's effects. Again the colourless take blue's.
char LetterOf(ColorType color);
std::string NormalBlockSprite(ColorType color);
// Empty for a type that is no special.
std::string SpecialBlockSprite(BlockType type, ColorType color);
