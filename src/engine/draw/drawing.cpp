/*
 * Reads a drawing's size, view box and borders from its svg tag, and rasterises it by inserting
 * further attributes into that tag. Parse notes in tagEnd where they go, so the source must not
 * change afterwards. RasteriseRows can produce any run of rows by narrowing the view box, and
 * RasteriseAll uses that to spread pictures over threads.
 */
#include "engine/draw/drawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <sstream>
#include <vector>

#include "engine/parallel.h"

namespace {

// Gives the attribute's numbers, parted by spaces or commas, or nothing if it is absent. Reading
// stops at the first thing that is no number, which is normally the closing quote.
std::vector<float> Numbers(std::string_view tag, std::string_view attribute) {
  const std::string opening = fmt::format("{}=", attribute);
  std::size_t at = tag.find(opening);
  // "width" also ends "stroke-width".
  while (at != tag.npos && !std::isspace(static_cast<unsigned char>(tag[at - 1]))) {
    at = tag.find(opening, at + 1);
  }
  if (at == tag.npos) return {};
  // The 1 skips the opening quote; the min keeps substr from throwing when the tag ends right
  // after the equals sign.
  std::string value(tag.substr(std::min(at + opening.size() + 1, tag.size())));
  std::ranges::replace(value, ',', ' ');
  std::istringstream stream(value);
  std::vector<float> numbers;
  for (float number = 0; stream >> number;) numbers.push_back(number);
  return numbers;
}

}  // namespace

std::optional<Drawing> Drawing::Parse(std::string svg) {
  const std::size_t start = svg.find("<svg");
  const std::size_t end = svg.find('>', start);
  // Covers a missing tag too, since a search that starts at npos finds nothing.
  if (end == svg.npos) return std::nullopt;
  const std::string_view tag = std::string_view(svg).substr(start, end - start);
  const auto width = Numbers(tag, "width");
  const auto height = Numbers(tag, "height");
  const auto viewBox = Numbers(tag, "viewBox");
  const auto slice = Numbers(tag, "data-slice");

  Drawing drawing;
  drawing.isSoft = !Numbers(tag, "data-soft").empty();
  const bool hasViewBox = viewBox.size() == 4;
  if (!width.empty() && !height.empty()) {
    drawing.naturalWidth = width[0];
    drawing.naturalHeight = height[0];
  } else if (hasViewBox) {
    drawing.naturalWidth = viewBox[2];
    drawing.naturalHeight = viewBox[3];
  }
  // Also catches a tag that states no size at all, as both start at 0.
  if (drawing.naturalWidth <= 0 || drawing.naturalHeight <= 0) return std::nullopt;
  drawing.viewBox = hasViewBox ? ViewBox{viewBox[0], viewBox[1], viewBox[2], viewBox[3]}
                               : ViewBox{0, 0, drawing.naturalWidth, drawing.naturalHeight};
  if (slice.size() == 1) drawing.borders = {slice[0], slice[0], slice[0], slice[0]};
  if (slice.size() == 4) drawing.borders = {slice[0], slice[1], slice[2], slice[3]};
  // In a tag that closes itself, new attributes have to go before the slash.
  drawing.tagEnd = tag.ends_with('/') ? end - 1 : end;
  drawing.source = std::move(svg);
  drawing.source.shrink_to_fit();  // It is kept for the run.
  return drawing;
}

// The rasteriser takes the last of two equal attributes, so the size is simply stated again.
Picture Drawing::RasteriseRows(int width, int height, int top, int bottom) const {
  // With a view box 100 high drawn 400 pixels high, a row is 0.25 units, so rows 100 to 200 show
  // the 25 units from 25 on.
  const double unitsPerRow = static_cast<double>(viewBox.height) / height;
  const std::string size =
      fmt::format(R"( width="{}" height="{}" preserveAspectRatio="none" viewBox="{} {:f} {} {:f}")",
                  width, bottom - top, viewBox.left, viewBox.top + top * unitsPerRow, viewBox.width,
                  (bottom - top) * unitsPerRow);
  return Picture::FromSvg(std::string(source).insert(tagEnd, size));
}

std::vector<Picture> Drawing::RasteriseAll(std::span<const Request> requests) {
  constexpr int kPixelsInBand = 48 << 10;
  // Edges are smoothed and bled with a look at the rows beside them.
  constexpr int kOverlap = 2;
  struct Band {
    std::size_t request;
    int top, bottom;
  };
  std::vector<Picture> pictures;
  std::vector<Band> bands;
  for (const auto& [drawing, width, height] : requests) {
    // At width 1024 a band has 48 rows, so a height of 100 gives 0 to 48, 48 to 96 and 96 to 100.
    // The width must not be 0.
    const int rows = std::max(1, kPixelsInBand / width);
    for (int top = 0; top < height; top += rows) {
      bands.push_back({pictures.size(), top, std::min(top + rows, height)});
    }
    pictures.emplace_back(width, height);
  }
  // The pictures all exist by now, so the vector stays put while each band writes its own rows.
  ParallelFor(bands.size(), [&](std::size_t index) {
    const Band& band = bands[index];
    const auto& [drawing, width, height] = requests[band.request];
    const int top = std::max(0, band.top - kOverlap);
    const Picture part =
        drawing->RasteriseRows(width, height, top, std::min(height, band.bottom + kOverlap));
    if (part.Width() != width || part.Height() < band.bottom - top) return;
    // Leaves out the overlap: band 48 to 96 is rasterised from row 46, so its rows 2 to 50 are
    // copied.
    std::copy(part.Row(band.top - top), part.Row(band.bottom - top),
              pictures[band.request].Row(band.top));
  });
  return pictures;
}
