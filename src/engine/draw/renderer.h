// Draws the scene tree on a surface.
#pragma once

#include "engine/draw/draw_order.h"
#include "engine/draw/texture_cache.h"

class Graphic;

// Shows where nothing is drawn, and beside the game in a window of another shape.
inline constexpr Pixel kEmptyScreenColor{26, 16, 56, 255};

class Renderer {
 public:
  // In a film, only what has stood still for a moment is drawn pixel for pixel.
  enum class Mode { Film, Still };

  Renderer(Surface& surface, Mode mode) : surface(surface), mode(mode), textures(surface) {}

  // The root's rectangle fills the viewport.
  void Draw(const Node& root, PixelBox viewport);

  TextureCache& Textures() { return textures; }

 private:
  void SurveyNewcomers(std::span<const DrawOrder::Entry> entries, const Transform& toViewport);
  void Draw(const DrawOrder::Entry& entry, const Transform& toViewport, Surface& target,
            TextureCache::Fit fit);
  TextureCache::Fit FitFor(Graphic& graphic, const Transform& toPixels) const;

  Surface& surface;
  Mode mode;
  TextureCache textures;
  DrawOrder order;
  std::int64_t frame = 0;
};
