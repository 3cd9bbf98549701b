// Holds the small features around the levels that have no manager of their own.
#pragma once

#include <string>

#include "core/singleton.h"
#include "engine/callback.h"
#include "features/ads/in_game_booster_ad_manager.h"
#include "features/social/share/hw_share_condition_manager.h"
#include "features/store/offers/targeted/optimove_targeting.h"

class PiggyBankManager;
class STMManger;

class MetaContentsManager final : public Singleton<MetaContentsManager> {
 public:
  // The store's product for an exclusive bundle of that many cents; empty if it has none.
  static std::string GetExclusiveBundleIDByPrice(int price);
  void Timer(float sec, Action onTime);

  Ref<STMManger> stmManager;
  Ref<PiggyBankManager> piggyBank;
  HWShareConditionManager hwShareManager;
  OptimoveTargeting::Manager optimoveManager;
  InGameBoosterAdManager ingameAdBoosterManager;

 private:
  void OnCreate() override;
};
