// A block of pixels: a friend's portrait, a banner, a rasterised drawing or a screenshot.
#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The colour is not multiplied by the alpha.
struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Pixel&) const = default;
};

class Picture {
 public:
  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height, fill) {}

  // Null for anything but a sound PNG or JPEG of a sane size.
  static std::shared_ptr<const Picture> FromBytes(std::string_view bytes);
  static std::shared_ptr<const Picture> FromFile(const std::filesystem::path& path);
  // Empty if the text is not a drawing.
  static Picture FromSvg(std::string_view svg);

  std::string ToPng() const;
  bool SavePng(const std::filesystem::path& path) const;
  // Each new pixel is the average of those it covers.
  Picture Shrunk(int width, int height) const;
  // Gives clear pixels their neighbours' colour, so that smoothing draws no dark fringe.
  void BleedEdges();

  int Width() const { return width_; }
  int Height() const { return height_; }
  bool IsEmpty() const { return pixels_.empty(); }
  Pixel* Row(int y) { return pixels_.data() + static_cast<std::size_t>(y) * width_; }
  const Pixel* Row(int y) const { return pixels_.data() + static_cast<std::size_t>(y) * width_; }
  Pixel At(int x, int y) const { return Row(y)[x]; }  // From the top left.

 private:
  int width_ = 0;
  int height_ = 0;
  std::vector<Pixel> pixels_;
};
