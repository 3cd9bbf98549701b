/*
 * Lays a widened silhouette behind a picture, in place. Widen stamps a pen on the edge pixels and
 * keeps the strongest cover at each spot; AddOutline then mixes the colour in underneath. The
 * cover has to be complete before a pixel changes, or the new rim would be widened in turn. The
 * picture does not grow, so the rim is cut off where there is no room for it.
 */
#include "engine/draw/outline.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

bool IsDeepInside(const Picture& picture, int x, int y) {
  // The four alphas joined by & give 255 only if each of them is 255.
  return x > 0 && y > 0 && x + 1 < picture.Width() && y + 1 < picture.Height() &&
         (picture.At(x - 1, y).a & picture.At(x + 1, y).a & picture.At(x, y - 1).a &
          picture.At(x, y + 1).a) == 255;
}

// Draws along the shapes' edges with a pen that is a disc pulled downwards by the lip. A pixel's
// alpha says how far into it the edge reaches, which keeps the result smooth.
std::vector<std::int16_t> Widen(const Picture& picture, float radius, float lip) {
  const int reach = static_cast<int>(std::ceil(radius)) + 1;
  const int penWidth = 2 * reach + 1;
  const int penHeight = penWidth + static_cast<int>(std::ceil(lip));
  std::vector<std::int16_t> pen;
  for (int y = -reach; y < penHeight - reach; ++y) {
    for (int x = -reach; x <= reach; ++x) {
      // Measures to the nearest point of a line from 0 down to the lip: with lip 3, the spot 5
      // below the centre is 2 away.
      const float distance = std::hypot(static_cast<float>(x), y - std::clamp<float>(y, 0, lip));
      // Negative outside the radius, so that a faint pixel reaches less far. At radius 3 and
      // distance 3.5 the ink is -127: alpha 255 leaves a cover of 128, alpha 100 leaves none.
      pen.push_back(static_cast<std::int16_t>(std::clamp(radius - distance, -1.f, 1.f) * 255));
    }
  }

  const int width = picture.Width();
  std::vector<std::int16_t> cover(static_cast<std::size_t>(width) * picture.Height());
  for (int y = 0; y < picture.Height(); ++y) {
    for (int x = 0; x < width; ++x) {
      const int alpha = picture.At(x, y).a;
      if (alpha == 0 || IsDeepInside(picture, x, y)) continue;
      const int left = std::max(0, x - reach);
      const int count = std::min(width, x + reach + 1) - left;
      const int bottom = std::min(picture.Height(), y - reach + penHeight);
      for (int row = std::max(0, y - reach); row < bottom; ++row) {
        const std::int16_t* ink = &pen[(row - y + reach) * penWidth + left - x + reach];
        std::int16_t* out = &cover[row * width + left];
        for (int i = 0; i < count; ++i)
          out[i] = std::max(out[i], static_cast<std::int16_t>(ink[i] + alpha));
      }
    }
  }
  return cover;
}

}  // namespace

void AddOutline(Picture& picture, float radius, float lip, Pixel color) {
  const std::vector<std::int16_t> cover = Widen(picture, radius, lip);
  const std::int16_t* covered = cover.data();
  for (int y = 0; y < picture.Height(); ++y) {
    for (int x = 0; x < picture.Width(); ++x, ++covered) {
      Pixel& pixel = picture.Row(y)[x];
      const int front = pixel.a;
      // Only what the front lets through is filled, so the sum stays within 255: a front of 128
      // under full cover and colour gets 127 behind it.
      const int behind = std::min<int>(*covered, 255) * color.a * (255 - front) / (255 * 255);
      const auto mix = [&](int letter, int rim) {
        // With no front the rim's colour is taken directly, as both weights may be 0 and could not
        // be divided by.
        return static_cast<std::uint8_t>(front ? (letter * front + rim * behind) / (front + behind)
                                               : rim);
      };
      pixel = {mix(pixel.r, color.r), mix(pixel.g, color.g), mix(pixel.b, color.b),
               static_cast<std::uint8_t>(front + behind)};
    }
  }
}
