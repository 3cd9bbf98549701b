// Paints into a picture in memory, by the same rules as a graphics card: screenshots need no
// display and look like the window.
#pragma once

#include "engine/draw/surface.h"

class PictureSurface : public Surface {
 public:
  void Clear(int width, int height, Pixel color) { target = Picture(width, height, color); }
  const Picture& Result() const { return target; }

  std::unique_ptr<Texture> Upload(Picture picture) override;
  void FillFan(std::span<const Vertex> corners, const Paint& paint) override;

 private:
  void FillTriangle(Vertex a, Vertex b, Vertex c, const Paint& paint);

  Picture target;
};
