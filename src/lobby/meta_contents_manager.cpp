/*
 * Keeps itself and the nodes of two feature managers alive across scene changes, and looks up
 * store products for exclusive bundles.
 */
#include "lobby/meta_contents_manager.h"

#include "engine/scene.h"
#include "engine/timer.h"
#include "features/events/mission/stm_manger.h"
#include "features/store/offers/piggy_bank/piggy_bank_manager.h"
#include "features/store/products.h"

void MetaContentsManager::OnCreate() {
  KeepAcrossScenes(*node);
  stmManager = STMManger::Instance();
  piggyBank = PiggyBankManager::Instance();
  KeepAcrossScenes(*stmManager->node);
  KeepAcrossScenes(*piggyBank->node);
}

std::string MetaContentsManager::GetExclusiveBundleIDByPrice(int price) {
  std::string productID = Products::Exclusive(price);
  // A price without a product is logged but not stopped here, so the caller must be ready for an
  // empty id.
  if (productID.empty()) LogError("[Fatal Error] Can't find bundle id for price:{}", price);
  return productID;
}

void MetaContentsManager::Timer(float sec, Action onTime) { After(this, sec, std::move(onTime)); }
