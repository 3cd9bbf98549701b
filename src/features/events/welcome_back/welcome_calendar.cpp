#include "features/events/welcome_back/welcome_calendar.h"

#include <algorithm>

#include "net/network_manager.h"

namespace WelcomeCalendar {

WelcomebackRewardInfo* Record() { return NetworkManager::Instance()->TryToGetWelcomeOver7Days(); }

std::vector<RewardSlot> RewardsOf(int day) {
  if (!Record()) return {};
  const auto found = std::ranges::find(Record()->rewardInfo, day, &RewardInfo::days);
  if (found == Record()->rewardInfo.end()) return {};
  // A box has no room for the last three of a row.
  RewardInfo row = *found;
  row.reward_8 = row.reward_9 = row.reward_10 = 0;
  return row.Rewards();
}

}  // namespace WelcomeCalendar
