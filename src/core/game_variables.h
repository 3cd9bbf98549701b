// How earned goods fly to their counters; reached as LocalDataManager::var. Times are seconds and
// lengths interface units.
#pragma once

#include <array>

// How many sprites fly, and over how long they set out.
struct CountValuePair {
  int count = 0;
  float time = 0;
};

struct GameVariables {
  float EarnAroundRadius = 90;
  float EarnAroundTime = 0.3f;
  float EarnMoveToTime = 0.55f;
  float EarnAlphaInTime = 0.2f;
  float EarnAlphaWaitTime = 1.4f;
  float EarnAlphaOutTime = 0.3f;

  float EarnHeartScaleLobby = 1;
  float EarnHeartScaleInGame = 1;
  float EarnHeartAlpha = 1;
  CountValuePair EarnHeartShop{5, 0.5f};
  CountValuePair EarnHeartAD{1, 0.1f};

  float EarnCoinScaleLobby = 1;
  float EarnCoinScaleInGame = 1;
  float EarnCoinAlpha = 1;
  // By coin product.
  std::array<CountValuePair, 6> EarnCoinShop{
      {{6, 0.4f}, {9, 0.5f}, {12, 0.6f}, {16, 0.7f}, {20, 0.8f}, {25, 0.9f}}};
  CountValuePair EarnCoinQuest{6, 0.4f};
  CountValuePair EarnCoinLeague{10, 0.6f};

  float EarnMedalScaleLobby = 1;
  float EarnMedalScaleInGame = 1;
  float EarnMedalAlpha = 1;
  // Each list of limits pairs by index with the list after it.
  std::array<int, 3> EarnMedalLimitsQuest{10, 30, 100};
  std::array<CountValuePair, 3> EarnMedalQuest{{{4, 0.3f}, {7, 0.45f}, {10, 0.6f}}};
  std::array<int, 3> EarnMedalLimitsClear{5, 15, 50};
  std::array<CountValuePair, 3> EarnMedalClear{{{3, 0.25f}, {6, 0.4f}, {9, 0.55f}}};
  CountValuePair EarnMedalFailed{1, 0.1f};

  float QuestRewardScale = 1;
  CountValuePair QuestReward{1, 0.1f};
  float ItemShopScaleLobby = 1;
  float ItemShopScaleInGame = 1;
  // By bundle.
  std::array<CountValuePair, 3> ItemShop{{{1, 0.1f}, {5, 0.4f}, {10, 0.6f}}};
  float ItemShopMoveSpeed = 0.5f;
};
