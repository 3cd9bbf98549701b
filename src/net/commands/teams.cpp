/*
 * The ban check calls NotBuiltYet() and reports no ban.
 */
#include "net/network_manager.h"

bool NetworkManager::CheckBanFromTeam(const Reply&) {
  NotBuiltYet();
  return false;
}
