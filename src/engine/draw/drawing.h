// One SVG source, which can be rasterised at any size.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/picture.h"

class Drawing {
 public:
  // The parts along each side that keep their size when the drawing is stretched.
  struct Borders {
    float left = 0, top = 0, right = 0, bottom = 0;
  };

  // Nothing if the text has no <svg> tag with a size.
  static std::optional<Drawing> Parse(std::string svg);

  float Width() const { return naturalWidth; }
  float Height() const { return naturalHeight; }
  const std::optional<Borders>& Slice() const { return borders; }

  // A blur, marked data-soft="1". More pixels than it has by nature would not make it look better.
  bool IsSoft() const { return isSoft; }

  Picture Rasterise(int width, int height) const;

 private:
  std::string source;
  std::size_t tagEnd = 0;
  bool hasViewBox = false;
  bool isSoft = false;
  float naturalWidth = 0;
  float naturalHeight = 0;
  std::optional<Borders> borders;
};
