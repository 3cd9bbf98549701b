// Dulcie's gift mission. The server names three levels ahead of the player and gives them some
// hours; each one reached earns a gift box and cheers Dulcie up by one step.
//
// It is a state machine that lasts for the run. Entering a state does that state's work, and each
// start of the lobby gives the current state another turn.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/records/reward_slot.h"
#include "core/singleton.h"
#include "core/state_machine.h"
#include "engine/event.h"

struct RawGetDulcieHappiness;

// What the server tunes; reached by RunState.
struct STMSettings {
  int StartLevel = 26;
  int Show_SuccessCount = 2;
  int Show_FailCount = 1;
  int MaxLevelGap = 45;
};

struct STMRewardInfo {
  int step = 0;  // From 1 to 3; a gift shows one reward more than its step.
  std::vector<RewardSlot> rewards;
};

struct STMData {
  std::vector<int> listGID;
  std::vector<int> ListRewardedGID;
  int remainTime = 0;
  std::vector<STMRewardInfo> listRewardInfo;
};

class STMManger final : public Singleton<STMManger> {
 public:
  static constexpr int kGifts = 3;
  static constexpr int kNoLevel = -1;

  enum class eState {
    UNKNOWN = -1,
    NOT_INIT,
    DISABLED,
    NOT_A_TARGET,
    READY,
    REQUEST_MISSON_START,
    SHOW_FX,
    IN_PROGRESS,
    GIVE_REWARD,
    ALL_REWARD_EARNED,
    OFF_LINE,
    TIMEOVER,
  };

  // As a number, the gifts that have been claimed.
  enum DulcieStatus { ANGRY, BORING, JOYFUL, HAPPIEST };

  // At every start of the lobby.
  void Init();

  eState State() const { return currentStateName; }
  DulcieStatus DulcieFeeling() const { return feeling; }
  int RemainTime() const { return data.remainTime; }
  bool IsAvailable() const { return data.remainTime > 0; }
  // The boxes have landed, and not all are claimed.
  bool IsUnderWay() const;
  bool IsHoldForStartPopupOrdering() const;
  bool IsHoldForEndPopupOrdering() const;

  // kNoLevel unless the mission has exactly three targets.
  int GetGiftGIDByIndex(int index) const;
  // The targets, with kNoLevel for each that is missing or rewarded.
  std::array<int, kGifts> GetGiftBoxGids() const;
  // An empty gift where the server has described none.
  STMRewardInfo GetRewardInfo(int index) const;

  // While the mission waits to start, wins and losses are counted.
  bool IsNeedToCheckCondition() const { return currentStateName == eState::READY; }
  void IncreaseSuccessCount() { ++successCount; }
  void ResetSuccessCount() { successCount = 0; }
  void IncreaseFailCount() { ++failCount; }
  void ResetFailCount() { failCount = 0; }

  // The next gift is written down as claimed before the server is asked for it. Once it is granted
  // or refused, that is forgotten.
  void NoteClaim() const;
  void ForgetClaim() const;

  void OnFXFinished();
  // Books the next gift as claimed.
  void MakeDulcyHappier();
  // The mission's dialog has closed.
  void OnGiveRewardResult(bool claimed);

  // Each is due before the next level-start dialog.
  bool isShowFX = false;
  bool isShowOneDaySTMPopup = false;
  // The mission's dialog is to claim a gift when it next opens.
  bool isReward = false;
  Event<int> OnRemainTimeChange;
  Event<> NotifierTimeOver;

 private:
  void OnCreate() override;
  void ChangeState(eState next);

  void RequestStatus();
  void OnResultDulcieHappiness(const RawGetDulcieHappiness* status);
  eState StateAfterStatus() const;
  void OnRequestFailed(eState waiting);
  void ResumeWhenOnline();

  void CheckStartCondition();
  void RequestMissionStart();
  void OnResultMissionStart(const std::string& gids);
  void ShowSTMFX();

  void ContinueMission();
  void ShowProgress();
  bool IsRewarded(int level) const;
  bool IsNeedToReward() const;
  void GiveReward();
  void QueueClaim();

  void OnTick(int seconds);
  void ResetAll();

  STMData data;
  int successCount = 0;
  int failCount = 0;
  DulcieStatus feeling = ANGRY;
  // The gift that is due rests until a later start of the lobby has heard from the server.
  bool hasClaimFailed = false;
  Subscription countdown;
  StateMachine::FSM fsm;
  eState currentStateName = eState::UNKNOWN;
  eState beforeOfflineState = eState::UNKNOWN;
};
