// The piggy bank, which fills with each cleared level until the player buys it.
#pragma once

#include "core/singleton.h"

class PiggyBankManager final : public Singleton<PiggyBankManager> {
 public:
  void EarnCoins();
};
