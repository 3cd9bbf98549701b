// One heart, coin, medal or item on its way from where it was earned to where it is kept.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "engine/tween.h"

class Sprite;

class Goods final : public Component {
 public:
  enum class Type {
    NONE = -1,
    HEART,
    COIN,
    MEDAL,
    MOVE_3,
    UFO,
    TURTLE,
    PUNCH_GUN,
    SAND_SHOVEL,
    CROSS_DART,
    NET_GUN,
    SCISSORS,
  };

  // Places are in the world, and the two "speeds" are durations in seconds.
  struct Flight {
    Vec3 from;
    Vec3 to;
    float moveAroundSpeed = 0;
    float moveToSpeed = 0;
  };

  // NONE for an item that does not fly.
  static Type TypeOfItem(int iid);

  // Scatters within `radius`, flies, returns to its pool, and then calls `onLanded`.
  void ShowEarnEffect(const Flight& flight, float radius, Action onLanded);
  // Finishes the stretch that it is on.
  void Cancel() { movement.Complete(); }

  static constexpr float aroundRadius = 30;
  Ref<Sprite> renderer;

 private:
  Tween movement;
};
