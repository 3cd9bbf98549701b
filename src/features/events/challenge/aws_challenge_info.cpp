/*
 * Copies the server's answers into the shared models and combines them with the global targets
 * into goals. Both UpdateValue methods raise their flag at the end, and GoalOf reads the models
 * without checking those flags.
 */
#include "features/events/challenge/aws_challenge_info.h"

#include "core/game_global_data.h"

void AWSChallengeInfo::UpdateValue(const ResultAmazonChallengeInfo& result) {
  is_new_member = result.is_new_member;
  start_date = result.start_date;
  end_date = result.end_date;
  id = result.id;
  remain_time.Set(result.remain_time);
  is_reward_treasurehunt.Set(result.is_reward_treasurehunt);
  is_reward_level100.Set(result.is_reward_level100);
  is_reward_level30.Set(result.is_reward_level30);
  // Set last, so that whoever waits for the flag finds the other values filled in.
  initalized.Set(true);
}

void AWSChallengeRemainInfo::UpdateValue(const ResultAmazonProductRemainInfo& result) {
  treasurehunt_remain.Set(result.treasurehunt_remain);
  level100_remain.Set(result.level100_remain);
  level30_remain.Set(result.level30_remain);
  initalized.Set(true);
}

// The table must keep the order of MOMENT_TYPE, which indexes it. The level50 goal uses the
// level30 reward and stock, and level150 the level100 ones. A Goal refers to the shared
// observables, so setting them through it changes the models.
AWSChallenge::Goal AWSChallenge::GoalOf(MOMENT_TYPE moment) {
  const GameGlobalData& globals = Globals();
  AWSChallengeInfo& info = *globals.awsChallengeInfo;
  AWSChallengeRemainInfo& left = *globals.awsChallengeReamin;
  const bool isNew = info.is_new_member == 1;
  // clang-format off
  const std::array<Goal, kMoments.size()> goals{{
      {"level50", 3, globals.aws_levelClearGoal_50, false, isNew,
       info.is_reward_level30, left.level30_remain},
      {"level150", 10, globals.aws_levelClearGoal_150, false, isNew,
       info.is_reward_level100, left.level100_remain},
      {"treasure5", 10, globals.aws_treasureClearGoal_5, true, true,
       info.is_reward_treasurehunt, left.treasurehunt_remain}}};
  // clang-format on
  return goals.at(static_cast<std::size_t>(moment));
}
