// The prize of a cleared level: three empty stars over the shadow of a trophy, until the stars that
// were won slam into place and the trophy bursts out in a shower of confetti.
#pragma once

#include <array>

#include "engine/component.h"

class Sprite;
class Widget;

class TrophyShow final : public Component {
 public:
  static Widget Make();
  // Bursts whenever it is switched on.
  static Widget Confetti();

  // `grade` picks the trophy, as in ImageManager::TrophyImage.
  void Play(int stars, int grade);

 private:
  void Slam(Node& star, float delay);

  std::array<Ref<Node>, 3> wonStars;
  Ref<Node> shadow;
  Ref<Node> rays;
  Ref<Sprite> trophy;
  Ref<Node> confetti;
};
