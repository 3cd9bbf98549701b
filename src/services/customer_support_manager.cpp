/*
 * Passes both requests straight to NotBuiltYet, without opening a page.
 */
#include "services/customer_support_manager.h"

#include "engine/log.h"

void CustomerSupportManager::ShowSupportRequest() { NotBuiltYet(); }

void CustomerSupportManager::ShowHelpCenter() { NotBuiltYet(); }
