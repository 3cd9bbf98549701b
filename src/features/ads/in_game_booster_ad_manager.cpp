/*
 * Decides whether the booster offer may be made, and draws the booster. Initialize sets the limits
 * and hands the matching reward table to the member that draws from it. Until a table with rewards
 * has been found, IsBoosterAvailable refuses.
 */
#include "features/ads/in_game_booster_ad_manager.h"

#include <algorithm>

#include "core/game_global_data.h"
#include "core/player_state.h"

namespace {

constexpr int kStartBoosterTable = 1;
constexpr int kDaysBeforeOffer = 30;

}  // namespace

void InGameBoosterAdManager::Initialize(int /*maxAdCount*/, int maxPlayCount, int lvLimit) {
  LevelPlayCount = maxPlayCount;
  LevelLimit = lvLimit;
  const auto& tables = PlayerState::adRewardTable();
  const auto table = std::ranges::find(tables, kStartBoosterTable, &AdRewardTable_Json::type);
  if (table != tables.end()) adRewardTable.Initialize(*table);
}

bool InGameBoosterAdManager::IsBoosterAvailable(int level) const {
  const UserInfo_Jons* player = PlayerState::userInfo();
  if (!player || adRewardTable.RewardTableCount() == 0 || nowPlayCount < LevelPlayCount)
    return false;
  // With a limit of 15, a player at level 40 gets no offer on level 10, unless it is a treasure
  // level.
  const bool isFarEnough =
      player->game_level >= LevelLimit && (Globals().isTreauseLevel || level >= LevelLimit);
  return isFarEnough && !Globals().isTutorial && player->reg_since_ago >= kDaysBeforeOffer &&
         player->pay_count <= 0 && remainADCount >= 1;
}

// Stops at 0, so a surplus call cannot turn the count negative.
void InGameBoosterAdManager::DecreaseRemainAdCount() {
  remainADCount = std::max(remainADCount - 1, 0);
}

int InGameBoosterAdManager::GetRandomBooster() {
  return EarnedBoosterID = adRewardTable.GetRandomBooster();
}
