/*
 * Defines NetworkManager's league rank request, which only calls NotBuiltYet.
 */
#include "engine/log.h"
#include "net/network_manager.h"

void NetworkManager::RequestLeagueRank() { NotBuiltYet(); }
