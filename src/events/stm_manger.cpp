/*
 * Every method passes straight to NotBuiltYet; no count is kept, and the condition check answers
 * false.
 */
#include "events/stm_manger.h"

#include "engine/log.h"

bool STMManger::IsNeedToCheckCondition() {
  NotBuiltYet();
  return false;
}

void STMManger::IncreaseSuccessCount() { NotBuiltYet(); }

void STMManger::ResetSuccessCount() { NotBuiltYet(); }

void STMManger::IncreaseFailCount() { NotBuiltYet(); }

void STMManger::ResetFailCount() { NotBuiltYet(); }
