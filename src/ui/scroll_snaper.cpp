/*
 * Ties a routine to the drags of a scroll view: the end of a drag starts it, and the beginning of
 * the next one stops it, so a wheel that is caught in mid-glide reports no index.
 */
#include "ui/scroll_snaper.h"

#include <algorithm>
#include <cmath>

#include "engine/node.h"
#include "ui/widgets/scroll_view.h"

void ScrollSnaper::OnCreate() {
  scroll = node->Get<ScrollView>();
  scroll->wheelStep = itemHeight;
  scroll->onDragBegin.Add(this, [this] {
    settling.Stop();
    OnBeginDrag();
  });
  scroll->onDragEnd.Add(this, [this] { settling = StartRoutine(WaitForSlow()); });
}

Routine ScrollSnaper::WaitForSlow() {
  while (scroll->velocity * scroll->velocity > minimumSpeed) co_await NextFrame();
  // Chosen before the movement is stopped, because the choice depends on the direction of the
  // velocity.
  const int index = NearestStop();
  const float target = indexToPosition(index);
  scroll->StopMovement();
  // Kept here, since the view would pull a target beyond its end back for ever.
  for (float offset = scroll->Offset(); std::abs(offset - target) > movementTreshold;) {
    // With a share of 0.2, a distance of 100 becomes 80, then 64, and is below 5 after 14 frames.
    offset = Lerp(offset, target, scrollSpeed);
    scroll->SetOffset(offset);
    co_await NextFrame();
  }
  scroll->SetOffset(target);
  OnStoped(index);
}

int ScrollSnaper::NearestStop() const {
  const float offset = scroll->Offset();
  // Rounded down, not towards zero: an endless wheel also runs below zero.
  int current = static_cast<int>(std::floor((offset + restDepth) / itemHeight));
  int next = current + (scroll->velocity > 0 ? 1 : -1);
  if (useClamp && clampMin != -1 && clampMax != -1) {
    current = std::clamp(current, clampMin, clampMax);
    next = std::clamp(next, clampMin, clampMax);
  }
  // A tie goes to the next item.
  const auto distance = [&](int index) { return std::abs(offset - indexToPosition(index)); };
  return distance(current) < distance(next) ? current : next;
}
