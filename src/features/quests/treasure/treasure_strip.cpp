/*
 * Builds the row of numbered balls and keeps a reference to each ball's face and mark, so that
 * later calls can recolour and stamp them without a search. SetCheckUI puts every mark back to a
 * plain tick, which also undoes what ShowIconAnimation stamped.
 */
#include "features/quests/treasure/treasure_strip.h"

#include <algorithm>

#include "engine/tween.h"
#include "ui/theme.h"

Widget TreasureStrip::Make() {
  const Widget row = Row().Named("TreasureStrip").Gap(10);
  auto& strip = row.GetNode().Add<TreasureStrip>();
  int number = 0;
  for (Ball& ball : strip.balls) {
    const std::string name = std::to_string(++number);
    const Widget mark = Icon({}, 52).Named("Mark").At(Anchor::kBottomRight, {-12, 12});
    row.With(Stack(Outlined(Verbatim(name), 40))
                 .Named("Ball" + name)
                 .On("ui/round")
                 .As(ball.face)
                 .Pad(0, 0, 0, 6)
                 .Size(82, 82)
                 .With(mark.As(ball.mark)));
  }
  return Well(row.With(Icon("treasure/chest", 100)));
}

void TreasureStrip::SetCheckUI(int level, Ticks ticks) {
  int number = 0;
  for (const auto& [face, mark] : balls) {
    SetHue(*face, ++number <= level ? Hue::Orange : Hue::Grey);
    // A stamp still growing would go on changing the scale that is reset below.
    KillTweens(mark->node);
    mark->name = "icons/check";
    mark->node->SetScale(1);
    // At level 3 with BeforeLevel, balls 1 to 3 are lit and only 1 and 2 are ticked.
    mark->node->SetActive(ticks == Ticks::BeforeLevel && number < level);
  }
}

void TreasureStrip::ShowIconAnimation(int first, int last, std::string_view picture) {
  constexpr float kSecondsApart = 0.1f;
  float delay = 0;
  // Both ends are clamped to the balls there are, and a first above last stamps nothing.
  for (int number = std::max(first, 1); number <= std::min(last, TreasureHunt::kLevels); ++number) {
    Sprite& mark = *balls[number - 1].mark;
    mark.name = picture;
    mark.node->SetActive(true);
    mark.node->SetScale(0);
    TweenScale(*mark.node, 1, 0.3f).SetDelay(delay).SetEase(Ease::OutBack).InRealTime();
    delay += kSecondsApart;
  }
}
