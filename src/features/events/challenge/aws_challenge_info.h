// The gift-card challenge: reaching one of three goals in time earns a gift card, while its stock
// lasts. These are the challenge and the stock as the server last described them. Nothing asks the
// server for them yet, so the challenge lies dormant.
#pragma once

#include <array>
#include <string>

#include "core/records/event_records.h"
#include "engine/event.h"

class AWSChallengeInfo {
 public:
  void UpdateValue(const ResultAmazonChallengeInfo& result);

  Observable<bool> initalized;
  int is_new_member = 0;
  std::string start_date, end_date;
  Observable<int> remain_time;  // Seconds.
  Observable<int> is_reward_treasurehunt, is_reward_level100, is_reward_level30;
  int id = 0;
};

class AWSChallengeRemainInfo {
 public:
  void UpdateValue(const ResultAmazonProductRemainInfo& result);

  Observable<bool> initalized;
  Observable<int> treasurehunt_remain, level100_remain, level30_remain;
};

namespace AWSChallenge {

enum class MOMENT_TYPE { level50, level150, treasure5 };
inline constexpr std::array kMoments{MOMENT_TYPE::level50, MOMENT_TYPE::level150,
                                     MOMENT_TYPE::treasure5};

// One goal, as it stands for the player.
struct Goal {
  bool IsClaimed() const { return rewarded.Get() == 1; }
  bool IsSoldOut() const { return stock.Get() < 1; }

  const char* name;
  int dollars;
  int target;  // Levels to clear.
  bool isTreasure;
  bool isOffered;  // The goals of the map are for new members only.
  Observable<int>& rewarded;
  Observable<int>& stock;
};

Goal GoalOf(MOMENT_TYPE moment);

}  // namespace AWSChallenge
