/*
 * Sends the node back to its pool when its lifetime ends, or at SAFETY_QUIT_TIME with a logged
 * error if that comes sooner.
 */
#include "puzzle/cascade/despawner.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/pool.h"

void Despawner::Despawn() {
  if (!poolName.empty()) Pool::Despawn(node);
}

void Despawner::OnEnable() {
  if (lifeTime > 0) StartRoutine(Expire());
}

Routine Despawner::Expire() {
  co_await Wait(std::min(lifeTime, SAFETY_QUIT_TIME));
  if (lifeTime > SAFETY_QUIT_TIME) LogError("[Despawner] SAFE QUIT {}", node->name);
  Despawn();
}
