/*
 * Turns polygons, lines and sprites given in a node's own space into tinted fans of surface
 * pixels. A sprite goes from its name to a Drawing, through TextureFor to a cached texture of a
 * fitting size, and on as a fan of four corners. Polygons and lines skip the texture, but they too
 * end in DrawFan, which applies the node's transform, alpha and clip. The placement is the
 * canvas's own copy, so MarkAsMoving has to come before the drawing that it should affect.
 */
#include "engine/draw/canvas.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/draw/art_library.h"
#include "engine/draw/draw_problems.h"
#include "engine/run.h"

namespace {

// Sizes the stack arrays of FillPolygon and DrawFan; both cut a longer list of corners down to
// this.
constexpr std::size_t kMostCorners = 16;
// From the top left, where a texture begins: `WindowSurface` relies on it.
constexpr std::array<Vec2, 4> kCorners{{{0, 1}, {0, 0}, {1, 0}, {1, 1}}};

class DrawingSource : public RasterSource {
 public:
  explicit DrawingSource(const Drawing& drawing) : drawing(drawing) {}
  // The address can stand for the drawing because ArtLibrary keeps a drawing in one place for the
  // run.
  std::uint64_t Key() const override { return reinterpret_cast<std::uintptr_t>(&drawing); }
  Picture Rasterise(int width, int height) const override {
    return drawing.Rasterise(width, height);
  }
  const Drawing* AsDrawing() const override { return &drawing; }

 private:
  const Drawing& drawing;
};

// Rounds to the nearest whole number, but to no less than 1: 10.6 gives 11 and 0.2 gives 1. The
// clamp comes before the cast, as a float too large for an int has no defined conversion.
int WholePixels(float length) { return static_cast<int>(std::clamp(length + 0.5f, 1.f, 1e6f)); }

// True for moving, scaling and mirroring, false for any turn or skew. Snapped divides by the two
// scales, so neither may be 0.
bool IsUpright(const Transform& transform) {
  return transform.xAxis.y == 0 && transform.yAxis.x == 0 && transform.xAxis.x != 0 &&
         transform.yAxis.y != 0;
}

}  // namespace

Canvas::Canvas(Surface& surface, TextureCache& textures, const Placement& placement)
    : surface(surface),
      textures(textures),
      placement(placement),
      snaps(placement.fit != TextureCache::Fit::Near && IsUpright(placement.toPixels)) {}

void Canvas::MarkAsMoving() {
  placement.fit = TextureCache::Fit::Near;
  // The constructor worked this out from the old fit, so changing the fit alone would leave
  // snapping on.
  snaps = false;
}

void Canvas::FillPolygon(std::span<const Vec2> corners, Color color) {
  std::array<Corner, kMostCorners> fan;
  const std::size_t count = std::min(corners.size(), fan.size());
  for (std::size_t i = 0; i < count; ++i) fan[i].position = corners[i];
  DrawFan(nullptr, std::span(fan).first(count), color);
}

void Canvas::DrawLine(Vec2 from, Vec2 to, float width, Color color) {
  // Half the width along the line, which a quarter turn makes into the step to either side. From
  // {0, 0} to {4, 0} at width 2, across is {0, 1} and the corners are {0, -1}, {4, -1}, {4, 1} and
  // {0, 1}.
  const Vec2 along = (to - from).Normalized() * (width / 2);
  const Vec2 across{-along.y, along.x};
  FillPolygon(std::array{from - across, to - across, to + across, from + across}, color);
}

void Canvas::DrawSprite(std::string_view name, Rect rect, Color color, float degrees) {
  const Drawing* drawing = FindDrawing(name);
  const Texture* texture = drawing ? TextureFor(*drawing, rect) : nullptr;
  if (!texture) return;
  // Only the unturned sprite goes through DrawTexture and so has its sides snapped to pixels.
  if (degrees == 0) return DrawTexture(texture, rect, color);
  const Transform turn = Transform::From(rect.Center(), degrees, rect.Size());
  std::array<Corner, 4> fan;
  for (std::size_t i = 0; i < fan.size(); ++i) {
    // Taking off a half centres the unit square on 0, so the turn is about the middle of the rect.
    fan[i] = {turn.Apply(kCorners[i] - Vec2{0.5f, 0.5f}), kCorners[i]};
  }
  DrawFan(texture, fan, color);
}

const Drawing* Canvas::FindDrawing(std::string_view name) {
  const Drawing* drawing = RunState<ArtLibrary>().Find(name);
  if (!drawing) RunState<DrawProblems>().Report(fmt::format("missing sprite: {}", name));
  return drawing;
}

// Rasterising out of proportion would thicken outlines differently from stretching the pixels.
const Texture* Canvas::TextureFor(const RasterSource& source, Vec2 shape, Rect rect) {
  constexpr float kRoundingSlack = 2;
  constexpr float kMostOversampling = 2;
  Vec2 pixels = PixelSize(Snapped(rect));
  const float low = std::min(pixels.x / shape.x, pixels.y / shape.y);
  const float high = std::max(pixels.x / shape.x, pixels.y / shape.y);
  // Put this way round, the test also turns away a scale that is not a number.
  if (!(low > 0)) return nullptr;
  // A shape of 100 by 50 filling 200 by 101 pixels differs by 0.02 * 50 = 1 pixel, which passes as
  // rounding. Filling 600 by 100, its scales are 6 and 2, so it is rasterised in proportion at
  // min(6, 2 * 2) = 4, as 400 by 200, and stretched when drawn.
  if ((high - low) * std::min(shape.x, shape.y) > kRoundingSlack) {
    pixels = shape * std::min(high, low * kMostOversampling);
  }
  return textures.Get(source, WholePixels(pixels.x), WholePixels(pixels.y), placement.fit);
}

const Texture* Canvas::TextureFor(const Drawing& drawing, Rect rect) {
  if (drawing.IsSoft()) {
    // The size asked for does not depend on the rect, however large the blur is shown.
    return textures.Get(DrawingSource(drawing), WholePixels(drawing.Width()),
                        WholePixels(drawing.Height()), TextureCache::Fit::Exact);
  }
  return TextureFor(DrawingSource(drawing), {drawing.Width(), drawing.Height()}, rect);
}

void Canvas::Prepare(const Drawing& drawing, Rect rect) {
  const Vec2 pixels = PixelSize(rect);
  textures.Prepare(DrawingSource(drawing), WholePixels(pixels.x), WholePixels(pixels.y));
}

void Canvas::DrawTexture(const Texture* texture, Rect rect, Color color, Rect part) {
  // TextureFor measures the same snapped rect, so the texture's size and the area it fills agree.
  // The part is in shares of the texture and is left as it is.
  rect = Snapped(rect);
  std::array<Corner, 4> fan;
  for (std::size_t i = 0; i < fan.size(); ++i) {
    fan[i] = {rect.At(kCorners[i]), part.At(kCorners[i])};
  }
  DrawFan(texture, fan, color);
}

void Canvas::DrawFan(const Texture* texture, std::span<const Corner> corners, Color color) {
  const Pixel tint = ToPixel(color.WithAlpha(color.a * placement.alpha));
  if (tint.a == 0) return;
  std::array<Vertex, kMostCorners> vertices;
  const std::size_t count = std::min(corners.size(), vertices.size());
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 at = placement.toPixels.Apply(corners[i].position);
    // The sum is not finite if either coordinate is not, and one such corner drops the whole fan.
    if (!std::isfinite(at.x + at.y)) return;
    // Shares count upwards from the bottom and the surface's from the top, hence the flip: {0, 1}
    // becomes 0, 0.
    vertices[i] = {at.x, at.y, Clamp01(corners[i].share.x), Clamp01(1 - corners[i].share.y)};
  }
  surface.FillFan(std::span(vertices).first(count), {texture, tint, additive, placement.clip});
}

bool Canvas::IsVisible(Rect rect) const {
  // For a turned rect this is the box around it, so the answer can be true when only an empty
  // corner of the box is in the clip.
  const Rect bounds = placement.toPixels.Bounds(rect);
  const PixelBox& clip = placement.clip;
  return !bounds.IsEmpty() && bounds.max.x > clip.left && bounds.min.x < clip.right &&
         bounds.max.y > clip.top && bounds.min.y < clip.bottom;
}

// Moves the sides onto the nearest pixel boundaries.
Rect Canvas::Snapped(Rect rect) const {
  if (!snaps) return rect;
  // Sides that meet halfway across a pixel must round alike, whatever their rounding errors.
  constexpr float kHalf = 0.51f;
  const Transform& to = placement.toPixels;
  const auto snap = [&](Vec2 point) {
    const Vec2 at = to.Apply(point);
    // Goes back from the rounded pixel to node space, since DrawFan applies the transform again.
    // With scale 2 and origin 0.3, 5 lands on 10.3, is rounded to 10 and returns as 4.85.
    return Vec2{(std::floor(at.x + kHalf) - to.origin.x) / to.xAxis.x,
                (std::floor(at.y + kHalf) - to.origin.y) / to.yAxis.y};
  };
  return {snap(rect.min), snap(rect.max)};
}

Vec2 Canvas::PixelSize(Rect rect) const {
  // The lengths of the axes give the size along the rect's own sides, even when it is turned.
  return rect.Size() * Vec2{placement.toPixels.xAxis.Length(), placement.toPixels.yAxis.Length()};
}
