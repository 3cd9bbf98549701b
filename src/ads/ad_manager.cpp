/*
 * Defines the manager's creation hook, which is empty, and its mediation entry point.
 */
#include "ads/ad_manager.h"

#include "engine/log.h"

void AdManager::OnCreate() {}

void AdManager::InitAdMobMediation() { NotBuiltYet(); }
