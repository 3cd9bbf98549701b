/*
 * Moves one earned piece in two tweens, a short scatter and then the flight to its target, and
 * hands it back to the pool on landing.
 */
#include "features/store/goods.h"

#include <cmath>
#include <numbers>

#include "core/player_state.h"
#include "engine/pool.h"
#include "engine/random.h"

namespace {

// The square root spreads points evenly over the disc instead of crowding the centre: a draw of
// 0.25 gives half the radius, which encloses a quarter of the area.
Vec3 Scattered(Vec3 centre, float radius) {
  const float angle = RandomFloat(0, 2 * std::numbers::pi_v<float>);
  const float distance = radius * std::sqrt(RandomFloat(0, 1));
  return {centre.x + distance * std::cos(angle), centre.y + distance * std::sin(angle), centre.z};
}

}  // namespace

Goods::Type Goods::TypeOfItem(int iid) {
  constexpr std::pair<int, Type> kTypes[] = {{ItemId::kPunchGun, Type::PUNCH_GUN},
                                             {ItemId::kSandShovel, Type::SAND_SHOVEL},
                                             {ItemId::kCrossDart, Type::CROSS_DART},
                                             {ItemId::kNetGun, Type::NET_GUN},
                                             {ItemId::kUfo, Type::UFO},
                                             {ItemId::kTurtle, Type::TURTLE},
                                             {ItemId::kThreeMoves, Type::MOVE_3},
                                             {ItemId::kScissors, Type::SCISSORS}};
  for (const auto& [item, type] : kTypes) {
    if (item == iid) return type;
  }
  return Type::NONE;
}

void Goods::ShowEarnEffect(const Flight& flight, float radius, Action onLanded) {
  // Depends on the node's scale, which must therefore be set beforehand. At scale 0.5, a radius of
  // 30 counts as 15 before the conversion to world units.
  const float reach = radius * node->scale.x / kUnitsPerWorld;
  const Vec3 start = Scattered(flight.from, reach);
  node->SetWorldPosition(start);

  const auto land = [this, onLanded] {
    Pool::Despawn(node);
    onLanded();
  };
  const auto fly = [this, flight, land] {
    // Overwrites the finished scatter, so Cancel() acts on the stretch now running.
    movement = TweenMove(*node, flight.to, flight.moveToSpeed)
                   .SetEase(Ease::InSine)
                   .OnComplete(this, land);
  };
  // Scatters again around an already scattered start, so a piece may stray up to twice the reach
  // from flight.from.
  movement = TweenMove(*node, Scattered(start, reach), flight.moveAroundSpeed)
                 .SetEase(Ease::InOutQuad)
                 .OnComplete(this, fly);
}
