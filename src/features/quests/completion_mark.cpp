/*
 * Stacks a burst of eight stars under a tick that grows in from nothing. The mark is built hidden,
 * so it is the caller's SetActive(true) that sets both off.
 */
#include "features/quests/completion_mark.h"

#include "engine/draw/particles.h"
#include "engine/tween.h"

namespace {

class PopIn final : public Component {
  void OnEnable() override {
    // The last run left the scale at 1, so it has to start over. OutBack then carries it a little
    // beyond full size before it settles.
    node->SetScale(0);
    TweenScale(*node, 1, 0.35f).SetEase(Ease::OutBack);
  }
};

}  // namespace

Widget CompletionMark(float size) {
  const ParticleRecipe stars{.sprite = "fx/star@yellow",
                             .burst = 8,
                             .life = {0.35f, 0.6f},
                             .speed = {140, 300},
                             .drag = 3,
                             .size = {16, 28},
                             .endScale = 0.3f};
  return Stack(Widget("Stars").Having<Particles>(stars), Icon("quests/done", size).Having<PopIn>())
      .Named("Done")
      .Hidden();
}
