#include "support/payments.h"

#include "features/store/iap_nimbus.h"
#include "features/store/products.h"
#include "standins/server/stand_in_server.h"
#include "standins/server/world.h"
#include "standins/store/stand_in_store.h"

IAPSuccess PaymentFor(const std::string& productID) {
  StoreProduct product{productID, "$1.99", 1.99, "USD", {}};
  product.receipt = StandInStore::WriteReceipt(product);
  return IAPNimbus::ResultOf(product);
}

Receipt CoinReceipt(int cid) {
  const std::string text = PaymentFor(Products::CoinPack(cid))->GetReceipt();
  return Receipt::FromStore(text, cid, ReceiptPurchaseType::COIN).value();
}

UserGameDataContainer& ServerCatalogue() {
  return const_cast<UserGameDataContainer&>(Service<StandInServer>().GetWorld().Catalogue());
}

int OfferFreePackage() {
  constexpr int kId = 900;
  ServerCatalogue().ev_labor_expose_list = {{.pid = kId, .package_type = 4, .coin = 25}};
  return kId;
}
