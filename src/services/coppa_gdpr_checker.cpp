/*
 * Gives fixed answers after calling NotBuiltYet: age 0, and false.
 */
#include "services/coppa_gdpr_checker.h"

#include "engine/log.h"

int CoppaGDPRChecker::UserAge() const {
  NotBuiltYet();
  return 0;
}

bool CoppaGDPRChecker::IsOver13() const {
  NotBuiltYet();
  return false;
}
