// The piggy bank, which fills with each cleared level until the player buys it.
#pragma once

#include "core/singleton.h"
#include "engine/event.h"

// What the server tunes; reached by RunState.
struct PiggyBankSettings {
  bool IsOn = true;
  int StartLevel = 15;
};

class PiggyBankManager final : public Singleton<PiggyBankManager> {
 public:
  void DoStateAction();
  void EarnCoins();
  bool IsAvailable() const;
  bool IsCoinRefused() const;

  bool coinEarnedLocal = false;
  Event<> OnInfoUpdated;
};
