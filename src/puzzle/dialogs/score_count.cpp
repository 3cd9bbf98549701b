/*
 * Counts the label up from 0 to the score in 40 steps over two seconds, then punches its scale.
 */
#include "puzzle/dialogs/score_count.h"

#include <cstdint>

#include "core/game_utils.h"
#include "engine/draw/text.h"
#include "engine/tween.h"

Routine ShowScore(Ref<Text> label, int score) {
  constexpr int kSteps = 40;
  constexpr float kStepSeconds = 0.05f;
  label->text = "0";
  for (std::int64_t step = 1; step <= kSteps; ++step) {
    co_await Wait(kStepSeconds);
    // The 64-bit step keeps the product from overflowing: 60,000,000 times 40 exceeds an int.
    label->text = GameUtils::GetCurrencyNumberString(static_cast<int>(score * step / kSteps));
  }
  TweenPunchScale(*label->node, 0.25f, 0.5f);
}
