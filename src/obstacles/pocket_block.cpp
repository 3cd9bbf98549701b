/*
 * All three methods only call NotBuiltYet, and SetColor ignores its colour.
 */
#include "obstacles/pocket_block.h"

#include "engine/log.h"

void Pocket_Block::SetActive() { NotBuiltYet(); }
void Pocket_Block::SetColor(ColorType) { NotBuiltYet(); }
void Pocket_Block::DeleteEffectPocketBall() { NotBuiltYet(); }
