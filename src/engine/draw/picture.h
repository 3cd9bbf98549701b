// A block of pixels: a friend's portrait, a banner, a rasterised drawing or a screenshot.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

// The colour is not multiplied by the alpha.
struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Pixel&) const = default;
};

constexpr Pixel ToPixel(Color color) {
  const auto byte = [](float share) {
    // NOLINTNEXTLINE(bugprone-incorrect-roundings): never negative, and lround is not constexpr.
    return static_cast<std::uint8_t>(Clamp01(share) * 255 + .5f);
  };
  return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

class Picture {
 public:
  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : columns(width), rows(height), pixels(static_cast<std::size_t>(width) * height, fill) {}

  // Null for anything but a sound PNG or JPEG of a sane size.
  static std::shared_ptr<const Picture> FromBytes(std::string_view bytes);
  static std::shared_ptr<const Picture> FromFile(const std::filesystem::path& path);
  // Empty if the text is not a drawing.
  static Picture FromSvg(std::string_view svg);

  std::string ToPng() const;
  std::string ToJpeg() const;
  bool SavePng(const std::filesystem::path& path) const;
  // Each new pixel is the average of those it covers.
  Picture Shrunk(int width, int height) const;
  // Gives clear pixels their neighbours' colour, so that smoothing draws no dark fringe.
  void BleedEdges();

  // Equal for equal pictures. Worked out once, so ask only when the picture is finished.
  std::uint64_t Fingerprint() const;

  int Width() const { return columns; }
  int Height() const { return rows; }
  int BytesPerRow() const { return columns * static_cast<int>(sizeof(Pixel)); }
  bool IsEmpty() const { return pixels.empty(); }
  Pixel* Row(int y) { return pixels.data() + static_cast<std::size_t>(y) * columns; }
  const Pixel* Row(int y) const { return pixels.data() + static_cast<std::size_t>(y) * columns; }
  Pixel At(int x, int y) const { return Row(y)[x]; }  // From the top left.

 private:
  int columns = 0;
  int rows = 0;
  std::vector<Pixel> pixels;
  mutable std::uint64_t fingerprint = 0;
};
