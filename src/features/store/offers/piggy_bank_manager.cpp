/*
 * Each method calls NotBuiltYet, and the two queries answer false: no bank available, no coin
 * refused.
 */
#include "features/store/offers/piggy_bank_manager.h"

#include "engine/log.h"

void PiggyBankManager::EarnCoins() { NotBuiltYet(); }

bool PiggyBankManager::IsAvailable() const {
  NotBuiltYet();
  return false;
}

bool PiggyBankManager::IsCoinRefused() const {
  NotBuiltYet();
  return false;
}

void PiggyBankManager::DoStateAction() { NotBuiltYet(); }
