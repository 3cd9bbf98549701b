// A start booster's icon, which flies onto the board and turns a piece into the special.
#pragma once

#include "engine/callback.h"
#include "engine/component.h"
#include "puzzle/level/booster_type.h"

class FxOneTryBooster final : public Component {
 public:
  // Defines the template GameUtils::EFFECT_ONE_TRY_IN_GAME.
  static void Define();

  void SetIcon(BoosterType type);
  // At `speed` world units a second. It returns to its pool after `OnArrive`.
  void MoveToPosition(Vec3 targetWorldPos, float speed, Action OnArrive);
};
