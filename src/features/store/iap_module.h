// The wrapper round one app store, and the results in which a purchase ends. IAPModule's own
// answers are those of a store that is not there; IAPNimbus is the one that the game uses.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/callback.h"

class IAPSuccessResult {
 public:
  virtual ~IAPSuccessResult() = default;

  // The store wants it consumed before the server may see it.
  virtual bool IsConsumeableItem() const = 0;
  virtual std::string GetReceipt() const = 0;
  virtual std::string GetIsoCurrencyCode() const = 0;
  virtual double GetLocalizedPrice() const = 0;
  virtual std::string GetProductID() const = 0;
  virtual std::string GetStoreID() const = 0;
  virtual void SetConsumeID(const std::string& consumeID) = 0;
};

class IAPFailResult {
 public:
  virtual ~IAPFailResult() = default;

  // An earlier purchase of the product stands in the way.
  virtual bool IsNeedToConsume() const = 0;
  virtual std::string GetReason() const = 0;
  virtual int GetID() const = 0;
  virtual std::string GetProductID() const = 0;
  virtual std::string GetStoreID() const = 0;
};

using IAPSuccess = std::shared_ptr<IAPSuccessResult>;
using IAPFailure = std::shared_ptr<IAPFailResult>;

class IAPModule {
 public:
  static constexpr const char* kNoPrice = "none";

  virtual ~IAPModule() = default;

  virtual void Initialize(Callback<bool> onCompleted) { onCompleted(true); }
  virtual std::string GetProductPriceString(std::string_view /*id*/) const { return kNoPrice; }
  virtual double GetProductPrice(std::string_view /*id*/) const { return 0; }
  virtual std::string GetProductCurrencyCode(std::string_view /*id*/) const { return {}; }
  // It has no default, since no purchase can succeed without a store.
  virtual void PurchaseItem(int gameID, const std::string& productID,
                            Callback<IAPSuccess> onSuccess, Callback<IAPFailure> onFail) = 0;
  virtual void ConsumeItem(const std::string& /*storeID*/, Callback<std::string> onSuccess,
                           Action /*onFail*/) {
    onSuccess({});
  }
};
