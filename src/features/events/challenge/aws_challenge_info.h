// The gift-card challenge, as the server last described it.
#pragma once

#include "engine/event.h"

class AWSChallengeInfo {
 public:
  Observable<int> remain_time;  // Seconds.
};
