// Dulcie's gift mission, which starts after a run of wins or losses.
#pragma once

#include "core/singleton.h"
#include "engine/event.h"

// What the server tunes; reached by RunState.
struct STMSettings {
  int StartLevel = 26;
  int Show_SuccessCount = 2;
  int Show_FailCount = 1;
  int MaxLevelGap = 45;
};

class STMManger final : public Singleton<STMManger> {
 public:
  void Init();
  int RemainTime() const;
  bool IsHoldForStartPopupOrdering() const;
  bool IsHoldForEndPopupOrdering() const;
  bool IsNeedToCheckCondition();
  void IncreaseSuccessCount();
  void ResetSuccessCount();
  void IncreaseFailCount();
  void ResetFailCount();

  // Each is due before the next level-start dialog.
  bool isShowFX = false;
  bool isShowOneDaySTMPopup = false;
  Event<int> OnRemainTimeChange;
};
