// The piggy bank, which fills with each cleared level until the player buys it. The server owns
// it; the device adds a clear's coins at once, and each answer overwrites them. It lasts for the
// run.
#pragma once

#include <optional>

#include "core/singleton.h"
#include "core/state_machine.h"
#include "engine/event.h"
#include "engine/record.h"

struct PiggyBankInfoResult;

// What the server tunes; reached by RunState.
struct PiggyBankSettings {
  bool IsOn = true;
  int StartLevel = 15;
};

struct PiggyBankInfo {
  int id = 0;
  int earnCoin = 0;  // With each clear.
  int maxCoin = 0;
  int savedCoin = 0;
  RECORD_FIELDS(id, earnCoin, maxCoin, savedCoin)
};

class PiggyBankManager final : public Singleton<PiggyBankManager> {
 public:
  enum class eState { UNKNOWN = -1, DEACTIVATED, NOT_ENOUGH_LV, NOT_INIT, INVALID_ID, INPROGRESS };

  static constexpr int PIGGY_BANK_INVALID_ID = 0;
  static constexpr const char* KEY_PIGGY_FIRST = "piggy_bank_first";
  static constexpr const char* KEY_PIGGY_INFO = "piggyBank_Info";

  // All zero while there is no bank.
  PiggyBankInfo PiggInfo() const;
  int MaximumCoin() const { return PiggInfo().maxCoin; }
  int SavedCoin() const { return PiggInfo().savedCoin; }
  int PrevCoin() const { return _prevCoin; }
  bool IsAvailable() const;
  bool IsFull() const { return _piggyInfo && _piggyInfo->savedCoin >= _piggyInfo->maxCoin; }

  // Once at each start of the lobby.
  void DoStateAction() const { fsm.CurrentState()->OnState(); }
  void EarnCoins();
  // The bank has been bought: asks for the next one.
  void Reset();

  bool IsCoinRefused() const { return isCoinRefused; }
  void SetCoinRefused() { isCoinRefused = true; }
  void Log() const;

  // The dialog has yet to play the last clear's coins, and the lobby's button to receive them.
  bool coinEarnedLocal = false;
  bool isFlightDue = false;
  Event<> NotifierInfoUpdated;

 private:
  void OnCreate() override;
  void ChangeState(eState next);
  void OnStateUnknown();
  void CheckLevel();
  void OnEnterNotInit();
  void Synchronise();
  void OnRequestComplete(const PiggyBankInfoResult& reply);
  void OnRequestFailAtNotInit();
  void NotifyInfoUpdated();
  static bool IsUserGreaterThanStartLevel();
  void SaveToDevice() const;
  void LoadFromDevice();

  StateMachine::FSM fsm;
  eState currentStateName = eState::UNKNOWN;
  std::optional<PiggyBankInfo> _piggyInfo;
  bool isCoinRefused = false;
  int _prevCoin = 0;
};
