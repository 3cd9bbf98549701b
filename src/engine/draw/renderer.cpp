/*
 * Draws the scene's visible entries in the order that DrawOrder returns them, each through its own
 * Canvas. When the texture cache uses threads, a survey first runs the drawing code of newcomers
 * without painting; the real pass follows, and EndFrame closes the frame. Each Graphic carries its
 * last surveyed frame, corners and rest count from one frame to the next.
 */
#include "engine/draw/renderer.h"

#include <algorithm>
#include <utility>

#include "engine/draw/canvas.h"
#include "engine/draw/graphic.h"
#include "engine/log.h"

namespace {

constexpr int kFramesUntilAtRest = 4;

PixelBox Rounded(Rect rect) {
  const auto round = [](float value) { return static_cast<int>(std::lround(value)); };
  return {round(rect.min.x), round(rect.min.y), round(rect.max.x), round(rect.max.y)};
}

bool IsHidden(const DrawOrder::Entry& entry) { return entry.alpha <= 0 || entry.clip.IsEmpty(); }
Graphic& GraphicOf(const DrawOrder::Entry& entry) {
  return static_cast<Graphic&>(*entry.component);
}

// Stands in for the real surface during the survey: graphics still ask the cache for textures, but
// no pixel changes.
class Nowhere final : public Surface {
  std::unique_ptr<Texture> Upload(Picture /*picture*/) override { return nullptr; }
  void FillFan(std::span<const Vertex> /*corners*/, const Paint& /*paint*/) override {}
};

}  // namespace

void Renderer::Draw(const Node& root, PixelBox viewport) {
  const Vec2 screen = root.Size();
  // Scene y points up and viewport y down, hence the minus. With a root 100 high and a viewport
  // from 0 to 200, y = 50 becomes 50 * -2 + 100 = 0, the top edge. The root's size must not be
  // zero.
  const Transform toViewport{
      {viewport.Width() / screen.x, 0},
      {0, -viewport.Height() / screen.y},
      {(viewport.left + viewport.right) / 2.f, (viewport.top + viewport.bottom) / 2.f}};

  const auto entries = order.Collect<Graphic>(root);
  ++frame;
  if (textures.usesThreads) SurveyNewcomers(entries, toViewport);
  for (const DrawOrder::Entry& entry : entries) {
    if (IsHidden(entry)) continue;
    Draw(entry, toViewport, surface, FitFor(GraphicOf(entry), toViewport * entry.toScreen));
  }
  textures.EndFrame();
}

// A dry run of what the last frame did not show, so that its drawings are rasterised together.
void Renderer::SurveyNewcomers(std::span<const DrawOrder::Entry> entries,
                               const Transform& toViewport) {
  Nowhere nowhere;
  textures.BeginSurvey();
  for (const DrawOrder::Entry& entry : entries) {
    // The exchange stamps the graphic while reading its old stamp. A hidden entry is skipped
    // before it is stamped, so it counts as a newcomer when it shows again.
    if (IsHidden(entry) || std::exchange(GraphicOf(entry).lastFrame, frame) == frame - 1) continue;
    Draw(entry, toViewport, nowhere, TextureCache::Fit::Near);
  }
  textures.EndSurvey();
}

void Renderer::Draw(const DrawOrder::Entry& entry, const Transform& toViewport, Surface& target,
                    TextureCache::Fit fit) {
  Canvas canvas(target, textures,
                {entry.toScreen, toViewport * entry.toScreen,
                 Rounded(toViewport.Bounds(entry.clip)), entry.alpha, fit});
  // A graphic that throws loses only the rest of its own drawing; later entries are still drawn.
  try {
    GraphicOf(entry).Draw(canvas);
  } catch (...) {
    LogCurrentException();
  }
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
  // Any movement starts the count again. After a move, three still frames stay Near and the fourth
  // asks for ExactIfThereIsTime.
  graphic.framesAtRest = moved ? 0 : std::min(graphic.framesAtRest + 1, kFramesUntilAtRest);
  return graphic.framesAtRest == kFramesUntilAtRest ? TextureCache::Fit::ExactIfThereIsTime
                                                    : TextureCache::Fit::Near;
}
