// Moving a value from what it is to what it should be, over time.
//
//   TweenScale(*panel, 1, 0.5f).SetEase(Ease::OutBack).OnComplete(this, &Popup::Opened);
//
// A tween starts by itself, reads its start value when its delay is over, and ends with its
// target. Tweens may overlap on one property, where the later one wins. A tween of no length
// applies at once and completes in the next frame. When a pool hands the target out again, an old
// tween stops moving it but still completes, since a turn may be waiting for that.
#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/callback.h"
#include "engine/easing.h"
#include "engine/geometry.h"
#include "engine/node.h"

struct TweenState;

// A handle. Dropping it leaves the tween running, and every operation on an ended one is harmless.
class Tween {
 public:
  static constexpr int kForever = -1;
  enum class Loop { Restart, Yoyo };

  Tween() = default;
  explicit Tween(std::weak_ptr<TweenState> state) : state(std::move(state)) {}

  // Without one of these, a tween eases with OutQuad.
  Tween SetEase(Ease ease) const;
  Tween SetEase(Curve curve) const;
  Tween SetDelay(float seconds) const;
  Tween SetLoops(int count, Loop loop = Loop::Restart) const;
  // Keeps going while game time stands still.
  Tween InRealTime() const;
  Tween OnComplete(Action action) const;
  template <class Who, class What>
  Tween OnComplete(const Who& owner, What function) const {
    return OnComplete(Action(owner, std::move(function)));
  }

  // Stops where it is, without its completion.
  void Kill() const;
  // Jumps to the end and completes now.
  void Complete() const;
  bool IsPlaying() const;

 protected:
  friend class Sequence;
  std::weak_ptr<TweenState> state;
};

// Tweens, pauses and calls in a row. It takes over the tweens that it is given, and loops by
// restarting them from their first start values.
class Sequence : public Tween {
 public:
  explicit Sequence(Owner target);

  Sequence Append(const Tween& tween) const;
  // Runs alongside what was appended last.
  Sequence Join(const Tween& tween) const;
  Sequence Insert(float time, const Tween& tween) const;
  Sequence AppendInterval(float seconds) const;
  Sequence AppendCallback(Action action) const;
};

// The anchored position, which is Node::position. The flat forms leave the depth alone.
Tween TweenAnchorPos(Node& node, Vec2 to, float seconds);
Tween TweenAnchorPosX(Node& node, float to, float seconds);
Tween TweenAnchorPosY(Node& node, float to, float seconds);
Tween TweenLocalMove(Node& node, Vec3 to, float seconds);
Tween TweenLocalMoveX(Node& node, float to, float seconds);
Tween TweenLocalMoveY(Node& node, float to, float seconds);
// In world units, also for nodes of the interface.
Tween TweenMove(Node& node, Vec3 to, float seconds);
Tween TweenMoveX(Node& node, float to, float seconds);
Tween TweenMoveY(Node& node, float to, float seconds);
// A straight move with hops of that height on top.
Tween TweenLocalJump(Node& node, Vec3 to, float height, int hops, float seconds);

Tween TweenScale(Node& node, Vec2 to, float seconds);
Tween TweenScale(Node& node, float to, float seconds);
Tween TweenRotation(Node& node, float degrees, float seconds);
Tween TweenFade(Node& node, float alpha, float seconds);
// Dies down and leaves the node where it was, even when shakes overlap.
Tween TweenShake(Node& node, Vec2 strength, float seconds, float shakesPerSecond = 20);
// Swells by that much, wobbles and comes back.
Tween TweenPunchScale(Node& node, float amount, float seconds);

// Anything else. `apply` may capture the target, since the tween ends with it.
Tween TweenValue(Owner target, float from, float to, float seconds,
                 std::function<void(float)> apply);

// Kills every tween and sequence of that target.
void KillTweens(const Owner& target);
bool IsTweening(const Owner& target);
