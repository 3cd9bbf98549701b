/*
 * Defines the looping effect of a flying booster icon and moves an instance of it to its target.
 * SetIcon chooses the picture, then MoveToPosition starts the flight, which ends by handing the
 * node back to the pool.
 */
#include "features/events/one_clear/fx_one_try_booster.h"

#include "core/game_utils.h"
#include "engine/effect.h"
#include "engine/pool.h"
#include "engine/tween.h"
#include "puzzle/level/booster_type.h"
#include "ui/image_manager.h"

void FxOneTryBooster::Define() {
  const EffectLayers layers{
      {.particles = {{.sprite = "fx/spark",
                      .rate = 30,
                      .trail = true,
                      .life = 0.35f,
                      .speed = {0.3f, 1.2f},
                      .size = {0.2f, 0.35f},
                      .endScale = 0.2f}}},
      {.sprite = "items/booster_glow", .scale = 1.6f, .rotation = {{0, 0}, {2, 90, Ease::Linear}}},
      {.sprite = "$imgIcon", .scale = 1.1f}};
  DefineEffect(GameUtils::EFFECT_ONE_TRY_IN_GAME, {{.length = 2, .loops = true, .layers = layers}},
               [](Node& icon) { icon.Add<FxOneTryBooster>(); });
}

void FxOneTryBooster::SetIcon(BoosterType type) {
  // Fills the "$imgIcon" layer that Define leaves open; the booster's enum value is the index into
  // the image table.
  node->Get<Effect>()->SetPicture("imgIcon",
                                  ImageManager::BoosterItemImage.at(static_cast<int>(type)));
}

void FxOneTryBooster::MoveToPosition(Vec3 targetWorldPos, float speed, Action OnArrive) {
  // Duration is distance over speed, so 6 units at speed 3 take 2 seconds; speed must be above
  // zero.
  TweenMove(*node, targetWorldPos, Distance(node->WorldPosition(), targetWorldPos) / speed)
      .SetEase(Ease::Linear)
      .OnComplete(this, [this, OnArrive] {
        // The callback runs before the despawn, while the node is still this icon's own.
        OnArrive();
        Pool::Despawn(node);
      });
}
