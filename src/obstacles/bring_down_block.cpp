/*
 * SetImage only calls NotBuiltYet and ignores its index.
 */
#include "obstacles/bring_down_block.h"

#include "engine/log.h"

void BringDownBlock::SetImage(int) { NotBuiltYet(); }
