#include "store/life_manager.h"

#include "engine/log.h"

void LifeManager::AddLifeMax() { NotBuiltYet(); }
