/*
 * Both starter-pack checks hand over to NotBuiltYet() and do nothing else.
 */
#include "engine/log.h"
#include "net/network_manager.h"

void NetworkManager::CheckStarterPack(int) { NotBuiltYet(); }

void NetworkManager::CheckOneDayStarterPack() { NotBuiltYet(); }
