/*
 * EarnCoins calls NotBuiltYet and keeps no sum of its own.
 */
#include "store/piggy_bank_manager.h"

#include "engine/log.h"

void PiggyBankManager::EarnCoins() { NotBuiltYet(); }
