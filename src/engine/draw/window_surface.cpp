#include "engine/draw/window_surface.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

namespace {

struct WindowTexture : Texture {
  WindowTexture(SDL_Texture* texture, bool isOpaque)
      : handle(texture, SDL_DestroyTexture), isOpaque(isOpaque) {}
  std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)> handle;
  bool isOpaque;
};

}  // namespace

WindowSurface::WindowSurface(SDL_Renderer* renderer) : renderer(renderer) {
  SDL_RendererInfo info{};
  SDL_GetRendererInfo(renderer, &info);
  isSoftware = info.flags & SDL_RENDERER_SOFTWARE;
}

void WindowSurface::Clear(Pixel color) {
  clip.reset();
  SDL_RenderSetClipRect(renderer, nullptr);
  SDL_SetRenderDrawColor(renderer, color.r, color.g, color.b, color.a);
  SDL_RenderClear(renderer);
}

std::unique_ptr<Texture> WindowSurface::Upload(Picture picture) {
  SDL_Texture* texture =
      SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, picture.Width(),
                        picture.Height());
  if (!texture) return nullptr;
  SDL_UpdateTexture(texture, nullptr, picture.Row(0), picture.BytesPerRow());
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  const bool isOpaque = std::all_of(picture.Row(0), picture.Row(picture.Height()),
                                    [](Pixel pixel) { return pixel.a == 255; });
  return std::make_unique<WindowTexture>(texture, isOpaque);
}

void WindowSurface::FillFan(std::span<const Vertex> corners, const Paint& paint) {
  if (corners.size() < 3 || paint.clip.IsEmpty()) return;
  if (clip != paint.clip) {
    clip = paint.clip;
    const SDL_Rect rect{clip->left, clip->top, clip->Width(), clip->Height()};
    SDL_RenderSetClipRect(renderer, &rect);
  }

  const SDL_BlendMode blend = paint.additive ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
  SDL_Texture* texture = nullptr;
  if (paint.texture) {
    const auto& own = static_cast<const WindowTexture&>(*paint.texture);
    texture = own.handle.get();
    // Without a graphics card, not blending a backdrop saves a good part of the frame.
    const bool covers = own.isOpaque && paint.tint.a == 255 && !paint.additive;
    SDL_SetTextureBlendMode(texture, covers ? SDL_BLENDMODE_NONE : blend);
  } else {
    SDL_SetRenderDrawBlendMode(renderer, blend);
  }

  // SDL's software renderer copies a rectangle quickly if it is cut from its top left. For any
  // other quad, its sums overflow unless each triangle ends with the texture's first corner.
  triangles.clear();
  for (std::size_t i = 2; i < corners.size(); ++i) {
    triangles.insert(triangles.end(), {corners[i - 1], corners[i], corners[0]});
  }
  if (isSoftware) {
    // It drops fractions, which would leave gaps between neighbours.
    for (Vertex& corner : triangles) {
      corner.x = std::round(corner.x);
      corner.y = std::round(corner.y);
    }
  }
  const SDL_Color tint{paint.tint.r, paint.tint.g, paint.tint.b, paint.tint.a};
  SDL_RenderGeometryRaw(renderer, texture, &triangles[0].x, sizeof(Vertex), &tint, 0,
                        &triangles[0].u, sizeof(Vertex), static_cast<int>(triangles.size()),
                        nullptr, 0, 0);
}
