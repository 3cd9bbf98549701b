// The three days of gifts after a week or more away, as the server last described them.
#pragma once

#include <vector>

#include "core/records/event_records.h"

namespace WelcomeCalendar {

inline constexpr int kDays = 3;

// Null for a player who has none.
WelcomebackRewardInfo* Record();
// Five or seven; none for a day that the calendar lacks.
std::vector<RewardSlot> RewardsOf(int day);

}  // namespace WelcomeCalendar
