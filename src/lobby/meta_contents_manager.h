// Holds the small features around the levels that have no manager of their own.
#pragma once

#include "ads/in_game_booster_ad_manager.h"
#include "core/singleton.h"
#include "social/hw_share_condition_manager.h"
#include "store/optimove_targeting.h"

class MetaContentsManager final : public Singleton<MetaContentsManager> {
 public:
  HWShareConditionManager hwShareManager;
  OptimoveTargeting::Manager optimoveManager;
  InGameBoosterAdManager ingameAdBoosterManager;

 private:
  void OnCreate() override;
};
