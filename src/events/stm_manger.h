// Dulcie's gift mission, which starts after a run of wins or losses.
#pragma once

#include "core/singleton.h"

class STMManger final : public Singleton<STMManger> {
 public:
  bool IsNeedToCheckCondition();
  void IncreaseSuccessCount();
  void ResetSuccessCount();
  void IncreaseFailCount();
  void ResetFailCount();
};
