/*
 * Each call goes to NotBuiltYet, and IsReady answers false throughout.
 */
#include "store/in_app_manager.h"

#include "engine/log.h"

bool InAppManager::IsReady() const { NotBuiltYet(); return false; }

void InAppManager::Initialize() { NotBuiltYet(); }
