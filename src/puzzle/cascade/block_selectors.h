// The components that dress a plain or a special piece in its colour. Each sits on the piece's
// template, after its HexaObject.
#pragma once

#include "core/board/hexa_object_define.h"
#include "engine/component.h"

class NormalBlockSelector final : public Component {
 public:
  // Random only looks coloured, until the piece is given a real colour.
  void SetColor(ColorType colorType);
};

class SpecialBlockSelector final : public Component {
 public:
  void SetTypeAndColor(BlockType blockType, ColorType colorType);
};
