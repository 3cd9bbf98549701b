// The weighted table from which the reward of a video is drawn.
#pragma once



struct AdRewardTable_Json;

class AdRewardTable {
 public:
  void Initialize(const AdRewardTable_Json& json);
};
