/*
 * Every method calls NotBuiltYet and leaves the counters alone. The two queries then return false,
 * so a caller that asks takes the conditions as not activated and the no-more-move flag as not
 * set.
 */
#include "features/social/hw_share_condition_manager.h"

#include "engine/log.h"

void HWShareConditionManager::IncreaseNormalSuccessCount() { NotBuiltYet(); }

void HWShareConditionManager::IncreaseNormalFailCount() { NotBuiltYet(); }

void HWShareConditionManager::IncreaseTreasureSuccessCount() { NotBuiltYet(); }

void HWShareConditionManager::IncreaseTreasureFailCount() { NotBuiltYet(); }

void HWShareConditionManager::SetNoMoreMoveClear(bool) { NotBuiltYet(); }

void HWShareConditionManager::SetActivated(bool) { NotBuiltYet(); }

void HWShareConditionManager::ChangeSuccessConditionCount(int) { NotBuiltYet(); }

void HWShareConditionManager::ChangeFailConditionCount(int) { NotBuiltYet(); }

bool HWShareConditionManager::IsActivated() const {
  NotBuiltYet();
  return false;
}

bool HWShareConditionManager::IsNoMoreMoveClear() const {
  NotBuiltYet();
  return false;
}
