/*
 * Defines the set-up calls of the booster offer and its availability query, whose only return
 * value is false.
 */
#include "ads/in_game_booster_ad_manager.h"

#include "engine/log.h"

void InGameBoosterAdManager::Initialize(int, int, int) { NotBuiltYet(); }

void InGameBoosterAdManager::InitCoin(int) { NotBuiltYet(); }

void InGameBoosterAdManager::SetReaminAdCount(int) { NotBuiltYet(); }

bool InGameBoosterAdManager::IsBoosterAvailable(int) {
  NotBuiltYet();
  return false;
}
