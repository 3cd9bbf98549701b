#include "net/network_manager.h"

bool NetworkManager::CheckBanFromTeam(const Reply&) {
  NotBuiltYet();
  return false;
}

void NetworkManager::RequestMyTeamInfo(Action /*onSuccess*/, Callback<std::string> onFail) {
  NotBuiltYet();
  onFail({});
}
