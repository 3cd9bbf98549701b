// The properties that a tween can move.

#include <cmath>

#include "engine/tween.h"
#include "engine/tween_state.h"

namespace {

// A way to read and write a node's place, in one of its spaces.
struct Space {
  // Pointers to members let Move and MoveAxis serve both spaces with one body. A getter and its
  // setter must speak of the same space, or the value written back would land elsewhere.
  Vec3 (Node::*get)() const;
  void (Node::*set)(Vec3);
};

constexpr Space kLocal{&Node::LocalPosition, &Node::SetLocalPosition};
constexpr Space kWorld{&Node::WorldPosition, &Node::SetWorldPosition};

// The outer lambda reads the start value when it is called, not when the tween is made, so a tween
// that begins later starts from where the field is then. The field is held by reference and must
// live as long as the tween, so it should belong to the node.
template <class T>
Tween TweenField(Node& node, T& field, T to, float seconds) {
  return StartTween(node, seconds, [&field, to] {
    return [&field, from = field, to](float t) { field = Lerp(from, to, t); };
  });
}

Tween Move(Node& node, Space space, Vec3 to, float seconds) {
  return StartTween(node, seconds, [&node, space, to] {
    return [&node, space, from = (node.*space.get)(), to](float t) {
      (node.*space.set)(Lerp(from, to, t));
    };
  });
}

// Moves one coordinate and leaves the others to whoever else moves the node.
Tween MoveAxis(Node& node, Space space, float Vec3::* axis, float to, float seconds) {
  return StartTween(node, seconds, [&node, space, axis, to] {
    return [&node, space, axis, from = (node.*space.get)().*axis, to](float t) {
      // The place is read afresh at each step. Keeping the one from the start would undo what
      // another tween does to the other axes.
      Vec3 place = (node.*space.get)();
      place.*axis = Lerp(from, to, t);
      (node.*space.set)(place);
    };
  });
}

// Adds a passing offset to a value, and takes it back, so that it mixes with other motion.
template <class T, class Offset>
Tween Disturb(Node& node, T& field, float seconds, Offset offsetAt) {
  const auto begin = [&field, offsetAt] {
    // What this tween has put into the field so far. It changes from call to call, hence the
    // mutable lambda.
    return [&field, offsetAt, added = Vec2{}](float t) mutable {
      // The factor shrinks the offset to zero at t = 1, so nothing of it stays in the field.
      const Vec2 offset = offsetAt(t) * (1 - t);
      // Adds just the difference from the last offset. Offsets of 5 and then 3 add 5 and then -2,
      // which leaves 3 on top of what others wrote.
      field += offset - std::exchange(added, offset);
    };
  };
  return StartTween(node, seconds, begin).SetEase(Ease::Linear);
}

}  // namespace

Tween TweenAnchorPos(Node& node, Vec2 to, float seconds) {
  return StartTween(node, seconds, [&node, to] {
    return [&node, from = node.position.XY(), to](float t) {
      // Depth is taken from the node at each step, so a change of z during the tween survives.
      node.position = {Lerp(from, to, t), node.position.z};
    };
  });
}

Tween TweenAnchorPosX(Node& node, float to, float seconds) {
  return TweenField(node, node.position.x, to, seconds);
}

Tween TweenAnchorPosY(Node& node, float to, float seconds) {
  return TweenField(node, node.position.y, to, seconds);
}

Tween TweenLocalMove(Node& node, Vec3 to, float seconds) { return Move(node, kLocal, to, seconds); }

Tween TweenLocalMoveX(Node& node, float to, float seconds) {
  return MoveAxis(node, kLocal, &Vec3::x, to, seconds);
}

Tween TweenLocalMoveY(Node& node, float to, float seconds) {
  return MoveAxis(node, kLocal, &Vec3::y, to, seconds);
}

Tween TweenMove(Node& node, Vec3 to, float seconds) { return Move(node, kWorld, to, seconds); }

Tween TweenMoveX(Node& node, float to, float seconds) {
  return MoveAxis(node, kWorld, &Vec3::x, to, seconds);
}

Tween TweenMoveY(Node& node, float to, float seconds) {
  return MoveAxis(node, kWorld, &Vec3::y, to, seconds);
}

Tween TweenLocalJump(Node& node, Vec3 to, float height, int hops, float seconds) {
  const auto begin = [&node, to, height, hops] {
    return [&node, from = node.LocalPosition(), to, height, hops](float t) {
      // How far the current hop has come, from 0 to 1. With 2 hops, t = 0.25 gives 0.5, and 4 *
      // height * 0.5 * 0.5 is the full height; t = 1 gives 0, so the node lands exactly on its
      // goal.
      const float hop = std::fmod(t * static_cast<float>(hops), 1.0f);
      node.SetLocalPosition(Lerp(from, to, t) + Vec3{0, 4 * height * hop * (1 - hop)});
    };
  };
  // Even progress gives each hop the same time; the default ease would stretch the last ones.
  return StartTween(node, seconds, begin).SetEase(Ease::Linear);
}

Tween TweenScale(Node& node, Vec2 to, float seconds) {
  return TweenField(node, node.scale, to, seconds);
}

Tween TweenScale(Node& node, float to, float seconds) {
  return TweenScale(node, Vec2{to, to}, seconds);
}

Tween TweenRotation(Node& node, float degrees, float seconds) {
  return TweenField(node, node.rotation, degrees, seconds);
}

Tween TweenFade(Node& node, float alpha, float seconds) {
  return TweenField(node, node.alpha, alpha, seconds);
}

Tween TweenShake(Node& node, Vec2 strength, float seconds, float shakesPerSecond) {
  // Two rhythms that never line up look random, and leave the game's own chance untouched.
  constexpr float kOffbeat = 1.37f;
  return Disturb(node, node.position, seconds, [=](float t) {
    // Each shake is half a sine wave: 10 shakes a second for 0.5 seconds end at 5 pi.
    const float phase = t * seconds * shakesPerSecond * kPi;
    return strength * Vec2{std::sin(phase), std::sin(phase * kOffbeat)};
  });
}

// Three half waves: out, in and out again, each weaker. With an amount of 0.2, the middle one
// reaches -0.1 at t = 0.5, where half the strength is left.
Tween TweenPunchScale(Node& node, float amount, float seconds) {
  constexpr float kSwings = 3;
  return Disturb(node, node.scale, seconds,
                 [amount](float t) { return Vec2{amount, amount} * std::sin(t * kSwings * kPi); });
}

Tween TweenValue(Owner target, float from, float to, float seconds,
                 std::function<void(float)> apply) {
  return StartTween(std::move(target), seconds, [from, to, apply = std::move(apply)] {
    // The callback is copied, not moved, so that the outer lambda can be called again.
    return [from, to, apply](float t) { apply(Lerp(from, to, t)); };
  });
}
