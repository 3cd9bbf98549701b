/*
 * Both methods only call NotBuiltYet, and isFlag stays untouched here.
 */
#include "obstacles/cushion_block.h"

#include "engine/log.h"

void Cushion_Block::SetCushion() { NotBuiltYet(); }
void Cushion_Block::SetState() { NotBuiltYet(); }
