/*
 * Spawns pooled effects under one shared parent node, and turns cells into the places where they
 * are shown.
 */
#include "puzzle/cascade/board_effects.h"

#include "puzzle/board/object_utils.h"
#include "puzzle/level/game_manager.h"

Effect& ShowEffect(Pool& pool, std::string_view templateName, Vec3 place,
                   std::string_view trigger) {
  Node& node = pool.Spawn(templateName, *GameManager::Instance()->specialBlockPool);
  node.position = place;
  Effect& effect = *Ref<Effect>(node.Get<Effect>());
  // With an empty trigger nothing is played; the effect is only placed.
  if (!trigger.empty()) effect.Play(trigger);
  return effect;
}

Vec3 EffectPlace(DataPos cell) { return ObjectUtils::GetPosFX(cell.x, cell.y); }
Vec3 CreationPlace(DataPos cell) { return EffectPlace(cell) - Vec3{0, 0, 10}; }
