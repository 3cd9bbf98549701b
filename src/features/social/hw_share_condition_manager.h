// Counts the wins and losses after which the player is invited to share.
#pragma once

#include "core/condition_counter.h"

class HWShareConditionManager {
 public:
  void SetActivated(bool on);
  bool IsActivated() const;
  void ChangeSuccessConditionCount(int count);
  void ChangeFailConditionCount(int count);
  void IncreaseNormalSuccessCount();
  void IncreaseNormalFailCount();
  void IncreaseTreasureSuccessCount();
  void IncreaseTreasureFailCount();
  void SetNoMoreMoveClear(bool wasLastMove);
  bool IsNoMoreMoveClear() const;

  // The counters are public, and each starts from 0 with its member's name as text. The normal and
  // treasure pairs have Increase methods above; ChampSuccess and ChampFail have none and can only
  // be reached directly.
  ConditionCounter NormalSuccess{0, "NormalSuccess"};
  ConditionCounter NormalFail{0, "NormalFail"};
  ConditionCounter TreasureSuccess{0, "TreasureSuccess"};
  ConditionCounter TreasureFail{0, "TreasureFail"};
  ConditionCounter ChampSuccess{0, "ChampSuccess"};
  ConditionCounter ChampFail{0, "ChampFail"};
};
