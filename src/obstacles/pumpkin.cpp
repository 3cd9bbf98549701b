/*
 * Each method of the three pumpkin components only calls NotBuiltYet(); the index and the
 * coordinates passed in are ignored.
 */
#include "obstacles/pumpkin.h"

#include "engine/log.h"

void Pumpkin::SetPupmkin() { NotBuiltYet(); }
void Pumpkin::DestroyPumpkin() { NotBuiltYet(); }
void Pumpkin_1::SetBigPumpkin(int) { NotBuiltYet(); }
void Pumpkin_1::ReducePumpkin() { NotBuiltYet(); }
void PumpkinNear::SetPumpkinNear(int, int) { NotBuiltYet(); }
void PumpkinNear::ReducePumpkin() { NotBuiltYet(); }
