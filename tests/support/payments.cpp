#include "support/payments.h"

#include "features/store/iap_nimbus.h"
#include "features/store/products.h"
#include "standins/store/stand_in_store.h"
#include "support/game.h"
#include "support/server_world.h"

IAPSuccess PaymentFor(const std::string& productID) {
  StoreProduct product{productID, "$1.99", 1.99, "USD", {}};
  // The receipt is written from the product itself, so the other fields have to be filled in
  // before it.
  product.receipt = StandInStore::WriteReceipt(product);
  return IAPNimbus::ResultOf(product);
}

Receipt CoinReceipt(int cid) {
  const std::string text = PaymentFor(Products::CoinPack(cid))->GetReceipt();
  return Receipt::FromStore(text, cid, ReceiptPurchaseType::COIN).value();
}

Game& PayFor(Game& game, std::string_view button) {
  return game.Tap(button).Step(2).Tap("PaymentSheet/Button_Buy").Run(0.3);
}

// The server hands out its catalogue as const; the cast lets a test change that very object, not a
// copy.
UserGameDataContainer& ServerCatalogue() {
  return const_cast<UserGameDataContainer&>(ServerWorld().Catalogue());
}

int OfferFreePackage() {
  constexpr int kId = 900;
  // Replaces the whole list, so this package is the only one left in it.
  ServerCatalogue().ev_labor_expose_list = {
      {.pid = kId, .bundle_1_id = Products::kBonusCoins, .bundle_1_cnt = 25}};
  return kId;
}
