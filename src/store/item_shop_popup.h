// Sells an item or a booster for coins.
#pragma once

#include "core/singleton.h"

class ItemShopPopup final : public Singleton<ItemShopPopup> {
 public:
  void ShowPopup();

  int CurrentItem = 0;
  // Where bought items fly to, in the world.
  Vec3 punchGunPos;
  Vec3 sandShovelPos;
  Vec3 crossDartPos;
  Vec3 netGunPos;
  Vec3 move3Pos, ufoPos, turtlePos;
};
