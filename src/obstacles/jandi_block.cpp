/*
 * All three methods only call NotBuiltYet, and isBunny stays untouched.
 */
#include "obstacles/jandi_block.h"

#include "engine/log.h"

void Jandi_Block::SetImage(int) { NotBuiltYet(); }
void Jandi_Block::SetIdleAi() { NotBuiltYet(); }
void Jandi_Block::SetState() { NotBuiltYet(); }
