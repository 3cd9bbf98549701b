/*
 * Both methods only call NotBuiltYet, and SetImage ignores its index.
 */
#include "obstacles/bubble_fish_block.h"

#include "engine/log.h"

void BubbleFish_Block::SetImage(int) { NotBuiltYet(); }
void BubbleFish_Block::SetState() { NotBuiltYet(); }
