// A flask of one colour. Three hits fill it, and at the end of that turn it pours itself over a
// piece of another colour, which takes the potion's.
#pragma once

#include "puzzle/obstacles/obstacle.h"

class MagicPotion final : public Obstacle {
 public:
  void SetMagicPotion(ColorType color);
  void SetIdle();
  void ActionMagicPotion();
  // Empties it, with or without a piece to pour on.
  void ChangeBlock();

  bool isReadyToShot = false;

 private:
  void Play(std::string_view trigger);
  Routine ChangeColoBlock(Spawned<HexaObject> target);

  int nowIndex = 0;  // Hits since it was last empty.
  ColorType myColor = ColorType::None;
  Ref<Effect> anim;
};
