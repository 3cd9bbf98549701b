// The one-clear booster event. While it runs, each clear of the player's newest level raises a step
// from 0 up to 3 and a failure drops it to 0. The step is worn as a hat and brings start boosters.
#pragma once

#include <vector>

#include "core/records/event_records.h"
#include "features/events/base_info.h"

struct StepUpInfo {
  void Toggle(bool on) { *this = {on, on, on}; }

  bool isStepUp = false;
  bool showLobbyProfileStepUp = false;
  bool showPopupStepUp = false;
};

// The start boosters of a step. An id is a GameManager::BoosterType plus one; 0 is none.
struct OneClearBoosterRewardInfo {
  int step = 0;
  std::vector<int> listID;
  std::vector<int> listCount;
};

class OneClearBoosterInfo final : public BaseInfo {
 public:
  static constexpr int kMaxStep = 3;

  bool IsEventOn() const { return remainTime.Get() > 0; }
  bool IsLocked() const;
  bool IsAvailable() const { return IsEventOn() && !IsLocked(); }
  // The level being played is the player's newest.
  bool IsVaildLevel() const;

  void UpdateValues(const OneClearInfo_Json& values);
  void UpdateRewards(const std::vector<OneClearStepReward_Json>& rewards);
  void UpdateOnGameResult(bool isSuccess);
  // The server's step wins over the one worked out here.
  void UpdateOnGameEnd(const JsonOneClearResult& result);
  void OnTick(int seconds);

  Observable<int> remainTime;
  Observable<int> step;
  Observable<int> startLevel{41};
  bool isStayMax = false;
  int prevStep = 0;
  // The step lost by the last failure, until a dialog has shown the hat falling.
  int boosterFailedStep = 0;
  bool showHatFX = false;
  StepUpInfo stepUp;
  Event<> OnEventFinish;
  std::vector<OneClearBoosterRewardInfo> rewardInfo;
};
