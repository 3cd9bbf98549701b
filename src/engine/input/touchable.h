// Makes its node's rectangle answer the finger. A touch goes to the frontmost enabled touchable
// under it and no further, so one without any callbacks is a blocker. Only drags and the wheel are
// handed up, to the nearest ancestor that takes them: a list scrolls when dragged by a button in
// it.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "engine/geometry.h"

// In interface units from the screen's centre.
struct Touch {
  Vec2 position;
  Vec2 start;  // Where the finger came down.
  Vec2 delta;  // Since the last call.
};

// Which drags a touchable takes, by the direction in which they set out.
enum class DragAxis { Any, Horizontal, Vertical };

class Touchable : public Component {
 public:
  // How far the finger travels before a press becomes a drag.
  static constexpr float kDragThreshold = 12;

  Callback<const Touch&> onPress;
  Callback<const Touch&> onRelease;  // Follows every press, also when a drag takes it over.
  Action onClick;                    // Pressed and released here, with no drag in between.

  Callback<const Touch&> onDragBegin;
  Callback<const Touch&> onDrag;  // Setting this is what makes it take drags.
  Callback<const Touch&> onDragEnd;
  DragAxis dragAxis = DragAxis::Any;

  Callback<float> onWheel;  // Notches; positive is away from the player.

  // While set, a press on anything inside comes here instead: a moving list stops and clicks
  // nothing.
  bool catchesPresses = false;

  float margin = 0;  // Reaches this far beyond the rectangle, for small targets.
};
