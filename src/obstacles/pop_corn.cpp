/*
 * Each method only calls NotBuiltYet(), and isFlag stays as it is.
 */
#include "obstacles/pop_corn.h"

#include "engine/log.h"

void PopCorn::SetImage() { NotBuiltYet(); }
void PopCorn::SetState(bool) { NotBuiltYet(); }
