// What the game asks of an app store: prices, and payment for consumable products. Every answer
// comes in a later frame.
//
// The store keeps a paid purchase until the listener calls it complete, and until then reports it
// again after every initialisation.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

struct StoreProduct {
  std::string id;
  std::string localizedPriceString;
  double localizedPrice = 0;
  std::string isoCurrencyCode;
  // Only of a purchase that is being reported.
  std::string receipt;
};

enum class InitializationFailureReason { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

enum class PurchaseFailureReason {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown,
};

enum class PurchaseProcessingResult { Complete, Pending };

class StoreListener : public Object {
 public:
  virtual void OnInitialized() = 0;
  virtual void OnInitializeFailed(InitializationFailureReason reason) = 0;
  virtual PurchaseProcessingResult ProcessPurchase(const StoreProduct& purchased) = 0;
  virtual void OnPurchaseFailed(PurchaseFailureReason reason) = 0;
  // Somebody else must first agree to the payment.
  virtual void OnDeferred(const StoreProduct& product) = 0;
};

class AppStore {
 public:
  virtual ~AppStore() = default;

  // Replaces any earlier listener. The store checks its receipts with the licence key.
  virtual void Initialize(StoreListener& listener, const std::vector<std::string>& productIds,
                          std::string_view licenceKey) = 0;
  // Null for a product that the store does not sell.
  virtual const StoreProduct* FindProduct(std::string_view id) const = 0;
  virtual void InitiatePurchase(std::string_view id) = 0;
};
