// How a text looks. Lengths are in the units of the node that shows it, so a text on the board has
// a size of about 0.4 where one in a dialog has 32.
#pragma once

#include "engine/geometry.h"

enum class TextAlign { Left, Center, Right };
enum class TextVAlign { Top, Middle, Bottom };

struct TextStyle {
  float size = 32;
  Color color{1, 1, 1, 1};
  float outline = 0;  // About a tenth of the size looks right.
  Color outlineColor{0, 0, 0, 1};
  float lip = 0;  // How much further the outline reaches below the letters.
  TextAlign align = TextAlign::Center;
  TextVAlign verticalAlign = TextVAlign::Middle;
  bool wrap = true;       // A box that is one line high keeps to one line either way.
  float minScale = 0.5f;  // How far the letters may shrink to fit; 1 forbids it.
  float lineSpacing = 1.2f;
  bool colorTags = false;  // Obeys <color=#rrggbb>...</color>. Not for what players have typed.
};
