/*
 * Answers false to each question about asking for push permission, whatever level it is given.
 */
#include "features/services/ios_push_manager.h"

#include "engine/log.h"

bool IosPushManager::CheckNoMoreHeartPushAsking() {
  NotBuiltYet();
  return false;
}

bool IosPushManager::CheckLastLevelClearPushAsking(int) {
  NotBuiltYet();
  return false;
}

bool IosPushManager::CheckLevelClearPushAsking(int) {
  NotBuiltYet();
  return false;
}
