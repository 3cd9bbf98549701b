/*
 * Stands between the shop and the store module and keeps the caller's two callbacks while a
 * payment runs. PurchaseItem gives the module its own handlers, which report the end to the caller
 * and drop the other callback. A success that no caller waits for is adopted by the receipt stash.
 * A failure caused by an earlier purchase first goes through ConsumePreviousItem, and the others
 * go straight to HandlePurchaseFailed.
 */
#include "features/store/in_app_manager.h"

#include "analytics/facebook_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/store/iap_nimbus.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "net/network_manager.h"

void InAppManager::OnCreate() {
  KeepAcrossScenes(*node);
  Initialize();
}

// Replaces the module, so IsReady() is false until the new one reports success through
// OnInitializeResult.
void InAppManager::Initialize() {
  isReady = false;
  iapModule = std::make_unique<IAPNimbus>();
  iapModule->Initialize({this, &InAppManager::OnInitializeResult});
}

std::string InAppManager::GetProductMoneyString(std::string_view productID) const {
  return iapModule->GetProductPriceString(productID);
}

double InAppManager::GetProductPrice(std::string_view productID) const {
  return iapModule->GetProductPrice(productID);
}

std::string InAppManager::GetProductCurrencyCode(std::string_view productID) const {
  return iapModule->GetProductCurrencyCode(productID);
}

void InAppManager::PurchaseItem(int gameID, const std::string& productID,
                                Callback<IAPSuccess> onSuccess, Callback<IAPFailure> onFail) {
  FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::IAP_REQUEST);
  // The store's result carries the product id but no game id, so the pair is noted before the
  // payment can end.
  ReceiptStash::NoteOrder(productID, gameID);
  OnIapSuccessed = std::move(onSuccess);
  OnIapFailed = std::move(onFail);
  iapModule->PurchaseItem(gameID, productID, {this, &InAppManager::OnPurchaseItemSuccess},
                          {this, &InAppManager::OnPurchaseItemFail});
}

void InAppManager::ConsumeItem(const IAPSuccess& result, Callback<std::string> onSuccess,
                               Action onFail) {
  iapModule->ConsumeItem(result->GetStoreID(), std::move(onSuccess), std::move(onFail));
}

void InAppManager::OnPurchaseItemSuccess(const IAPSuccess& result) {
  OnIapFailed = {};
  if (OnIapSuccessed) return std::exchange(OnIapSuccessed, {})(result);
  // The shop has gone, but the player has paid.
  ReceiptStash::Instance()->Adopt(*result);
}

void InAppManager::OnPurchaseItemFail(const IAPFailure& result) {
  result->IsNeedToConsume() ? ConsumePreviousItem(result) : HandlePurchaseFailed(result);
}

// Consumes the earlier purchase at the store, then reports the consume id to the server as a coin
// pack or as a package. If a step fails, `giveUp` ends the purchase with the failure that began
// it; `result` is captured by value to last until then.
void InAppManager::ConsumePreviousItem(const IAPFailure& result) {
  const Action giveUp(this, [this, result] { HandlePurchaseFailed(result); });
  const auto report = [result, giveUp](const std::string& consumeID) {
    NetworkManager& client = *NetworkManager::Instance();
    if (Products::IsCoinPack(result->GetProductID())) {
      client.SendConsumeCoin(consumeID, result->GetID(), result->GetProductID(), giveUp);
    } else {
      client.SendConsumePackage(consumeID, result->GetID(), giveUp);
    }
  };
  iapModule->ConsumeItem(result->GetStoreID(), {this, report}, giveUp);
}

void InAppManager::HandlePurchaseFailed(const IAPFailure& result) {
  // The purchase's shared state is cleared before the caller hears of the failure, so a new
  // attempt made in the callback is not undone here.
  Globals().coinPurchaseInfo.reset();
  NetworkManager::SendNetworkLog("9_99_InAppFail : " + result->GetReason(), "0");
  FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP::IAP_FAIL);
  OnIapSuccessed = {};
  // Emptied before it is called, for the same reason: the callback may set a new one through
  // PurchaseItem.
  std::exchange(OnIapFailed, {})(result);
}
