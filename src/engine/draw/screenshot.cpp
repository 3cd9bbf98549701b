#include "engine/draw/screenshot.h"

#include "engine/draw/picture_surface.h"
#include "engine/draw/renderer.h"
#include "engine/engine.h"
#include "engine/run.h"
#include "engine/strings.h"

namespace {

// Lasts for the run, so that a series of pictures rasterises each sprite once.
struct Camera {
  PictureSurface surface;
  Renderer renderer{surface, Renderer::Mode::Still};
};

}  // namespace

Picture TakeScreenshot(float pixelsPerUnit) {
  const Vec2 size = ScreenSize() * pixelsPerUnit;
  const int width = RoundHalfToEven(size.x);
  const int height = RoundHalfToEven(size.y);
  Camera& camera = RunState<Camera>();
  camera.surface.Clear(width, height, kEmptyScreenColor);
  camera.renderer.Draw(Engine::Current().Root(), {0, 0, width, height});
  return camera.surface.Result();
}
