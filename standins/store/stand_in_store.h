// An app store that charges nothing. It asks on a plain sheet, writes receipts like a real one, and
// keeps a payment in the data folder until the game has taken it. Tests make it fail here.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/record.h"
#include "platform/app_store.h"

class StandInStore final : public AppStore, public Object {
 public:
  void Initialize(StoreListener& newListener, const std::vector<std::string>& productIds,
                  std::string_view licenceKey) override;
  const StoreProduct* FindProduct(std::string_view id) const override;
  void InitiatePurchase(std::string_view id) override;

  void Stock(const std::string& id, int cents);
  // Writes the receipt of a payment that the store knows nothing more of.
  static std::string WriteReceipt(const StoreProduct& product);
  // Payments taken so far, and those of them that the game has not completed.
  static int PaymentCount() { return LoadLedger().payments; }
  static int PendingCount() { return static_cast<int>(LoadLedger().pending.size()); }

  std::optional<InitializationFailureReason> initializationFailure;
  std::optional<PurchaseFailureReason> purchaseFailure;
  // From a payment until the game hears of it.
  float reportSeconds = 0;

 private:
  struct Payment {
    std::string product;
    std::string receipt;
    RECORD_FIELDS(product, receipt)
  };
  struct Ledger {
    int payments = 0;
    std::vector<Payment> pending;
    RECORD_FIELDS(payments, pending)
  };

  static Ledger LoadLedger();
  static bool SaveLedger(const Ledger& ledger);
  void Connect();
  void Pay(const StoreProduct& product);
  void Report(const Payment& payment);
  void Fail(PurchaseFailureReason reason);

  Ref<StoreListener> listener;
  std::vector<StoreProduct> products;
};
