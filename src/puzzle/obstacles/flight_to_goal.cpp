/*
 * Flies an effect to a goal's icon and counts the goal down when it lands. Start runs three tweens
 * of equal length; the end of the vertical one returns the effect to its pool and passes a copy of
 * the flight to Arrive.
 */
#include "puzzle/obstacles/flight_to_goal.h"

#include "engine/pool.h"
#include "engine/tween.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/goal_flights.h"
#include "puzzle/level/goal_manager.h"

namespace {

constexpr float kSecondsPerUnit = 0.125f;

void Arrive(const FlightToGoal& flight) {
  if (flight.board != FlightToGoal::BoardInPlay()) return;
  if (flight.icon) ShowGoalArrival(flight.icon->WorldPosition());
  (*GoalManager::Instance().*flight.countDown)();
  GamePlay::Instance()->ShakeTopUI();
}

}  // namespace

int FlightToGoal::BoardInPlay() { return GameManager::Instance()->showedSubLevelCount; }

void FlightToGoal::Start(Node& effect) const {
  const Vec3 from = effect.WorldPosition();
  const Vec3 to = icon ? icon->WorldPosition() : from;
  // Only the distance to the icon sets the time, not endsBelow: 4 units take 0.5 seconds.
  const float seconds = kSecondsPerUnit * (to.XY() - from.XY()).Length();
  TweenScale(effect, endScale, seconds).SetEase(Ease::InQuad);
  TweenMoveX(effect, to.x, seconds).SetEase(Ease::InSine);
  TweenMoveY(effect, to.y - endsBelow, seconds)
      .SetEase(rise)
      .OnComplete(&effect, [flight = *this, flier = Ref<Node>(effect)] {
        Pool::Despawn(flier);
        Arrive(flight);
      });
}
