// The weighted table from which the booster that a video pays is drawn.
#pragma once

#include <vector>

struct AdRewardTable_Json;

class AdRewardTable {
 public:
  struct RewardInfo {
    int rid = 0;
    int count = 1;
    int rate = 0;
  };

  // Rows that cannot be read are left out.
  void Initialize(const AdRewardTable_Json& json);
  int RewardTableCount() const { return static_cast<int>(listInfos.size()); }
  // -1 from an empty table.
  int GetRandomBooster() const;

  int type = 0;
  std::vector<RewardInfo> listInfos;
};
