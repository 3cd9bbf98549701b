/*
 * Keeps its node across scene loads from OnCreate on, so the counters and the subscribers of
 * OnTicking outlast a scene; the other methods call NotBuiltYet, answering 0 hearts and an empty
 * time text.
 */
#include "store/life_manager.h"

#include "engine/log.h"
#include "engine/scene.h"

void LifeManager::AddLifeMax() { NotBuiltYet(); }

int LifeManager::GetCurrentHeartCount() const {
  NotBuiltYet();
  return 0;
}

void LifeManager::InitLifeTick() { NotBuiltYet(); }

void LifeManager::InitOneMoveTick() { NotBuiltYet(); }

void LifeManager::InitTurtleTick() { NotBuiltYet(); }

void LifeManager::InitUFOTick() { NotBuiltYet(); }

void LifeManager::InitRocketTick() { NotBuiltYet(); }

void LifeManager::OnCreate() { KeepAcrossScenes(*node); }

void LifeManager::AddLife1() { NotBuiltYet(); }

void LifeManager::RemoveOneLife() { NotBuiltYet(); }

std::string LifeManager::RefreshLifeTime() { NotBuiltYet(); return {}; }
