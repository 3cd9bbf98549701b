/*
 * Sizes the filling to match `value` late in each frame, and hides it at zero.
 */
#include "ui/widgets/progress_bar.h"

#include "engine/draw/sprite.h"
#include "engine/node.h"

void ProgressBar::OnLateFrame() {
  const Vec2 track = node->Size();
  const float shortest = track.y * 1.1f;
  // Even the smallest value gets the shortest length, a little more than the height.
  filling->node->size = {Lerp(shortest, track.x, Clamp01(value)), track.y};
  filling->SetEnabled(value > 0);
}
