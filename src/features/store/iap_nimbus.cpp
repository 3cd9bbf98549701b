/*
 * Hands purchases to the app store and turns its listener calls into the result types of
 * IAPModule. `m_Controller` stays null until OnInitialized, so price queries and PurchaseItem have
 * an answer of their own for that time. PurchaseItem keeps one product id and one pair of
 * callbacks; ProcessPurchase or OnPurchaseFailed later calls one of the pair and empties both. A
 * payment that matches no waiting purchase goes to the receipt stash.
 */
#include "features/store/iap_nimbus.h"

#include <array>

#include "engine/run.h"
#include "engine/timer.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "platform/configuration.h"

namespace {

// Shown for an id that the connected store does not know, while kNoPrice means that there is no
// connection yet.
constexpr const char* kNotForSale = "-";

// Holds its own copy of the product, so the result can outlive the store's call that delivered it.
class NimbusIAPSuccessInfo final : public IAPSuccessResult {
 public:
  explicit NimbusIAPSuccessInfo(StoreProduct args) : args(std::move(args)) {}

  bool IsConsumeableItem() const override { return false; }
  std::string GetReceipt() const override { return args.receipt; }
  std::string GetIsoCurrencyCode() const override { return args.isoCurrencyCode; }
  double GetLocalizedPrice() const override { return args.localizedPrice; }
  std::string GetProductID() const override { return args.id; }
  std::string GetStoreID() const override { return args.id; }
  void SetConsumeID(const std::string& /*consumeID*/) override {}

 private:
  StoreProduct args;
};

class NimbusIAPFailInfo final : public IAPFailResult {
 public:
  explicit NimbusIAPFailInfo(PurchaseFailureReason reason) : reason(reason) {}

  bool IsNeedToConsume() const override { return false; }
  // The names must keep the order of PurchaseFailureReason, as the reason's number is the index.
  // at() throws for a reason beyond the list.
  std::string GetReason() const override {
    constexpr std::array kNames{"PurchasingUnavailable", "ExistingPurchasePending",
                                "ProductUnavailable",    "SignatureInvalid",
                                "UserCancelled",         "PaymentDeclined",
                                "DuplicateTransaction",  "Unknown"};
    return kNames.at(static_cast<std::size_t>(reason));
  }
  int GetID() const override { return -1; }
  std::string GetProductID() const override { return {}; }
  std::string GetStoreID() const override { return {}; }

 private:
  PurchaseFailureReason reason;
};

}  // namespace

IAPSuccess IAPNimbus::ResultOf(const StoreProduct& purchased) {
  return std::make_shared<NimbusIAPSuccessInfo>(purchased);
}

// The callback is stored before the store is asked to connect, so it is in place however soon the
// answer comes.
void IAPNimbus::Initialize(Callback<bool> onCompleted) {
  handlerInitCompleted = std::move(onCompleted);
  Service<AppStore>().Initialize(*this, Products::All(), Service<Configuration>().storeLicenceKey);
}

void IAPNimbus::OnInitialized() {
  m_Controller = &Service<AppStore>();
  handlerInitCompleted(true);
}

void IAPNimbus::OnInitializeFailed(InitializationFailureReason reason) {
  LogInfo("Billing failed to initialize!");
  switch (reason) {
    case InitializationFailureReason::PurchasingUnavailable:
      LogInfo("Billing disabled!");
      break;
    case InitializationFailureReason::NoProductsAvailable:
      LogInfo("No products available for purchase!");
      break;
    case InitializationFailureReason::AppNotKnown:
      LogError("Is your App correctly uploaded on the relevant publisher console?");
      break;
  }
  handlerInitCompleted(false);
}

const StoreProduct* IAPNimbus::Find(std::string_view id) const {
  return m_Controller ? m_Controller->FindProduct(id) : nullptr;
}

std::string IAPNimbus::GetProductPriceString(std::string_view id) const {
  if (!m_Controller) return kNoPrice;
  const StoreProduct* product = Find(id);
  return product ? product->localizedPriceString : kNotForSale;
}

double IAPNimbus::GetProductPrice(std::string_view id) const {
  const StoreProduct* product = Find(id);
  return product ? product->localizedPrice : 0;
}

std::string IAPNimbus::GetProductCurrencyCode(std::string_view id) const {
  const StoreProduct* product = Find(id);
  return product ? product->isoCurrencyCode : "";
}

void IAPNimbus::PurchaseItem(int /*gameID*/, const std::string& productID,
                             Callback<IAPSuccess> onSuccess, Callback<IAPFailure> onFail) {
  // The failure is reported through a timer, not from within this call, because InAppManager
  // promises its callers an answer in a later frame. The waiting purchase, if there is one, is not
  // touched.
  if (!m_Controller) {
    AfterRealTime(WholeRun(), 0, [onFail] {
      onFail(std::make_shared<NimbusIAPFailInfo>(PurchaseFailureReason::PurchasingUnavailable));
    });
    return;
  }
  // The id and both callbacks must be set before the payment starts, since ProcessPurchase
  // compares against them.
  awaitedProduct = productID;
  callbackIAPSuccess = std::move(onSuccess);
  callbackIAPFail = std::move(onFail);
  m_Controller->InitiatePurchase(productID);
}

PurchaseProcessingResult IAPNimbus::ProcessPurchase(const StoreProduct& purchased) {
  using enum PurchaseProcessingResult;
  // If "a" is awaited and "b" arrives, "b" goes to the stash and the callbacks go on waiting for
  // "a". The same happens to a second delivery of "a", as the first has emptied the callback.
  // Pending is the answer when the stash does not adopt the payment.
  if (!callbackIAPSuccess || purchased.id != awaitedProduct) {
    return ReceiptStash::Instance()->Adopt(NimbusIAPSuccessInfo(purchased)) ? Complete : Pending;
  }
  callbackIAPFail = {};
  // The member is emptied before the call, so a callback that starts another purchase does not
  // have its new callback wiped afterwards.
  std::exchange(callbackIAPSuccess, {})(ResultOf(purchased));
  return Complete;
}

void IAPNimbus::OnPurchaseFailed(PurchaseFailureReason reason) {
  callbackIAPSuccess = {};
  std::exchange(callbackIAPFail, {})(std::make_shared<NimbusIAPFailInfo>(reason));
}

// The callbacks stay in place, as a deferred purchase has neither succeeded nor failed yet.
void IAPNimbus::OnDeferred(const StoreProduct& product) {
  LogInfo("Purchase deferred: {}", product.id);
}
