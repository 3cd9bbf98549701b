/*
 * Times a plain SDL loop in the engine's Window, as the yardstick for the bench's ratios. Each
 * frame draws a background and two layers of 81 blended squares, 163 copies in all. BareFirstFrame
 * includes opening the window and making the textures in its time; BareFrames makes them first and
 * then times 300 frames one by one.
 */
#include <SDL.h>

#include "engine/scene.h"
#include "engine/window.h"
#include "trials.h"

namespace {

constexpr int kSide = 9;
constexpr int kFrames = 300;

class BareLoop {
 public:
  BareLoop() {
    SDL_GetRendererOutputSize(device, &width, &height);
    cell = static_cast<int>(width * kUnitsPerWorld / kShortScreen.x);
    background = Plain(width, height, 0xff8fdcff);
    sprites = {Plain(cell, cell, 0xe03a2a5c), Plain(cell, cell, 0x80ee3a4c)};
  }

  void RunFrame() const {
    // Only empties the queue, so that events do not pile up.
    for (SDL_Event event; SDL_PollEvent(&event);) {
    }
    SDL_RenderClear(device);
    SDL_RenderCopy(device, background, nullptr, nullptr);
    for (SDL_Texture* sprite : sprites) {
      for (int i = 0; i < kSide * kSide; ++i) {
        // Square 10 is column 1 of row 1: one cell in from the left, and one cell below a quarter
        // of the height.
        const SDL_Rect place{i % kSide * cell, height / 4 + i / kSide * cell, cell, cell};
        SDL_RenderCopy(device, sprite, nullptr, &place);
      }
    }
    SDL_RenderPresent(device);
  }

 private:
  // The device frees it.
  SDL_Texture* Plain(int across, int down, Uint32 color) const {
    SDL_Texture* texture =
        SDL_CreateTexture(device, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, across, down);
    const std::vector pixels(static_cast<std::size_t>(across) * down, color);
    SDL_UpdateTexture(texture, nullptr, pixels.data(), across * static_cast<int>(sizeof color));
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return texture;
  }

  // Must stay above `device`, whose initializer uses it.
  Window window{"Bench"};
  SDL_Renderer* device = window.Device();
  int width = 0, height = 0, cell = 0;
  SDL_Texture* background = nullptr;
  std::vector<SDL_Texture*> sprites;
};

}  // namespace

std::vector<Took> BareFirstFrame() {
  const Stopwatch stopwatch;
  const BareLoop loop;
  loop.RunFrame();
  return {stopwatch.Read()};
}

std::vector<Took> BareFrames() {
  const BareLoop loop;
  std::vector<Took> frames(kFrames);
  for (Took& frame : frames) {
    const Stopwatch stopwatch;
    loop.RunFrame();
    frame = stopwatch.Read();
  }
  return frames;
}
