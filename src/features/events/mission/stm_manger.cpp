#include "features/events/mission/stm_manger.h"

#include "engine/log.h"

bool STMManger::IsNeedToCheckCondition() {
  NotBuiltYet();
  return false;
}

void STMManger::IncreaseSuccessCount() { NotBuiltYet(); }

void STMManger::ResetSuccessCount() { NotBuiltYet(); }

void STMManger::IncreaseFailCount() { NotBuiltYet(); }

void STMManger::ResetFailCount() { NotBuiltYet(); }

void STMManger::Init() { NotBuiltYet(); }

int STMManger::RemainTime() const {
  NotBuiltYet();
  return 0;
}

bool STMManger::IsHoldForStartPopupOrdering() const {
  NotBuiltYet();
  return false;
}

bool STMManger::IsHoldForEndPopupOrdering() const {
  NotBuiltYet();
  return false;
}
