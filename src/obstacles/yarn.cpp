/*
 * Both yarn components only call NotBuiltYet(), ignoring their counts and coordinates.
 */
#include "obstacles/yarn.h"

#include "engine/log.h"

void Yarn::SetYarn(int) { NotBuiltYet(); }
void Yarn::ReduceOneBall(int) { NotBuiltYet(); }
void YarnNear::SetYarnNear(int, int) { NotBuiltYet(); }
void YarnNear::ReduceOneYarn() { NotBuiltYet(); }
