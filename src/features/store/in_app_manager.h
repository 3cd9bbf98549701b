// The one front through which the game sells for money: it knows the store's prices, starts a
// payment and reports how it ended. It does not talk to the game server; checkout.h runs the whole
// road from the button to the goods. It lasts for the run.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/singleton.h"
#include "features/store/iap_module.h"

class InAppManager final : public Singleton<InAppManager> {
 public:
  bool IsReady() const { return isReady; }
  // Connects afresh.
  void Initialize();

  std::string GetProductMoneyString(std::string_view productID) const;
  double GetProductPrice(std::string_view productID) const;
  std::string GetProductCurrencyCode(std::string_view productID) const;

  // `gameID` is the coin id or the package id. Exactly one callback follows, in a later frame.
  void PurchaseItem(int gameID, const std::string& productID, Callback<IAPSuccess> onSuccess,
                    Callback<IAPFailure> onFail);
  void ConsumeItem(const IAPSuccess& result, Callback<std::string> onSuccess = {},
                   Action onFail = {});

 private:
  void OnCreate() override;
  void OnInitializeResult(bool result) { isReady = result; }
  void OnPurchaseItemSuccess(const IAPSuccess& result);
  void OnPurchaseItemFail(const IAPFailure& result);
  void ConsumePreviousItem(const IAPFailure& result);
  void HandlePurchaseFailed(const IAPFailure& result);

  bool isReady = false;
  Callback<IAPSuccess> OnIapSuccessed;
  Callback<IAPFailure> OnIapFailed;
  std::unique_ptr<IAPModule> iapModule;
};
