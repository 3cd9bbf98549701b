// A window on content that is longer than it. It follows the finger and the wheel, coasts when let
// go, and springs back from its ends. The offset is how far it has scrolled from its start.
#pragma once

#include "engine/component.h"
#include "engine/event.h"
#include "engine/geometry.h"

class Touchable;
struct Touch;

class ScrollView : public Component {
 public:
  // The way in which the content runs on from its start.
  enum class Direction { Down, Up, Right };
  enum class Ends { Elastic, Clamped, Endless };

  // Kept free on both sides of the content while there is a scroll bar.
  static constexpr float kScrollBarRoom = 12;

  // Makes an empty content node unless it is given one.
  explicit ScrollView(Direction direction = Direction::Down, Ref<Node> content = {})
      : content(std::move(content)), direction(direction) {}

  float Offset() const;
  void SetOffset(float offset);
  float MaxOffset() const;
  float GetViewSize() const;
  // 0 at the start and 1 at the end, whichever way it runs.
  float NormalizedPosition() const;

  // These stop it, and stay within the ends.
  void JumpTo(float offset);
  void JumpToStart() { JumpTo(0); }
  void JumpToEnd();
  void GlideTo(float offset, float seconds);
  void StopMovement();

  bool IsHorizontal() const { return direction == Direction::Right; }
  void ShowScrollBar();
  bool HasScrollBar() const { return static_cast<bool>(thumb); }

  float GetDimension(Vec2 vector) const { return IsHorizontal() ? vector.x : vector.y; }
  // That far from the start of the content, and that far across it.
  Vec2 GetVector(float along) const;
  Vec2 GetReverseVector(float across) const;
  Vec2 StartEdge() const;

  Ref<Node> content;
  float velocity = 0;     // Of the offset, in units a second.
  float wheelStep = 110;  // How far one notch of the wheel moves it.
  Ends ends = Ends::Elastic;
  bool inertia = true;
  bool interactable = true;

  // A turn of the wheel counts as a short drag.
  Event<> onDragBegin;
  Event<float> onDrag;  // How far the finger went, as a change of the offset.
  Event<> onDragEnd;

 protected:
  void OnCreate() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void BeginDrag();
  void Drag(const Touch& touch);
  void EndDrag();
  void TurnWheel(float notches);
  void Coast(float seconds);
  void PlaceScrollBar() const;
  float Overshoot() const;

  Direction direction;
  Ref<Touchable> touchable;
  Ref<Node> thumb;
  bool isDragging = false;
  float draggedThisFrame = 0;
};
