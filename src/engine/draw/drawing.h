// One SVG source, which can be rasterised at any size.
#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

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

  struct Request {
    const Drawing* drawing;
    int width, height;
  };

  Picture Rasterise(int width, int height) const { return RasteriseRows(width, height, 0, height); }
  // Several at once, on all cores. A large one is shared out in bands.
  static std::vector<Picture> RasteriseAll(std::span<const Request> requests);

 private:
  struct ViewBox {
    float left = 0, top = 0, width = 0, height = 0;
  };

  Picture RasteriseRows(int width, int height, int top, int bottom) const;

  std::string source;
  std::size_t tagEnd = 0;
  ViewBox viewBox;
  bool isSoft = false;
  float naturalWidth = 0;
  float naturalHeight = 0;
  std::optional<Borders> borders;
};
