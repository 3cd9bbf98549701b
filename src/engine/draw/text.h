// Words on the screen, in any of the game's scripts. They wrap to the node's width and then shrink
// until they fit its height; a side of length zero sets no limit. Changing the text costs nothing
// until it is drawn or measured.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/graphic.h"
#include "engine/draw/text_style.h"

class TextBlock;

class Text : public Graphic {
 public:
  explicit Text(std::string_view text = {}, const TextStyle& style = {});
  ~Text() override;

  // The room that a text takes at its full size, wrapped to `width` unless that is zero.
  static Vec2 Measure(std::string_view text, const TextStyle& style, float width = 0);
  // Japanese, Korean and Chinese draw some shared characters differently: "ja", "ko", "zh".
  static void SetLanguage(std::string_view code);

  // The room that this text takes in its node, after wrapping and shrinking.
  Vec2 FittedSize();

  void Draw(Canvas& canvas) override;

  std::string text;  // UTF-8; '\n' starts a new line.
  TextStyle style;

 private:
  TextBlock& Block();

  std::unique_ptr<TextBlock> block;
};
