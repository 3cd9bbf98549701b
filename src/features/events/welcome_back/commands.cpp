// The rewards of a player who has been away.
#include "engine/log.h"
#include "net/network_manager.h"

void NetworkManager::GetWelcomebackOver7daysInfo(Action /*onSuccess*/, Action onFail) {
  NotBuiltYet();
  onFail();
}
