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

  float Width() const { return width_; }
  float Height() const { return height_; }
  const std::optional<Borders>& Slice() const { return slice_; }
  const std::string& Source() const { return svg_; }

  Picture Rasterise(int width, int height) const;

 private:
  std::string svg_;
  std::size_t tagEnd_ = 0;
  bool hasViewBox_ = false;
  float width_ = 0;
  float height_ = 0;
  std::optional<Borders> slice_;
};
