/*
 * Calls NotBuiltYet, then answers false each time.
 */
#include "services/ios_push_manager.h"

#include "engine/log.h"

bool IosPushManager::CheckNoMoreHeartPushAsking() {
  NotBuiltYet();
  return false;
}
