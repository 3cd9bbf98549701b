// Anything that shows on the screen. A graphic is drawn while it is enabled and its node is active,
// in its node's own space and after its parent and earlier siblings. Derive from it to draw shapes
// of your own. Drawing never changes the game: most frames of a test are not drawn at all.
#pragma once

#include <cstdint>

#include "engine/component.h"
#include "engine/geometry.h"

class Canvas;

class Graphic : public Component {
 public:
  virtual void Draw(Canvas& canvas) = 0;

 private:
  friend class Renderer;

  // Where it was last drawn; what stays put is drawn pixel for pixel.
  Vec2 lastCorner;
  Vec2 lastOppositeCorner;
  int framesAtRest = 0;
  std::int64_t lastFrame = -1;
};
