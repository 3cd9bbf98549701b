/*
 * Builds endless sequences whose last step returns to the resting value, so that one round joins
 * the next without a jump.
 */
#include "puzzle/dialogs/tween_manager.h"

Tween TweenManager::MoveLoop(Node& tr, float x, float y, float delay) {
  constexpr float kFrontDepth = -1200;
  tr.position.z = kFrontDepth;
  // Read after the depth is set, so that both legs of the motion stay in front.
  const Vec3 start = tr.LocalPosition();
  return Sequence(tr)
      .Append(TweenLocalMove(tr, start + Vec3{x, y}, delay))
      .Append(TweenLocalMove(tr, start, delay))
      .SetLoops(Tween::kForever);
}

Tween TweenManager::MoveTextLoop(Node& tr, float delay) {
  const Sequence beat(tr);
  for (const float scale : {1.2f, 1.0f, 1.1f, 1.0f}) beat.Append(TweenScale(tr, scale, delay));
  return beat.SetLoops(Tween::kForever);
}
