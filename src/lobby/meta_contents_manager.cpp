#include "lobby/meta_contents_manager.h"

#include <algorithm>
#include <array>

#include "engine/scene.h"
#include "engine/timer.h"
#include "features/events/mission/stm_manger.h"
#include "features/store/offers/piggy_bank_manager.h"

namespace {

constexpr std::array kExclusiveBundlePrices{199, 299, 399,  499,  599,  699,
                                            899, 999, 1499, 1999, 2999, 3999};

}  // namespace

void MetaContentsManager::OnCreate() {
  KeepAcrossScenes(*node);
  stmManager = STMManger::Instance();
  piggyBank = PiggyBankManager::Instance();
  KeepAcrossScenes(*stmManager->node);
  KeepAcrossScenes(*piggyBank->node);
}

std::string MetaContentsManager::GetExclusiveBundleIDByPrice(int price) {
  if (std::ranges::binary_search(kExclusiveBundlePrices, price)) {
    return "fw_exclusive_" + std::to_string(price);
  }
  LogError("[Fatal Error] Can't find bundle id for price:{}", price);
  return {};
}

void MetaContentsManager::Timer(float sec, Action onTime) { After(this, sec, std::move(onTime)); }
