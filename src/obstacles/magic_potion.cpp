/*
 * All three methods only call NotBuiltYet, and the colour is ignored.
 */
#include "obstacles/magic_potion.h"

#include "engine/log.h"

void MagicPotion::SetMagicPotion(ColorType) { NotBuiltYet(); }
void MagicPotion::SetIdle() { NotBuiltYet(); }
void MagicPotion::ActionMagicPotion() { NotBuiltYet(); }
