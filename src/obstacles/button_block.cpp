/*
 * The methods of both button types only call NotBuiltYet; SetState ignores its argument, and
 * isFlag is neither read nor changed here.
 */
#include "obstacles/button_block.h"

#include "engine/log.h"

void ButtonBlock::SetImage() { NotBuiltYet(); }
void ButtonBlock::SetState(bool) { NotBuiltYet(); }
void ButtonBlock::SetTutorialDepth() { NotBuiltYet(); }
void ButtonBlock::InitDepth() { NotBuiltYet(); }
void ButtonBlock_2::SetImage() { NotBuiltYet(); }
void ButtonBlock_2::SetState(bool) { NotBuiltYet(); }
void ButtonBlock_2::SetTutorialDepth() { NotBuiltYet(); }
void ButtonBlock_2::InitDepth() { NotBuiltYet(); }
