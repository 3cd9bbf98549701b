// Points, rectangles, colours and transforms. The y axis points up, and angles are degrees,
// anticlockwise.
#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>

inline constexpr float kPi = std::numbers::pi_v<float>;

constexpr float Radians(float degrees) { return degrees * kPi / 180; }
constexpr float Degrees(float radians) { return radians * 180 / kPi; }
constexpr float Clamp01(float value) { return value < 0 ? 0 : (value > 1 ? 1 : value); }

struct Vec2 {
  float x = 0;
  float y = 0;

  bool operator==(const Vec2&) const = default;
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
  constexpr Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
  constexpr Vec2 operator*(Vec2 other) const { return {x * other.x, y * other.y}; }
  constexpr Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
  constexpr Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
  constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
  constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }

  float Length() const { return std::sqrt(x * x + y * y); }
  float Angle() const { return Degrees(std::atan2(y, x)); }
  Vec2 Normalized() const { return Length() > 0 ? *this / Length() : Vec2{}; }
  static Vec2 FromAngle(float degrees) {
    return {std::cos(Radians(degrees)), std::sin(Radians(degrees))};
  }
};

// A place with a depth. On the board, lower z is nearer the player.
struct Vec3 {
  float x = 0;
  float y = 0;
  float z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

  bool operator==(const Vec3&) const = default;
  constexpr Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
  constexpr Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
  constexpr Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
  constexpr Vec3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
  constexpr Vec3& operator+=(Vec3 other) { return *this = *this + other; }
  constexpr Vec3& operator-=(Vec3 other) { return *this = *this - other; }

  constexpr Vec2 XY() const { return {x, y}; }
  constexpr Vec3 WithZ(float depth) const { return {x, y, depth}; }
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

inline float Distance(Vec3 from, Vec3 to) { return (to - from).Length(); }

struct Color {
  float r = 1;
  float g = 1;
  float b = 1;
  float a = 1;

  static constexpr Color Hex(std::uint32_t rgb, float alpha = 1) {
    const auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xff) / 255; };
    return {channel(16), channel(8), channel(0), alpha};
  }

  bool operator==(const Color&) const = default;
  constexpr Color operator*(Color other) const {
    return {r * other.r, g * other.g, b * other.b, a * other.a};
  }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

inline constexpr Color kWhite{1, 1, 1, 1};
inline constexpr Color kBlack{0, 0, 0, 1};

// None of these clamps t, since easing curves overshoot. Each lands exactly on `to` at 1.
constexpr float Lerp(float from, float to, float t) { return t == 1 ? to : from + (to - from) * t; }
constexpr Vec2 Lerp(Vec2 from, Vec2 to, float t) {
  return {Lerp(from.x, to.x, t), Lerp(from.y, to.y, t)};
}
constexpr Vec3 Lerp(Vec3 from, Vec3 to, float t) {
  return {Lerp(from.XY(), to.XY(), t), Lerp(from.z, to.z, t)};
}
constexpr Color Lerp(Color from, Color to, float t) {
  return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t),
          Lerp(from.a, to.a, t)};
}

struct Rect {
  Vec2 min;
  Vec2 max;

  static constexpr Rect Around(Vec2 center, Vec2 size) {
    return {center - size / 2, center + size / 2};
  }

  bool operator==(const Rect&) const = default;
  constexpr Vec2 Size() const { return max - min; }
  constexpr Vec2 Center() const { return (min + max) / 2; }
  // The point at a fraction of the size: {0, 0} is the bottom left corner, {1, 1} the top right.
  constexpr Vec2 At(Vec2 fraction) const { return min + Size() * fraction; }
  constexpr bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }
  constexpr bool Contains(Vec2 point) const {
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
  }
  Rect Intersection(Rect other) const;
};

// An affine map: where it takes the two unit axes and the origin.
struct Transform {
  Vec2 xAxis{1, 0};
  Vec2 yAxis{0, 1};
  Vec2 origin;

  static Transform From(Vec2 position, float degrees, Vec2 scale);

  constexpr Vec2 ApplyToDirection(Vec2 v) const { return xAxis * v.x + yAxis * v.y; }
  constexpr Vec2 Apply(Vec2 point) const { return ApplyToDirection(point) + origin; }
  // First `inner`, then this.
  constexpr Transform operator*(const Transform& inner) const {
    return {ApplyToDirection(inner.xAxis), ApplyToDirection(inner.yAxis), Apply(inner.origin)};
  }
  // A transform that is scaled to nothing has no inverse, and takes every point to the origin.
  Transform Inverse() const;
  // The smallest upright rectangle around the transformed one.
  Rect Bounds(Rect rect) const;
};
