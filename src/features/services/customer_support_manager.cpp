#include "features/services/customer_support_manager.h"

#include "engine/log.h"

bool CustomerSupportManager::IsAvailable() {
  NotBuiltYet();
  return false;
}

void CustomerSupportManager::ShowSupportRequest() { NotBuiltYet(); }

void CustomerSupportManager::ShowHelpCenter() { NotBuiltYet(); }
