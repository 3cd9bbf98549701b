// A picture drawn into its node's rectangle, or at its own size while the node has none.
//
// The name "area/name" means assets/art/area/name.svg, and "area/name@blue" is the same drawing
// with its three reds replaced by a hue of assets/art/palette.txt. A drawing whose <svg> tag says
// data-slice="left top right bottom" (or one number for all four) keeps those borders unstretched.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/graphic.h"

class Picture;

// Which part of a sprite shows while `fillAmount` is below 1. The round ones start at twelve
// o'clock.
enum class Fill { FromLeft, FromRight, FromBottom, FromTop, Clockwise, Anticlockwise };

class Sprite : public Graphic {
 public:
  Sprite() = default;
  explicit Sprite(std::string_view name, Color color = {1, 1, 1, 1}) : name(name), color(color) {}
  explicit Sprite(Color color) : color(color) {}

  // The width and height that the drawing declares; zero if there is no such drawing.
  static Vec2 NaturalSize(std::string_view name);
  static bool Exists(std::string_view name);

  void Draw(Canvas& canvas) override;

  std::string name;                        // Empty: a plain rectangle of `color`.
  std::shared_ptr<const Picture> picture;  // Shown instead of `name` while set.
  Color color{1, 1, 1, 1};                 // Multiplies the picture's colours.
  bool flipX = false;
  bool flipY = false;
  bool additive = false;    // Adds light to what lies behind: glows and flashes.
  bool keepAspect = false;  // Fits inside the rectangle instead of stretching to it.
  Fill fill = Fill::FromLeft;
  float fillAmount = 1;
  float sliceScale = 1;  // Node units for each unit of a sliced drawing's border.
};
