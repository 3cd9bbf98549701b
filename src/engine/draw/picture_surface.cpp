/*
 * Fills triangles into a picture in memory, one pixel row at a time. FillFan cuts a polygon into
 * triangles around its first corner, FillTriangle finds where the middle of each row crosses two
 * sides, and FillRow samples, tints and blends the pixels between. Rows and columns are bounded by
 * the paint's clip alone, so that box must lie within the target.
 */
#include "engine/draw/picture_surface.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

struct PictureTexture : Texture {
  explicit PictureTexture(Picture source) : picture(std::move(source)) {}
  Picture picture;
};

// Adding 127 rounds to the nearest: 100 times 150 gives 15127 / 255 = 59, where plain division
// would give 58.
std::uint8_t Times(int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); }

Pixel Mix(Pixel from, Pixel to, int share256) {
  const auto mix = [share256](int a, int b) {
    return static_cast<std::uint8_t>((a * (256 - share256) + b * share256 + 128) >> 8);
  };
  return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

Pixel Sample(const Picture& picture, float u, float v) {
  const auto fixed = [](float share, int size) {
    // Counts in 1/256 of a source pixel, less half a pixel because colours sit at pixel centres.
    // In a picture 4 wide, 0.5 gives 384: halfway between columns 1 and 2. At the upper limit the
    // fraction is 0, so Sample reads no neighbour past the last column or row.
    return std::clamp(static_cast<int>(share * size * 256 - 127.5f), 0, (size - 1) * 256);
  };
  const int x = fixed(u, picture.Width());
  const int y = fixed(v, picture.Height());
  const Pixel* above = picture.Row(y >> 8) + (x >> 8);
  if (((x | y) & 255) == 0) return *above;
  const Pixel* below = (y & 255) ? above + picture.Width() : above;
  const int next = (x & 255) ? 1 : 0;
  return Mix(Mix(above[0], above[next], x & 255), Mix(below[0], below[next], x & 255), y & 255);
}

void Blend(Pixel& pixel, Pixel source, bool additive) {
  if (source.a == 0) return;
  if (source.a == 255 && !additive) {
    pixel = source;
    return;
  }
  // Additive paint keeps all that lies behind, so the sum can pass 255 and is capped. Otherwise
  // 100 at alpha 128 over 200 gives (200 * 127 + 100 * 128 + 127) / 255 = 150.
  const int kept = additive ? 255 : 255 - source.a;
  const auto blend = [&](int behind, int front) {
    return static_cast<std::uint8_t>(std::min(255, (behind * kept + front * source.a + 127) / 255));
  };
  pixel = {blend(pixel.r, source.r), blend(pixel.g, source.g), blend(pixel.b, source.b), 255};
}

// A pixel belongs to the shape that holds its centre, so neighbours neither overlap nor gape.
int FirstPixelFrom(float edge, int low, int high) {
  return static_cast<int>(std::clamp<float>(std::ceil(edge - 0.5f), low, high));
}

Vertex Crossing(const Vertex& top, const Vertex& bottom, float y) {
  const float share = (y - top.y) / (bottom.y - top.y);
  return {top.x + (bottom.x - top.x) * share, y, top.u + (bottom.u - top.u) * share,
          top.v + (bottom.v - top.v) * share};
}

void FillRow(Pixel* row, const Vertex& left, const Vertex& right, const Paint& paint) {
  const int first = FirstPixelFrom(left.x, paint.clip.left, paint.clip.right);
  const int end = FirstPixelFrom(right.x, paint.clip.left, paint.clip.right);
  const Pixel tint = paint.tint;
  if (!paint.texture) {
    for (int x = first; x < end; ++x) Blend(row[x], tint, paint.additive);
    return;
  }
  // Past this line right.x is greater than left.x, so the steps below do not divide by zero.
  if (first >= end) return;
  const Picture& picture = static_cast<const PictureTexture*>(paint.texture)->picture;
  const bool tinted = tint != Pixel{255, 255, 255, 255};
  const float stepU = (right.u - left.u) / (right.x - left.x);
  const float stepV = (right.v - left.v) / (right.x - left.x);
  for (int x = first; x < end; ++x) {
    const float along = x + 0.5f - left.x;
    Pixel p = Sample(picture, left.u + stepU * along, left.v + stepV * along);
    if (tinted)
      p = {Times(p.r, tint.r), Times(p.g, tint.g), Times(p.b, tint.b), Times(p.a, tint.a)};
    Blend(row[x], p, paint.additive);
  }
}

}  // namespace

std::unique_ptr<Texture> PictureSurface::Upload(Picture picture) {
  return std::make_unique<PictureTexture>(std::move(picture));
}

void PictureSurface::FillFan(std::span<const Vertex> corners, const Paint& paint) {
  for (std::size_t i = 2; i < corners.size(); ++i) {
    FillTriangle(corners[0], corners[i - 1], corners[i], paint);
  }
}

void PictureSurface::FillTriangle(Vertex a, Vertex b, Vertex c, const Paint& paint) {
  // Three swaps sort the corners from top to bottom, so the side from a to c spans every row.
  if (b.y < a.y) std::swap(a, b);
  if (c.y < b.y) std::swap(b, c);
  if (b.y < a.y) std::swap(a, b);
  const int end = FirstPixelFrom(c.y, paint.clip.top, paint.clip.bottom);
  for (int y = FirstPixelFrom(a.y, paint.clip.top, paint.clip.bottom); y < end; ++y) {
    const float centre = y + 0.5f;
    Vertex left = Crossing(a, c, centre);
    // Rows above b end at the side from a to b, later ones at the side from b to c. With a flat
    // top no row's centre lies above b, so the level side is not asked for a crossing.
    Vertex right = centre < b.y || b.y == c.y ? Crossing(a, b, centre) : Crossing(b, c, centre);
    if (right.x < left.x) std::swap(left, right);
    FillRow(target.Row(y), left, right, paint);
  }
}
