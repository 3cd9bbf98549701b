// Shows nothing, but has a large drawing rasterised on another thread at its node's size, so that
// the scene that is going to show it opens without a hitch.
#pragma once

#include <string>

#include "engine/draw/graphic.h"

class Upcoming final : public Graphic {
 public:
  explicit Upcoming(std::string sprite) : sprite(std::move(sprite)) {}

  // At the drawing's own size.
  static void AddTo(Node& parent, std::string sprite);

  void Draw(Canvas& canvas) override;

 private:
  std::string sprite;
};
