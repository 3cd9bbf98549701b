/*
 * Turns touches, wheel turns, keys and text into callbacks on touchables and into flags that last
 * one frame. Feeding only queues; when the engine raises OnFrameBegin, the flags are cleared and
 * happenings are applied from the front until one has to wait for the next frame. A touch is first
 * kept in `pressed`, and passes to `dragged` once it has gone far enough and something takes the
 * drag. Each is emptied before its onRelease or onDragEnd is called, so neither callback comes
 * twice for one touch.
 */
#include "engine/input/input.h"

#include <ranges>

#include "engine/draw/draw_order.h"
#include "engine/engine.h"
#include "engine/input/touchable.h"
#include "engine/run.h"

namespace {

// The point is taken back into the node's own space, so a rotated node is hit by its true shape
// and the margin scales with it. The clip is tested on the screen, and the margin does not reach
// past it. The check of the bounds rejects a node scaled to nothing, whose inverse would take any
// point to the origin and could make it a hit.
bool Covers(const DrawOrder::Entry& entry, Vec2 point) {
  const auto& touchable = static_cast<const Touchable&>(*entry.component);
  const Rect rect = touchable.node->LocalRect();
  const Vec2 margin{touchable.margin, touchable.margin};
  const Rect reach{rect.min - margin, rect.max + margin};
  return !entry.clip.IsEmpty() && entry.clip.Contains(point) &&
         !entry.toScreen.Bounds(reach).IsEmpty() &&
         reach.Contains(entry.toScreen.Inverse().Apply(point));
}

// The touchable itself or its nearest ancestor that passes the test.
template <class Test>
Touchable* HandUp(const Ref<Touchable>& from, Test takesIt) {
  for (const Node* node = from ? from->node : nullptr; node; node = node->Parent()) {
    for (const auto& component : node->Components()) {
      auto* touchable = dynamic_cast<Touchable*>(component.get());
      if (touchable && touchable->IsLive() && takesIt(*touchable)) return touchable;
    }
  }
  return nullptr;
}

}  // namespace

Input& Input::Get() { return RunState<Input>(); }

Input::Input() { Engine::Current().OnFrameBegin.Add(this, &Input::BeginFrame); }

Ref<Touchable> Input::HitTest(Vec2 position) {
  DrawOrder order;
  const auto entries = order.Collect<Touchable>(Engine::Current().Root());
  // Searched from the end, so the last entry in draw order that covers the point wins.
  for (const DrawOrder::Entry& entry : entries | std::views::reverse) {
    if (Covers(entry, position)) return static_cast<Touchable*>(entry.component);
  }
  return nullptr;
}

void Input::PressTouch(Vec2 position) { pending.push_back({Happening::Kind::Press, position}); }

void Input::MoveTouch(Vec2 position) {
  // A mouse reports many times a frame.
  if (!pending.empty() && pending.back().kind == Happening::Kind::Move) pending.pop_back();
  pending.push_back({Happening::Kind::Move, position});
}

void Input::ReleaseTouch(Vec2 position) {
  // A release carries no position of its own; it ends wherever this move has left the finger.
  MoveTouch(position);
  pending.push_back({Happening::Kind::Release});
}

void Input::CancelTouch() { pending.push_back({Happening::Kind::Cancel}); }

void Input::TurnWheel(Vec2 position, float notches) {
  pending.push_back({Happening::Kind::Wheel, position, notches});
}

void Input::PressKey(Key key) { pending.push_back({.kind = Happening::Kind::Key, .key = key}); }

void Input::TypeText(std::string_view text) {
  pending.push_back({.kind = Happening::Kind::Text, .text = std::string(text)});
}

void Input::ComposeText(std::string_view text) {
  pending.push_back({.kind = Happening::Kind::Composition, .text = std::string(text)});
}

void Input::BeginFrame() {
  began = moved = ended = false;
  wheelTurn = 0;
  keys.reset();
  typed.clear();
  if (!wantsText) composed.clear();
  while (!pending.empty() && !MustWaitForNextFrame(pending.front())) {
    const Happening next = std::move(pending.front());
    // Taken off the queue before it is applied, since the callbacks may feed new input.
    pending.erase(pending.begin());
    Apply(next);
  }
}

// Whoever polls must see everything that happened, and in its order.
bool Input::MustWaitForNextFrame(const Happening& next) const {
  // A press at {0, 0}, a move to {30, 0} and a release take three frames: the move waits for
  // `began` to clear, the release for `moved`. A tap takes two, because the move that ReleaseTouch
  // queues goes nowhere and may share the frame of the press.
  switch (next.kind) {
    case Happening::Kind::Press:
      return began || ended;
    case Happening::Kind::Move:
      return (began || ended) && next.position != finger;
    case Happening::Kind::Release:
    case Happening::Kind::Cancel:
      return began || moved;
    case Happening::Kind::Key:
      // One key a frame, and none after text in the same frame, or a poller could not tell which
      // came first. Several texts may share a frame, as they are joined in order.
      return keys.any() || !typed.empty();
    case Happening::Kind::Text:
    case Happening::Kind::Composition:
      return keys.any();
    case Happening::Kind::Wheel:
      break;
  }
  return false;
}

void Input::Apply(const Happening& happening) {
  switch (happening.kind) {
    case Happening::Kind::Press:
      return Press(happening.position);
    case Happening::Kind::Move:
      return Move(happening.position);
    case Happening::Kind::Release:
      return Release(true);
    case Happening::Kind::Cancel:
      return Release(false);
    case Happening::Kind::Wheel:
      return Scroll(happening.position, happening.notches);
    case Happening::Kind::Key:
      if (composed.empty()) keys.set(static_cast<std::size_t>(happening.key));
      return;
    case Happening::Kind::Text:
      typed += happening.text;
      return;
    case Happening::Kind::Composition:
      composed = happening.text;
      return;
  }
}

void Input::Press(Vec2 position) {
  // A touch that is still held is cancelled first. That sets `ended`, which is cleared again so
  // that this frame shows only the new press.
  Release(false);
  ended = false;
  began = held = true;
  finger = pressedAt = position;
  touched = pressed = HitTest(position);
  const auto catches = [](const Touchable& candidate) { return candidate.catchesPresses; };
  if (Touchable* catcher = HandUp(pressed, catches)) touched = pressed = catcher;
  if (pressed) pressed->onPress({finger, pressedAt});
}

void Input::Move(Vec2 position) {
  Vec2 delta = position - finger;
  finger = position;
  if (!held || delta == Vec2{}) return;
  moved = true;
  // After a press at {0, 0} and moves to {8, 0} and {14, 0}, the second move is past the threshold
  // of 12 and starts the drag with a delta of 14, not 6, so no travel is lost.
  if (pressed && (finger - pressedAt).Length() >= Touchable::kDragThreshold) {
    BeginDrag();
    delta = finger - pressedAt;
  }
  if (dragged && dragged->IsLive()) dragged->onDrag({finger, pressedAt, delta});
}

void Input::BeginDrag() {
  const Vec2 way = finger - pressedAt;
  const DragAxis axis =
      std::abs(way.x) > std::abs(way.y) ? DragAxis::Horizontal : DragAxis::Vertical;
  dragged = HandUp(pressed, [axis](const Touchable& candidate) {
    return candidate.onDrag && (candidate.dragAxis == DragAxis::Any || candidate.dragAxis == axis);
  });
  // With no taker the press stays as it is: it can still click, and each later move tries again
  // with the direction it has by then.
  if (!dragged) return;
  std::exchange(pressed, nullptr)->onRelease({finger, pressedAt});
  // Looked at again because onRelease may have changed it.
  if (dragged) dragged->onDragBegin({finger, pressedAt});
}

void Input::Release(bool mayClick) {
  if (!held) return;
  held = false;
  ended = true;
  cancelled = !mayClick;
  if (const auto dropped = std::exchange(dragged, nullptr)) dropped->onDragEnd({finger, pressedAt});
  const auto released = std::exchange(pressed, nullptr);
  if (!released) return;
  // A dialog may have come up over the button meanwhile.
  const bool clicked = mayClick && HitTest(finger) == released;
  // The click was decided above, before this callback can move or cover anything. A press taken by
  // a catcher from something inside it does not click, since the hit test finds the inner
  // touchable and not the catcher.
  released->onRelease({finger, pressedAt});
  if (clicked && released) released->onClick();
}

void Input::Scroll(Vec2 position, float notches) {
  wheelTurn += notches;
  const auto takesWheel = [](const Touchable& candidate) { return !!candidate.onWheel; };
  if (Touchable* target = HandUp(HitTest(position), takesWheel)) target->onWheel(notches);
}
