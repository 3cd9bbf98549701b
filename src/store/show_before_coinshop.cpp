/*
 * Both questions answer false after calling NotBuiltYet, and no flag is kept between the calls.
 */
#include "store/show_before_coinshop.h"

#include "engine/log.h"

bool ShowBeforeCoinshop::IsBeforePopupExist() const {
  NotBuiltYet();
  return false;
}

bool ShowBeforeCoinshop::IsBeforePopupsPushed() const {
  NotBuiltYet();
  return false;
}

void ShowBeforeCoinshop::ResetPushBeforePopupFlag() { NotBuiltYet(); }

void ShowBeforeCoinshop::PushBeforePopups() { NotBuiltYet(); }
