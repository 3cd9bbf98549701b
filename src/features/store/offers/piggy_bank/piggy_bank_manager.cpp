/*
 * Runs the state machine that decides whether there is a bank, and keeps its record in memory and
 * in the settings. The first DoStateAction picks a state from the settings, the player's level and
 * the stored id; later ones repeat the current state's check or request. Each answer replaces the
 * record, is stored, and leads to INPROGRESS or INVALID_ID. Between answers EarnCoins adds to the
 * record locally, and NotifierInfoUpdated tells the views to redraw.
 */
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"

#include <algorithm>
#include <array>
#include <cstdint>

#include "core/game_global_data.h"
#include "core/version_qf.h"
#include "net/internet_reachability_watcher.h"
#include "net/network_manager.h"
#include "platform/settings_store.h"

namespace {

using enum PiggyBankManager::eState;

const char* NameOf(PiggyBankManager::eState state) {
  constexpr std::array kNames{"UNKNOWN",  "DEACTIVATED", "NOT_ENOUGH_LV",
                              "NOT_INIT", "INVALID_ID",  "INPROGRESS"};
  // UNKNOWN is -1, so the names sit one place further on: INPROGRESS is 4 and its name is at 5.
  // The array must keep the order of the enum.
  return kNames.at(static_cast<int>(state) + 1);
}

bool IsOnline() { return InternetReachabilityWatcher::Instance()->IsOnline(); }

}  // namespace

void PiggyBankManager::OnCreate() {
  using Self = PiggyBankManager;
  const auto add = [this](eState state, Action onEnter, Action onState) {
    fsm.AddState({static_cast<int>(state), std::move(onEnter), {}, std::move(onState)});
  };
  add(UNKNOWN, {this, &Self::LoadFromDevice}, {this, &Self::OnStateUnknown});
  add(DEACTIVATED, {}, {});
  add(NOT_ENOUGH_LV, {}, {this, &Self::CheckLevel});
  add(NOT_INIT, {this, &Self::OnEnterNotInit}, {});
  add(INVALID_ID, {this, &Self::NotifyInfoUpdated}, {this, &Self::Synchronise});
  // Entering asks the server, since the record may come from the device. An answer that leads here
  // from NOT_INIT therefore causes one more request; the next answer finds the state unchanged and
  // the chain ends.
  add(INPROGRESS, {this, &Self::Synchronise}, {this, &Self::Synchronise});
  fsm.Start(static_cast<int>(UNKNOWN));
}

PiggyBankInfo PiggyBankManager::PiggInfo() const {
  // A record with id 0 counts as no bank, whatever its other fields hold.
  return _piggyInfo && _piggyInfo->id != PIGGY_BANK_INVALID_ID ? *_piggyInfo : PiggyBankInfo{};
}

bool PiggyBankManager::IsAvailable() const {
  return !Globals().isTreasureMap && currentStateName == INPROGRESS;
}

void PiggyBankManager::EarnCoins() {
  if (!_piggyInfo || !IsAvailable()) return;
  PiggyBankInfo& bank = *_piggyInfo;
  _prevCoin = bank.savedCoin;
  // The sum is made in 64 bits so that it can't overflow before the cap: 95 plus 10 with room for
  // 100 gives 100. A full bank stays as it is, but the flags below still go up, so that the views
  // can play the refusal.
  bank.savedCoin = static_cast<int>(
      std::min<std::int64_t>(std::int64_t{bank.savedCoin} + bank.earnCoin, bank.maxCoin));
  SaveToDevice();
  coinEarnedLocal = isFlightDue = true;
}

void PiggyBankManager::Reset() {
  // The empty record is stored too, or the next run would load the bought bank again.
  _piggyInfo.emplace();
  coinEarnedLocal = isFlightDue = false;
  SaveToDevice();
  ChangeState(RunState<PiggyBankSettings>().IsOn ? NOT_INIT : DEACTIVATED);
}

void PiggyBankManager::ChangeState(eState next) {
  LogInfo("[Piggy] {0} -> {1}", NameOf(currentStateName), NameOf(next));
  // The name changes before the transition because entering a state can call ChangeState again:
  // NOT_INIT goes straight on to INVALID_ID when offline. Set afterwards, it would overwrite the
  // newer state.
  if (std::exchange(currentStateName, next) != next) fsm.Transition(static_cast<int>(next));
}

void PiggyBankManager::OnStateUnknown() {
  if (!RunState<PiggyBankSettings>().IsOn) return ChangeState(DEACTIVATED);
  if (!IsUserGreaterThanStartLevel()) return ChangeState(NOT_ENOUGH_LV);
  // A stored bank is available at once, before the server has answered.
  ChangeState(PiggInfo().id != PIGGY_BANK_INVALID_ID ? INPROGRESS : NOT_INIT);
}

void PiggyBankManager::CheckLevel() {
  if (IsUserGreaterThanStartLevel()) ChangeState(NOT_INIT);
}

bool PiggyBankManager::IsUserGreaterThanStartLevel() {
  // A level just cleared counts already. With a StartLevel of 15, a game_level of 15 is not
  // enough, but 15 with a clear makes 16 and passes.
  const int level = NetworkManager::userInfo()->game_level + (Globals().isClearLevel ? 1 : 0);
  const int startLevel = RunState<PiggyBankSettings>().StartLevel;
  LogInfo("[Piggy] user:{0} vs Option:{1}", level, startLevel);
  return startLevel < level;
}

void PiggyBankManager::OnEnterNotInit() {
  // Being offline is treated like a failed request. Both end in INVALID_ID, where the next
  // DoStateAction asks again.
  if (!IsOnline()) return OnRequestFailAtNotInit();
  NetworkManager::Instance()->RequestPiggyBankInfo(
      {this, &PiggyBankManager::OnRequestComplete},
      {this, &PiggyBankManager::OnRequestFailAtNotInit});
}

void PiggyBankManager::Synchronise() {
  if (!IsOnline()) return;
  // No failure callback: a failed refresh leaves the state and the record as they were.
  NetworkManager::Instance()->RequestPiggyBankInfo({this, &PiggyBankManager::OnRequestComplete});
}

void PiggyBankManager::OnRequestComplete(const PiggyBankInfoResult& reply) {
  if (Version_QF::Instance()->isDevVersion) {
    const PiggyBankInfo old = _piggyInfo.value_or(PiggyBankInfo{});
    LogInfo(
        "[Piggy] Sync [id:{0}, earn:{1} max:{2} current:{3}] => "
        "[id:{4}, earn:{5} max:{6} current:{7}]",
        old.id, old.earnCoin, old.maxCoin, old.savedCoin, reply.piggyNum, reply.piggyEachCoin,
        reply.piggyNeedCoin, reply.piggySavedCoin);
  }
  _piggyInfo = {reply.piggyNum, reply.piggyEachCoin, reply.piggyNeedCoin, reply.piggySavedCoin};
  SaveToDevice();
  // Entering INVALID_ID notifies by itself. INPROGRESS doesn't, so below the listeners are told
  // after each answer, even when the state stays the same.
  if (reply.piggyNum == PIGGY_BANK_INVALID_ID) return ChangeState(INVALID_ID);
  ChangeState(INPROGRESS);
  NotifyInfoUpdated();
}

void PiggyBankManager::OnRequestFailAtNotInit() {
  // A record that is already there is kept; only a missing one is replaced by zeros.
  if (!_piggyInfo) {
    _piggyInfo.emplace();
    SaveToDevice();
  }
  ChangeState(INVALID_ID);
}

void PiggyBankManager::NotifyInfoUpdated() {
  // While a clear's coins are still to be played, _prevCoin must stay at the count before them, as
  // the animations start from it.
  if (!coinEarnedLocal) _prevCoin = SavedCoin();
  NotifierInfoUpdated();
}

void PiggyBankManager::SaveToDevice() const {
  // value() throws without a record, so callers fill it first.
  Service<SettingsStore>().SetString(KEY_PIGGY_INFO, ToJsonText(_piggyInfo.value()));
  Log();
}

void PiggyBankManager::LoadFromDevice() {
  _piggyInfo = ParseRecord<PiggyBankInfo>(Service<SettingsStore>().GetString(KEY_PIGGY_INFO));
}

void PiggyBankManager::Log() const {
  if (!_piggyInfo) return LogInfo("_piggyInfo is null");
  LogInfo("[PiggyBankInfo] ID : {0}  earn : {1} Max : {2} Saved : {3}", _piggyInfo->id,
          _piggyInfo->earnCoin, _piggyInfo->maxCoin, _piggyInfo->savedCoin);
}
