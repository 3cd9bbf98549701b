// How a text looks. Lengths are in the units of the node that shows it, so a text on the board has
// a size of about 0.4 where one in a dialog has 32.
#pragma once

#include "engine/geometry.h"

enum class TextAlign { Left, Center, Right };
enum class TextVAlign { Top, Middle, Bottom };

// How far across its box, and how far up it, an alignment lies.
constexpr float ShareOf(TextAlign align) { return static_cast<int>(align) / 2.f; }
constexpr float ShareOf(TextVAlign align) { return 1 - static_cast<int>(align) / 2.f; }

struct TextStyle {
  float size = 32;
  Color color{1, 1, 1, 1};
  float outline = 0;  // About a tenth of the size looks right.
  Color outlineColor{0, 0, 0, 1};
  float lip = 0;  // How much further the outline reaches below the letters.
  TextAlign align = TextAlign::Center;
  TextVAlign verticalAlign = TextVAlign::Middle;
  bool wrap = true;
  float minScale = 0.5f;  // How far the letters may shrink to fit; 1 forbids it.
  float lineSpacing = 1.2f;
  bool colorTags = false;  // Obeys <color=#rrggbb>...</color>. Not for what players have typed.

  bool operator==(const TextStyle&) const = default;
};
