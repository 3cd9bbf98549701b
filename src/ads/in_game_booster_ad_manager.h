// Offers a booster for a video or for coins as a level starts.
#pragma once

class InGameBoosterAdManager {
 public:
  void Initialize(int maxAdCount, int maxPlayCount, int lvLimit);
  void InitCoin(int price);
  void SetReaminAdCount(int count);
  bool IsBoosterAvailable(int level);
  void ClearBooster() { EarnedBoosterID = -1; }

  int EarnedBoosterID = -1;
};
