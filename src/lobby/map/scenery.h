// What stands beside the road of a land, and what stirs there: trees sway, sails turn, boats bob,
// leaves and snow fall. assets/map/README.md describes the lists from which it is drawn.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/graphic.h"
#include "engine/geometry.h"

struct Prop {
  enum class Motion { Still, Sway, Spin, Bob, Glow, Roam, Drift, Fall };

  std::string sprite;
  Rect rect;
  Motion motion = Motion::Still;
};

class Scenery final : public Graphic {
 public:
  // The list is assets/map/<listName>.txt.
  void Show(const std::string& listName);
  void Draw(Canvas& canvas) override;

 private:
  const std::vector<Prop>* props = nullptr;
};
