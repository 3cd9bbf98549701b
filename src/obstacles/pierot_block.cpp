/*
 * Both methods only call NotBuiltYet, and isFlag stays untouched here.
 */
#include "obstacles/pierot_block.h"

#include "engine/log.h"

void PierotBlock::SetState() { NotBuiltYet(); }
void PierotBlock::ShowIDleAni() { NotBuiltYet(); }
