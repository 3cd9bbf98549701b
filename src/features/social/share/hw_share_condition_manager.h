// Counts the runs of wins and losses after which the player is invited to share. It counts only
// beyond the level from which sharing is offered, and forgets everything with the run.
#pragma once

#include "core/condition_counter.h"

class HWShareConditionManager {
 public:
  static constexpr int CONTINUOUS_SUCCESS_COUNT = 3;
  static constexpr int CONTINUOUS_FAIL_COUNT = 3;

  void SetActivated(bool on);
  bool IsActivated() const { return isActivated; }
  // With a target of 0 no run of wins is ever offered.
  void ChangeSuccessConditionCount(int count);
  void ChangeFailConditionCount(int count);
  int SuccessTargetCount() const { return successTargetCount; }
  int FailTargetCount() const { return failTargetCOunt; }

  void IncreaseNormalSuccessCount() { Increase(NormalSuccess); }
  void IncreaseNormalFailCount() { Increase(NormalFail); }
  void IncreaseTreasureSuccessCount() { Increase(TreasureSuccess); }
  void IncreaseTreasureFailCount() { Increase(TreasureFail); }
  void IncreaseChampSuccessCount() { Increase(ChampSuccess); }
  void IncreaseChampFailCount() { Increase(ChampFail); }
  void SetNoMoreMoveClear(bool wasLastMove) { isNoMoreMoveClear = wasLastMove; }
  bool IsNoMoreMoveClear() const;

  ConditionCounter NormalSuccess{CONTINUOUS_SUCCESS_COUNT, "Normal Success"};
  ConditionCounter TreasureSuccess{CONTINUOUS_SUCCESS_COUNT, "Treasure Success"};
  ConditionCounter ChampSuccess{CONTINUOUS_SUCCESS_COUNT, "Champ Success"};
  ConditionCounter NormalFail{CONTINUOUS_FAIL_COUNT, "Normal Fail"};
  ConditionCounter TreasureFail{CONTINUOUS_FAIL_COUNT, "Treasure Fail"};
  ConditionCounter ChampFail{CONTINUOUS_FAIL_COUNT, "Champ Fail"};

 private:
  static void Increase(ConditionCounter& counter);

  bool isActivated = false;
  bool isNoMoreMoveClear = false;
  int successTargetCount = CONTINUOUS_SUCCESS_COUNT;
  int failTargetCOunt = CONTINUOUS_FAIL_COUNT;
};
