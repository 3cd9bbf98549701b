/*
 * Intersects rectangles, and builds, inverts and applies the affine maps that place nodes on the
 * screen.
 */
#include "engine/geometry.h"

#include <algorithm>

Rect Rect::Intersection(Rect other) const {
  return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
          {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
}

Transform Transform::From(Vec2 position, float degrees, Vec2 scale) {
  if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
  const Vec2 right = Vec2::FromAngle(degrees);
  return {right * scale.x, Vec2{-right.y, right.x} * scale.y, position};
}

Transform Transform::Inverse() const {
  const float determinant = xAxis.x * yAxis.y - xAxis.y * yAxis.x;
  if (determinant == 0) return {{}, {}, {}};
  Transform inverse{Vec2{yAxis.y, -xAxis.y} / determinant, Vec2{-yAxis.x, xAxis.x} / determinant};
  // The axes are inverted first because they carry the origin back: scale 2 with origin {10, 0}
  // gives axes of one half and origin {-5, 0}.
  inverse.origin = -inverse.ApplyToDirection(origin);
  return inverse;
}

Rect Transform::Bounds(Rect rect) const {
  const Vec2 size = rect.Size();
  // A 4 by 2 rectangle turned by 90 degrees comes out as about 2 by 4.
  return Rect::Around(Apply(rect.Center()),
                      {std::abs(xAxis.x) * size.x + std::abs(yAxis.x) * size.y,
                       std::abs(xAxis.y) * size.x + std::abs(yAxis.y) * size.y});
}
