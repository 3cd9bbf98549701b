// The capsule machine.
#include "core/game_global_data.h"
#include "engine/log.h"
#include "net/network_manager.h"

void NetworkManager::GetGatchStatus() {
  NotBuiltYet();
  Globals().isCompleteGachaNetwork = true;
}
