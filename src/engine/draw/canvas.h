// What a `Graphic` draws on. Positions are in the graphic's own node's space; the node's place,
// alpha and clipping are applied here.
#pragma once

#include <span>
#include <string_view>

#include "engine/draw/texture_cache.h"
#include "engine/geometry.h"

class Drawing;

class Canvas {
 public:
  // Where and how one graphic lands on a surface.
  struct Placement {
    Transform toScreen;
    Transform toPixels;
    PixelBox clip;
    float alpha = 1;
    TextureCache::Fit fit = TextureCache::Fit::Near;
  };

  // A point of a shape, and the point of the texture that shows there: {0, 0} is bottom left.
  struct Corner {
    Vec2 position;
    Vec2 share;
  };

  static constexpr Rect kWhole{{0, 0}, {1, 1}};

  Canvas(Surface& surface, TextureCache& textures, const Placement& placement);

  // Convex, with at most 16 corners.
  void FillPolygon(std::span<const Vec2> corners, Color color);
  void DrawLine(Vec2 from, Vec2 to, float width, Color color);
  // Turned about its centre.
  void DrawSprite(std::string_view name, Rect rect, Color color = kWhite, float degrees = 0);

  // Null, with the fault recorded, if there is no such sprite.
  static const Drawing* FindDrawing(std::string_view name);
  // A texture for something of the proportions `shape` that is to fill `rect`.
  const Texture* TextureFor(const RasterSource& source, Vec2 shape, Rect rect);
  const Texture* TextureFor(const Drawing& drawing, Rect rect);
  // Has the texture made in the background, unless there is one.
  void Prepare(const Drawing& drawing, Rect rect);
  // A null texture gives the plain colour.
  void DrawTexture(const Texture* texture, Rect rect, Color color, Rect part = kWhole);
  void DrawFan(const Texture* texture, std::span<const Corner> corners, Color color);

  bool IsVisible(Rect rect) const;
  // A screenshot, not a frame of the window.
  bool IsStill() const { return placement.fit == TextureCache::Fit::Exact; }
  const Transform& ToScreen() const { return placement.toScreen; }
  // For a graphic whose parts move although its node stands still.
  void MarkAsMoving();

  bool additive = false;

 private:
  Rect Snapped(Rect rect) const;
  Vec2 PixelSize(Rect rect) const;

  Surface& surface;
  TextureCache& textures;
  Placement placement;
  bool snaps;
};
