// The five levels of a treasure hunt in a row, lit up to the one being played, and its box.
#pragma once

#include <array>
#include <string_view>

#include "engine/component.h"
#include "features/quests/treasure/treasure_hunt.h"

class Sprite;
class Widget;

class TreasureStrip final : public Component {
 public:
  enum class Ticks { None, BeforeLevel };

  static Widget Make();

  void SetCheckUI(int level, Ticks ticks);
  // Stamps those levels with the picture, one after the other.
  void ShowIconAnimation(int first, int last, std::string_view picture);

 private:
  struct Ball {
    Ref<Sprite> face;
    Ref<Sprite> mark;
  };

  std::array<Ball, TreasureHunt::kLevels> balls;
};
