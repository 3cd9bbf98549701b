/*
 * Turns drags, wheel notches and passing frames into one number, the offset, which is kept only as
 * the position of the content. Drag moves it directly while OnFrame measures the speed; once the
 * finger is gone, OnFrame hands over to Coast, which slows that speed and draws the content back
 * from its ends. Sizes come from the layout, so the jumps bring it up to date before they read
 * them.
 */
#include "ui/widgets/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/draw/clip.h"
#include "engine/draw/sprite.h"
#include "engine/input/touchable.h"
#include "engine/node.h"
#include "engine/tween.h"
#include "ui/widgets/box.h"

namespace {

constexpr float kSpeedLeftAfterASecond = 0.135f;
constexpr float kSlowestCoast = 8;
constexpr float kSpringRate = 14;
constexpr float kDragBeyondEnd = 0.35f;
constexpr float kSpeedSmoothing = 20;
constexpr float kSlowestToCatch = 40;
constexpr float kThumbWidth = 8;
constexpr float kShortestThumb = 48;

}  // namespace

void ScrollView::OnCreate() {
  if (!content) content = node->AddChild("Content");
  // Anchor and pivot share one edge, so that position zero is offset zero.
  content->anchor = content->pivot = StartEdge();
  node->Add<Clip>();
  touchable = node->GetOrAdd<Touchable>();
  touchable->dragAxis = IsHorizontal() ? DragAxis::Horizontal : DragAxis::Vertical;
  // A press stops the coasting but not a glide, which BeginDrag ends.
  touchable->onPress = {this, [this] { velocity = 0; }};
  touchable->onDragBegin = {this, &ScrollView::BeginDrag};
  touchable->onDrag = {this, &ScrollView::Drag};
  touchable->onDragEnd = {this, &ScrollView::EndDrag};
  touchable->onWheel = {this, &ScrollView::TurnWheel};
}

void ScrollView::OnDisable() {
  isDragging = false;
  velocity = 0;
}

Vec2 ScrollView::StartEdge() const {
  if (IsHorizontal()) return Anchor::kLeft;
  return direction == Direction::Down ? Anchor::kTop : Anchor::kBottom;
}

Vec2 ScrollView::GetVector(float along) const {
  if (IsHorizontal()) return {along, 0};
  return {0, direction == Direction::Down ? -along : along};
}

Vec2 ScrollView::GetReverseVector(float across) const {
  return IsHorizontal() ? Vec2{0, -across} : Vec2{across, 0};
}

float ScrollView::Offset() const { return GetDimension(content->position.XY() * GetVector(-1)); }
// Running down, an offset of 30 is the position {0, 30}, since y grows upwards; running right it
// is {-30, 0}.
void ScrollView::SetOffset(float offset) { content->position = GetVector(-offset); }
float ScrollView::GetViewSize() const { return GetDimension(node->Size()); }

float ScrollView::MaxOffset() const {
  return std::max(0.f, GetDimension(content->Size()) - GetViewSize());
}

float ScrollView::NormalizedPosition() const {
  return MaxOffset() > 0 ? Offset() / MaxOffset() : 0;
}

// Signed: with a MaxOffset of 300, an offset of -20 gives -20 and one of 350 gives 50. Taking it
// off the offset lands on the nearer end.
float ScrollView::Overshoot() const {
  return ends == Ends::Endless ? 0 : Offset() - std::clamp(Offset(), 0.f, MaxOffset());
}

void ScrollView::JumpTo(float offset) {
  Box::LayOutNow(*node);
  StopMovement();
  SetOffset(offset);
  SetOffset(offset - Overshoot());
}

void ScrollView::JumpToEnd() {
  // JumpTo lays out too, but only after MaxOffset has been read for its argument.
  Box::LayOutNow(*node);
  JumpTo(MaxOffset());
}

void ScrollView::GlideTo(float offset, float seconds) {
  StopMovement();
  const float target = ends == Ends::Endless ? offset : std::clamp(offset, 0.f, MaxOffset());
  // Tied to this object, so that StopMovement can end it.
  TweenValue(this, Offset(), target, seconds, [this](float now) { SetOffset(now); })
      .SetEase(Ease::InOutCubic)
      .InRealTime();
}

void ScrollView::StopMovement() {
  velocity = 0;
  KillTweens(this);
}

void ScrollView::BeginDrag() {
  if (!interactable) return;
  StopMovement();
  isDragging = true;
  draggedThisFrame = 0;
  onDragBegin();
}

void ScrollView::Drag(const Touch& touch) {
  if (!isDragging) return;
  const Vec2 moved = node->ScreenTransform().Inverse().ApplyToDirection(touch.delta);
  const float wanted = GetDimension(moved * GetVector(-1));
  // Beyond an end the content lags behind the finger: 20 units of drag move it 7. Listeners still
  // get the full 20.
  const float step = Overshoot() == 0 ? wanted : wanted * kDragBeyondEnd;
  SetOffset(Offset() + step);
  if (ends == Ends::Clamped) SetOffset(Offset() - Overshoot());
  draggedThisFrame += step;
  onDrag(wanted);
}

void ScrollView::EndDrag() {
  // A drag that BeginDrag refused or OnDisable cut off ends here without a word to the listeners.
  if (!std::exchange(isDragging, false)) return;
  if (!inertia) velocity = 0;
  onDragEnd();
}

void ScrollView::TurnWheel(float notches) {
  if (!interactable || isDragging) return;
  const float step = notches * wheelStep * (direction == Direction::Up ? 1.f : -1.f);
  onDragBegin();
  JumpTo(Offset() + step);
  onDrag(step);
  onDragEnd();
}

void ScrollView::OnFrame() {
  const float seconds = UnscaledDeltaTime();
  // The time is a divisor below.
  if (seconds <= 0) return;
  if (isDragging) {
    const float speed = std::exchange(draggedThisFrame, 0.f) / seconds;
    // At 60 frames a second this goes a third of the way to the new speed. A finger held still
    // measures 0, so the speed fades before it lets go.
    velocity = Lerp(velocity, speed, Clamp01(seconds * kSpeedSmoothing));
  } else {
    Coast(seconds);
  }
  touchable->catchesPresses = std::abs(velocity) > kSlowestToCatch;
  if (thumb) PlaceScrollBar();
}

void ScrollView::Coast(float seconds) {
  if (velocity != 0) {
    SetOffset(Offset() + velocity * seconds);
    // A power of the time, so that the slowing does not depend on the frame rate: 1000 becomes 135
    // after a second either way.
    velocity *= std::pow(kSpeedLeftAfterASecond, seconds);
    if (std::abs(velocity) < kSlowestCoast) velocity = 0;
  }
  const float beyond = Overshoot();
  if (beyond == 0) return;
  // The exponential alone would never quite arrive, so the last half unit is taken at once.
  const bool snaps = ends == Ends::Clamped || std::abs(beyond) < 0.5f;
  const float kept = snaps ? 0 : std::exp(-kSpringRate * seconds);
  // At 60 frames a second about 0.79 is kept, so 100 beyond the end becomes 79.
  SetOffset(Offset() - beyond * (1 - kept));
  velocity *= kept * kept;
}

void ScrollView::ShowScrollBar() {
  if (thumb || direction != Direction::Down) return;
  thumb = node->AddChild("ScrollBar");
  thumb->anchor = thumb->pivot = Anchor::kTopRight;
  thumb->Add<Sprite>("ui/plate", Color::Hex(0x6f3d19, 0.35f)).sliceScale = kThumbWidth / 52;
  thumb->SetActive(false);
}

void ScrollView::PlaceScrollBar() const {
  const float view = GetViewSize();
  thumb->SetActive(MaxOffset() > 1);
  if (!thumb->IsActiveSelf()) return;
  // The thumb is to the view as the view is to the content: a view of 400 on content of 1200 gives
  // 133.
  thumb->size = {kThumbWidth, std::max(kShortestThumb, view * view / (view + MaxOffset()))};
  // Clamped, so that the thumb stays in its track while the content is beyond an end.
  thumb->position.y = -(view - thumb->size.y) * Clamp01(NormalizedPosition());
}
