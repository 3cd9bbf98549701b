#include "engine/draw/drawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <sstream>
#include <vector>

namespace {

std::vector<float> Numbers(std::string_view tag, std::string_view attribute) {
  const std::string opening = fmt::format("{}=", attribute);
  std::size_t at = tag.find(opening);
  // "width" also ends "stroke-width".
  while (at != tag.npos && !std::isspace(static_cast<unsigned char>(tag[at - 1]))) {
    at = tag.find(opening, at + 1);
  }
  if (at == tag.npos) return {};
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
  if (end == svg.npos) return std::nullopt;
  const std::string_view tag = std::string_view(svg).substr(start, end - start);
  const auto width = Numbers(tag, "width");
  const auto height = Numbers(tag, "height");
  const auto viewBox = Numbers(tag, "viewBox");
  const auto slice = Numbers(tag, "data-slice");

  Drawing drawing;
  drawing.isSoft = !Numbers(tag, "data-soft").empty();
  drawing.hasViewBox = viewBox.size() == 4;
  if (!width.empty() && !height.empty()) {
    drawing.naturalWidth = width[0];
    drawing.naturalHeight = height[0];
  } else if (drawing.hasViewBox) {
    drawing.naturalWidth = viewBox[2];
    drawing.naturalHeight = viewBox[3];
  }
  if (drawing.naturalWidth <= 0 || drawing.naturalHeight <= 0) return std::nullopt;
  if (slice.size() == 1) drawing.borders = {slice[0], slice[0], slice[0], slice[0]};
  if (slice.size() == 4) drawing.borders = {slice[0], slice[1], slice[2], slice[3]};
  drawing.tagEnd = tag.ends_with('/') ? end - 1 : end;
  drawing.source = std::move(svg);
  drawing.source.shrink_to_fit();  // It is kept for the run.
  return drawing;
}

// The rasteriser takes the last of two equal attributes, so the size is simply stated again.
Picture Drawing::Rasterise(int width, int height) const {
  std::string size =
      fmt::format(R"( width="{}" height="{}" preserveAspectRatio="none")", width, height);
  if (!hasViewBox) size += fmt::format(R"( viewBox="0 0 {} {}")", naturalWidth, naturalHeight);
  return Picture::FromSvg(std::string(source).insert(tagEnd, size));
}
