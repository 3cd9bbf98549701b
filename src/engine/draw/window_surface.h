// Paints through SDL's renderer, which is the graphics card wherever there is one.
#pragma once

#include <optional>
#include <vector>

#include "engine/draw/surface.h"

struct SDL_Renderer;

class WindowSurface : public Surface {
 public:
  explicit WindowSurface(SDL_Renderer* renderer);

  void Clear(Pixel color);
  std::unique_ptr<Texture> Upload(Picture picture) override;
  void FillFan(std::span<const Vertex> corners, const Paint& paint) override;

 private:
  SDL_Renderer* renderer;
  bool isSoftware = false;  // There is no graphics card.
  std::optional<PixelBox> clip;
  std::vector<Vertex> triangles;
};
