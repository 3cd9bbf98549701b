/*
 * Sells products without charging and keeps each payment in a ledger file until the listener has
 * taken it. Initialize stocks the products and then connects; InitiatePurchase opens the payment
 * sheet, and a yes leads to Pay, which saves the payment before Report offers it to the listener.
 * An entry answered with Pending stays in the ledger and is offered again the next time Connect
 * runs. The ledger is read from the file at each use, so no copy in memory can go stale.
 */
#include "standins/store/stand_in_store.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/run.h"
#include "engine/strings.h"
#include "engine/timer.h"
#include "features/store/aos_receipt.h"
#include "platform/device.h"
#include "platform/files.h"
#include "standins/store/payment_sheet.h"

namespace {

constexpr const char* kLedgerFile = "stand_in_store.json";

struct Price {
  std::string_view product;
  int cents;
};

constexpr Price kPrices[] = {
    {"fw_coin_60", 199},
    {"fw_coin_110", 299},
    {"fw_coin_230", 499},
    {"fw_coin_500", 999},
    {"fw_coin_1100", 1999},
    {"fw_coin_2200", 3499},
    {"fw_starter_pack", 199},
    {"fw_toy_bundle_pack", 599},
    {"fw_super_bundle_pack", 999},
    {"fw_mega_bundle_pack", 1999},
    {"fw_giant_bundle_pack", 3999},
    {"fw_legendary_bundle_pack", 7999},
};

// The id of any other product ends in its price.
std::optional<int> CentsFor(std::string_view id) {
  const Price* listed = std::ranges::find(kPrices, id, &Price::product);
  // An unlisted "gem_pack_499" costs 499 cents. Without an underscore, rfind gives npos, adding
  // one wraps to 0, and the whole id is parsed.
  return listed != std::end(kPrices) ? listed->cents : ParseInt(id.substr(id.rfind('_') + 1));
}

}  // namespace

void StandInStore::Initialize(StoreListener& newListener,
                              const std::vector<std::string>& productIds,
                              std::string_view /*licenceKey*/) {
  listener = newListener;
  for (const std::string& id : productIds) {
    // An id without a price is left out, and one stocked earlier keeps its first price.
    if (const auto cents = CentsFor(id); cents && !FindProduct(id)) Stock(id, *cents);
  }
  AfterRealTime(&newListener, 0, [this] { Connect(); });
}

void StandInStore::Connect() {
  if (initializationFailure) return listener->OnInitializeFailed(*initializationFailure);
  listener->OnInitialized();
  // The loop walks its own copy of the ledger, so Report may rewrite the file meanwhile.
  for (const Payment& payment : LoadLedger().pending) Report(payment);
}

void StandInStore::Stock(const std::string& id, int cents) {
  // 199 cents become 1.99 and the text "$1.99".
  const double dollars = cents / 100.0;
  products.push_back({id, fmt::format("${:.2f}", dollars), dollars, "USD", {}});
}

const StoreProduct* StandInStore::FindProduct(std::string_view id) const {
  const auto found = std::ranges::find(products, id, &StoreProduct::id);
  return found == products.end() ? nullptr : &*found;
}

void StandInStore::InitiatePurchase(std::string_view id) {
  using enum PurchaseFailureReason;
  const StoreProduct* product = FindProduct(id);
  // A failure set from outside wins over the checks below, even for an unknown product.
  if (purchaseFailure) return Fail(*purchaseFailure);
  if (!product) return Fail(ProductUnavailable);
  if (std::ranges::count(LoadLedger().pending, id, &Payment::product) > 0) {
    return Fail(ExistingPurchasePending);
  }
  // The product is copied because stocking another while the sheet is open can move the vector's
  // elements and leave the pointer dangling.
  PaymentSheet::Show(product->localizedPriceString, {this, [this, wanted = *product](bool agreed) {
                                                       agreed ? Pay(wanted) : Fail(UserCancelled);
                                                     }});
}

void StandInStore::Pay(const StoreProduct& product) {
  // The receipt takes its number from the saved count plus one, so it is written before the count
  // goes up.
  const Payment payment{product.id, WriteReceipt(product)};
  Ledger ledger = LoadLedger();
  ++ledger.payments;
  ledger.pending.push_back(payment);
  // A payment that could not be saved is not reported, so what the listener receives has been in
  // the ledger first.
  if (!SaveLedger(ledger)) return Fail(PurchaseFailureReason::Unknown);
  AfterRealTime(this, reportSeconds, [this, payment] { Report(payment); });
}

void StandInStore::Report(const Payment& payment) {
  const StoreProduct* product = FindProduct(payment.product);
  // A payment for a product not stocked in this run stays in the ledger.
  if (!product || !listener) return;
  StoreProduct purchased = *product;
  purchased.receipt = payment.receipt;
  if (listener->ProcessPurchase(purchased) == PurchaseProcessingResult::Pending) return;
  // Loaded only after the listener returns, since it may have changed the ledger. The receipt, not
  // the product, identifies the entry to remove.
  Ledger ledger = LoadLedger();
  std::erase_if(ledger.pending,
                [&](const Payment& kept) { return kept.receipt == payment.receipt; });
  SaveLedger(ledger);
}

void StandInStore::Fail(PurchaseFailureReason reason) {
  AfterRealTime(this, 0, [this, reason] {
    if (listener) listener->OnPurchaseFailed(reason);
  });
}

std::string StandInStore::WriteReceipt(const StoreProduct& product) {
  // The count keeps the token fresh even where two runs draw the same random numbers.
  const std::string token = fmt::format("{}-{}", PaymentCount() + 1, NewGuid());
  const PayLoadJson purchase{.orderId = "order-" + token,
                             .packageName = "fennelwick",
                             .productId = product.id,
                             .purchaseTime = UnixMilliseconds(),
                             .developerPayload = ToJsonText(DeveloperPayload{}),
                             .purchaseToken = token};
  // A price of 1.99 becomes 1990000 millionths. Rounding is needed because the product of doubles
  // can fall just short of the whole number.
  const SKUDetails details{.productId = product.id,
                           .type = "inapp",
                           .price = product.localizedPriceString,
                           .price_amount_micros = std::llround(product.localizedPrice * 1e6),
                           .price_currency_code = product.isoCurrencyCode,
                           .title = product.id};
  // Each level is JSON text held inside the next, so a reader has to parse the receipt, then its
  // payload, then the purchase.
  const Payload payload{ToJsonText(purchase), EncodeBase64(token), ToJsonText(details)};
  return ToJsonText(NewReceipt{"StandIn", purchase.orderId, ToJsonText(payload)});
}

StandInStore::Ledger StandInStore::LoadLedger() {
  // A file that is absent or unreadable gives an empty ledger with a count of 0.
  return ParseRecord<Ledger>(Service<Files>().Read(kLedgerFile).value_or("")).value_or(Ledger{});
}

bool StandInStore::SaveLedger(const Ledger& ledger) {
  return Service<Files>().Write(kLedgerFile, ToJsonText(ledger));
}
