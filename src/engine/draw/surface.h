// What a frame is painted on: the window's graphics card or a picture in memory. Everything that
// the game shows comes down to the tinted, textured triangles of this interface.
#pragma once

#include <memory>
#include <span>

#include "engine/draw/picture.h"

// A picture in the form its surface paints from. It must not outlive that surface.
class Texture {
 public:
  virtual ~Texture() = default;
};

// In pixels from the top left; `u` and `v` run from 0 to 1 across the texture.
struct Vertex {
  float x = 0, y = 0;
  float u = 0, v = 0;
};

// The right and bottom edges lie just outside.
struct PixelBox {
  int left = 0, top = 0, right = 0, bottom = 0;

  int Width() const { return right - left; }
  int Height() const { return bottom - top; }
  bool IsEmpty() const { return right <= left || bottom <= top; }
  bool operator==(const PixelBox&) const = default;
};

struct Paint {
  const Texture* texture = nullptr;  // Null: the plain tint.
  Pixel tint;
  bool additive = false;
  PixelBox clip;
};

class Surface {
 public:
  virtual ~Surface() = default;

  virtual std::unique_ptr<Texture> Upload(Picture picture) = 0;
  // A convex polygon, or any that its first corner can see whole.
  virtual void FillFan(std::span<const Vertex> corners, const Paint& paint) = 0;
};
