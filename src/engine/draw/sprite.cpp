/*
 * Works out where a sprite lies in its node and hands the canvas textured rectangles or a fan.
 * Sprite::Draw prefers a set picture to a named drawing, and uses the plain colour when it has
 * neither. It then finds the frame and leaves early if nothing would show. Painter draws the
 * result whole, as a wedge or as nine patches, and Patch applies flips and straight fills.
 */
#include "engine/draw/sprite.h"

#include <algorithm>
#include <array>

#include "engine/draw/art_library.h"
#include "engine/draw/canvas.h"
#include "engine/run.h"

namespace {

class PictureSource : public RasterSource {
 public:
  explicit PictureSource(const Picture& picture) : picture(picture) {}

  // By content, since a freed picture's address may come back as another's.
  std::uint64_t Key() const override { return picture.Fingerprint(); }

  Picture Rasterise(int width, int height) const override {
    // Unless both sides are smaller, the picture comes back at its own size, whatever size was
    // asked for.
    return width < picture.Width() && height < picture.Height() ? picture.Shrunk(width, height)
                                                                : picture;
  }

 private:
  // Only a reference, so the picture must outlive this source. Sprite::Draw makes one just for a
  // single call.
  const Picture& picture;
};

Vec2 SizeOf(const Drawing& drawing) { return {drawing.Width(), drawing.Height()}; }

Rect Frame(const Sprite& sprite, Vec2 natural) {
  const Node& node = *sprite.node;
  // Without a node size the picture keeps its own, laid around the pivot: 100 by 40 with a pivot
  // of 0.5, 0.5 runs from -50, -20 to 50, 20.
  if (node.Size() == Vec2{}) return {-natural * node.pivot, natural - natural * node.pivot};
  const Rect rect = node.LocalRect();
  if (!sprite.keepAspect || natural == Vec2{}) return rect;
  // The smaller ratio fits both ways: 100 by 50 in a 200 by 200 rectangle gets min(2, 4) = 2, so
  // it fills 200 by 100 in the middle.
  const float scale = std::min(rect.Size().x / natural.x, rect.Size().y / natural.y);
  return Rect::Around(rect.Center(), natural * scale);
}

Rect FilledPart(Rect rect, Fill fill, float amount) {
  switch (fill) {
    case Fill::FromLeft:
      return {rect.min, rect.At({amount, 1})};
    case Fill::FromRight:
      return {rect.At({1 - amount, 0}), rect.max};
    case Fill::FromBottom:
      return {rect.min, rect.At({1, amount})};
    case Fill::FromTop:
      return {rect.At({0, 1 - amount}), rect.max};
    // Stretched sends partly filled round sprites to Wedge, so there is nothing to cut here.
    case Fill::Clockwise:
    case Fill::Anticlockwise:
      break;
  }
  return rect;
}

// Puts one texture into a sprite's frame, flipped and filled as the sprite says.
class Painter {
 public:
  Painter(Canvas& canvas, const Sprite& sprite, Rect frame)
      : canvas(canvas), sprite(sprite), frame(frame), amount(Clamp01(sprite.fillAmount)) {}

  void Stretched(const Texture* texture) const {
    const bool round = sprite.fill == Fill::Clockwise || sprite.fill == Fill::Anticlockwise;
    if (round && amount < 1) return Wedge(texture);
    Patch(texture, frame, Canvas::kWhole);
  }

  void Sliced(const Drawing& drawing) const {
    const Drawing::Borders& borders = *drawing.Slice();
    const Vec2 low{borders.left, borders.bottom};
    const Vec2 high{borders.right, borders.top};
    // Borders that do not fit shrink together, so that round corners stay round.
    float scale = sprite.sliceScale;
    // Borders of 10 and 10 in a frame 10 wide bring the scale down to 0.5, so each takes 5. The
    // tighter direction sets the scale for both.
    if (low.x + high.x > 0) scale = std::min(scale, frame.Size().x / (low.x + high.x));
    if (low.y + high.y > 0) scale = std::min(scale, frame.Size().y / (low.y + high.y));
    const Vec2 natural = SizeOf(drawing);
    // The texture is asked for at the scale of the borders, not of the frame, so the corners match
    // their drawn size and only the parts between are stretched.
    const Texture* texture = canvas.TextureFor(drawing, {frame.min, frame.min + natural * scale});
    if (!texture) return;

    const Vec2 perUnit{1 / natural.x, 1 / natural.y};
    // Cuts in the frame, matched by `shares` in the texture. A drawing 30 wide with borders of 10,
    // at scale 1 in a frame from 0 to 100, is cut at 0, 10, 90 and 100, which are shares 0, 1/3,
    // 2/3 and 1.
    const std::array<Vec2, 4> lines{frame.min, frame.min + low * scale, frame.max - high * scale,
                                    frame.max};
    const std::array<Vec2, 4> shares{Vec2{0, 0}, low * perUnit, Vec2{1, 1} - high * perUnit,
                                     Vec2{1, 1}};
    for (int y = 0; y < 3; ++y) {
      for (int x = 0; x < 3; ++x) {
        Patch(texture, {{lines[x].x, lines[y].y}, {lines[x + 1].x, lines[y + 1].y}},
              {{shares[x].x, shares[y].y}, {shares[x + 1].x, shares[y + 1].y}});
      }
    }
  }

 private:
  void Patch(const Texture* texture, Rect rect, Rect part) const {
    // Subtracting from the sum of both edges mirrors about the frame's middle: in a frame from 0
    // to 100, a patch from 0 to 10 moves to 90 to 100. The fill is cut after the flip, so FromLeft
    // still starts at the left.
    const Vec2 across = frame.min + frame.max;
    if (sprite.flipX) {
      rect = {{across.x - rect.max.x, rect.min.y}, {across.x - rect.min.x, rect.max.y}};
      std::swap(part.min.x, part.max.x);
    }
    if (sprite.flipY) {
      rect = {{rect.min.x, across.y - rect.max.y}, {rect.max.x, across.y - rect.min.y}};
      std::swap(part.min.y, part.max.y);
    }
    const Rect shown = rect.Intersection(FilledPart(frame, sprite.fill, amount));
    // Also drops patches without width or height, which would divide by zero below.
    if (shown.IsEmpty()) return;
    const Vec2 perUnit{1 / rect.Size().x, 1 / rect.Size().y};
    canvas.DrawTexture(
        texture, shown, sprite.color,
        {part.At((shown.min - rect.min) * perUnit), part.At((shown.max - rect.min) * perUnit)});
  }

  void Wedge(const Texture* texture) const {
    // Room for the centre, the two ends of the arc and at most four frame corners between them.
    std::array<Canvas::Corner, 7> fan;
    std::size_t count = 0;
    const auto add = [&](Vec2 fromCentre) {
      const Vec2 centre{0.5f, 0.5f};
      const Vec2 flip{sprite.flipX ? -1.f : 1.f, sprite.flipY ? -1.f : 1.f};
      // Only the texture position is flipped, so the wedge opens the same way on a flipped sprite.
      fan[count++] = {frame.At(centre + fromCentre), centre + fromCentre * flip};
    };
    const auto addRim = [&](float degrees) {
      const Vec2 ray = Vec2::FromAngle(90 + (sprite.fill == Fill::Clockwise ? -degrees : degrees));
      // Stretches the ray to the rim of a square with half side 0.5: at 45 degrees both parts
      // become 0.5, exactly a corner.
      add(ray / (2 * std::max(std::abs(ray.x), std::abs(ray.y))));
    };
    add({});
    addRim(0);
    // The frame's corners lie at 45, 135, 225 and 315 degrees. Half filled, the fan passes 45 and
    // 135 and ends at 180.
    for (float corner = 45; corner < 360 * amount; corner += 90) addRim(corner);
    addRim(360 * amount);
    canvas.DrawFan(texture, std::span(fan).first(count), sprite.color);
  }

  Canvas& canvas;
  const Sprite& sprite;
  Rect frame;
  float amount;
};

}  // namespace

Vec2 Sprite::NaturalSize(std::string_view name) {
  const Drawing* drawing = RunState<ArtLibrary>().Find(name);
  return drawing ? SizeOf(*drawing) : Vec2{};
}

bool Sprite::Exists(std::string_view name) { return RunState<ArtLibrary>().Find(name) != nullptr; }

void Sprite::Draw(Canvas& canvas) {
  if (color.a <= 0 || fillAmount <= 0) return;
  const Drawing* drawing = nullptr;
  Vec2 natural;
  if (picture) {
    natural = {1.f * picture->Width(), 1.f * picture->Height()};
  } else if (!name.empty()) {
    drawing = Canvas::FindDrawing(name);
    if (!drawing) return;
    natural = SizeOf(*drawing);
  }
  const Rect frame = Frame(*this, natural);
  if (frame.IsEmpty() || !canvas.IsVisible(frame)) return;

  canvas.additive = additive;
  const Painter painter(canvas, *this, frame);
  // Here a null texture means plain colour. The check further down keeps a picture whose texture
  // is not to be had from being painted as such a rectangle.
  if (!picture && !drawing) return painter.Stretched(nullptr);
  if (drawing && drawing->Slice() && !keepAspect) return painter.Sliced(*drawing);
  const Texture* texture = drawing ? canvas.TextureFor(*drawing, frame)
                                   : canvas.TextureFor(PictureSource(*picture), natural, frame);
  if (texture) painter.Stretched(texture);
}
