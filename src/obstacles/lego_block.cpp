/*
 * Both methods only call NotBuiltYet, and SetState ignores its argument.
 */
#include "obstacles/lego_block.h"

#include "engine/log.h"

void Lego_Block::SetImage() { NotBuiltYet(); }
void Lego_Block::SetState(bool) { NotBuiltYet(); }
