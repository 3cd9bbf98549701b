#include "engine/draw/renderer.h"

#include <algorithm>

#include "engine/draw/canvas.h"
#include "engine/draw/graphic.h"
#include "engine/log.h"

namespace {

constexpr int kFramesUntilAtRest = 4;

PixelBox Rounded(Rect rect) {
  const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
  return {round(rect.min.x), round(rect.min.y), round(rect.max.x), round(rect.max.y)};
}

}  // namespace

void Renderer::Draw(const Node& root, PixelBox viewport) {
  const Vec2 screen = root.Size();
  const Transform toViewport{
      {viewport.Width() / screen.x, 0},
      {0, -viewport.Height() / screen.y},
      {(viewport.left + viewport.right) / 2.f, (viewport.top + viewport.bottom) / 2.f}};

  for (const DrawOrder::Entry& entry : order.Collect<Graphic>(root)) {
    if (entry.alpha <= 0 || entry.clip.IsEmpty()) continue;
    auto& graphic = static_cast<Graphic&>(*entry.component);
    const Transform toPixels = toViewport * entry.toScreen;
    Canvas canvas(surface, textures,
                  {entry.toScreen, toPixels, Rounded(toViewport.Bounds(entry.clip)), entry.alpha,
                   FitFor(graphic, toPixels)});
    try {
      graphic.Draw(canvas);
    } catch (...) {
      LogCurrentException();
    }
  }
  textures.EndFrame();
}

TextureCache::Fit Renderer::FitFor(Graphic& graphic, const Transform& toPixels) const {
  if (mode == Mode::Still) return TextureCache::Fit::Exact;
  // One unit further out, so that a node without a size is seen to scale and turn too.
  const Rect rect = graphic.node->LocalRect();
  const Vec2 corner = toPixels.Apply(rect.min);
  const Vec2 opposite = toPixels.Apply(rect.max + Vec2{1, 1});
  const bool moved = corner != graphic.lastCorner || opposite != graphic.lastOppositeCorner;
  graphic.lastCorner = corner;
  graphic.lastOppositeCorner = opposite;
  graphic.framesAtRest = moved ? 0 : std::min(graphic.framesAtRest + 1, kFramesUntilAtRest);
  return graphic.framesAtRest == kFramesUntilAtRest ? TextureCache::Fit::ExactIfThereIsTime
                                                    : TextureCache::Fit::Near;
}
