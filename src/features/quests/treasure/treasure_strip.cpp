#include "features/quests/treasure/treasure_strip.h"

#include "ui/theme.h"

Widget TreasureStrip(int level) {
  constexpr int kLevels = 5;
  const Widget strip = Row().Named("TreasureStrip").Gap(10);
  for (int number = 1; number <= kLevels; ++number) {
    const Widget ball = Stack(Outlined(Verbatim(std::to_string(number)), 40))
                            .On(InHue("ui/round", number <= level ? Hue::Orange : Hue::Grey))
                            .Pad(0, 0, 0, 6)
                            .Size(82, 82);
    if (number < level) ball.With(Icon("icons/check", 52).At(Anchor::kBottomRight, {-12, 12}));
    strip.With(ball);
  }
  return strip.With(Icon("icons/chest", 92));
}
