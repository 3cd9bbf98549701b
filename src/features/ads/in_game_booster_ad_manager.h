// The rules of the offer made as a level starts: a long-standing player who has never paid may take
// a random booster for a video or a few coins. It also holds the booster until the level uses it.
#pragma once

#include "features/ads/ad_reward_table.h"

class InGameBoosterAdManager {
 public:
  static constexpr int DEFAULT_COIN_PRICE = 3;
  static constexpr int DEFAULT_LEVEL_LIMIT = 15;
  static constexpr int DEFAULT_LEVEL_PLAY_COUNT = 0;
  static constexpr int NO_BOOSTER = -1;

  void Initialize(int maxAdCount, int maxPlayCount, int lvLimit);
  void InitCoin(int coin) { coinPrice = coin; }
  void SetReaminAdCount(int count) { remainADCount = count; }
  void CountPlay() { ++nowPlayCount; }
  void ResetPlayCount() { nowPlayCount = 0; }

  bool IsBoosterAvailable(int level) const;
  int RemainAdCount() const { return remainADCount; }
  void DecreaseRemainAdCount();
  // Also remembers it as the earned one.
  int GetRandomBooster();
  void ClearBooster() { EarnedBoosterID = NO_BOOSTER; }

  int coinPrice = DEFAULT_COIN_PRICE;
  int EarnedBoosterID = NO_BOOSTER;

 private:
  int LevelLimit = DEFAULT_LEVEL_LIMIT;
  int LevelPlayCount = DEFAULT_LEVEL_PLAY_COUNT;
  int nowPlayCount = 0;  // Since the last offer.
  int remainADCount = 0;
  AdRewardTable adRewardTable;
};
