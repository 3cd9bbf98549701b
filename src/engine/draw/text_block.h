// A text set in a style and fitted into a box, ready to be rasterised at any size.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/text_layout.h"
#include "engine/draw/text_style.h"
#include "engine/draw/texture_cache.h"

class TextBlock : public RasterSource {
 public:
  // A side of the box that is zero sets no limit.
  TextBlock(std::string_view text, const TextStyle& style, Vec2 box);

  bool IsFor(std::string_view otherText, const TextStyle& otherStyle, Vec2 otherBox) const;

  Vec2 Size() const;
  // The pixels reach this far beyond `Size` on every side: accents, tails and the outline.
  float Margin() const;
  // For `DrawProblems`.
  const std::vector<std::string>& Problems() const { return problems; }

  std::uint64_t Key() const override { return key; }
  // Covers the size and the margin. The style's own alpha is left for the moment of drawing.
  Picture Rasterise(int width, int height) const override;

 private:
  bool TryToFit(float tryScale, bool splitWords);
  std::uint64_t HashLook() const;
  void PaintLine(Picture& picture, const TextLine& line, float baseline, float pixelsPerUnit) const;

  Typeface& typeface;
  int typefaceRevision;
  std::string text;
  TextStyle style;
  Vec2 box;

  std::vector<Letter> letters;
  std::vector<TextLine> lines;
  float scale = 1;
  std::vector<std::string> problems;
  std::uint64_t key = 0;
};
