// The wrapper round the device's app store.
//
// A payment that nobody waits for, because the game was closed while the store took it, goes to the
// receipt stash. One that the stash cannot take stays with the store.
#pragma once

#include "features/store/iap_module.h"
#include "platform/app_store.h"

class IAPNimbus final : public IAPModule, public StoreListener {
 public:
  static IAPSuccess ResultOf(const StoreProduct& purchased);

  void Initialize(Callback<bool> onCompleted) override;
  std::string GetProductPriceString(std::string_view id) const override;
  double GetProductPrice(std::string_view id) const override;
  std::string GetProductCurrencyCode(std::string_view id) const override;
  void PurchaseItem(int gameID, const std::string& productID, Callback<IAPSuccess> onSuccess,
                    Callback<IAPFailure> onFail) override;

  void OnInitialized() override;
  void OnInitializeFailed(InitializationFailureReason reason) override;
  PurchaseProcessingResult ProcessPurchase(const StoreProduct& purchased) override;
  void OnPurchaseFailed(PurchaseFailureReason reason) override;
  void OnDeferred(const StoreProduct& product) override;

 private:
  const StoreProduct* Find(std::string_view id) const;

  AppStore* m_Controller = nullptr;
  std::string awaitedProduct;
  Callback<bool> handlerInitCompleted;
  Callback<IAPSuccess> callbackIAPSuccess;
  Callback<IAPFailure> callbackIAPFail;
};
