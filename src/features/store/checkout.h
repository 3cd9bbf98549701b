// The road of every purchase for money: the blocker goes up, the store takes the payment, the
// server grants the goods, and a failure of either ends in the dialog that says so. It runs to its
// end even if the shop that started it has gone.
#pragma once

#include <optional>
#include <string>

#include "core/game_global_data.h"
#include "engine/callback.h"
#include "features/store/iap_fail_popup.h"
#include "features/store/iap_module.h"

namespace Checkout {

enum class Kind { Coins, SaleCoins, Package };

struct Order {
  Kind kind = Kind::Coins;
  int id = 0;  // The coin id or the package id.
  std::string productID;
  // The store has been paid, and the server is asked next.
  Callback<IAPSuccess> onPaid = {};
  // The blocker is down, and coins and items have arrived.
  Callback<IAPSuccess> onGranted = {};
  // The store has not been paid.
  Action onDeclined = {};
  // For a package that is sold only once. An earlier payment that the server has not confirmed is
  // sent again in place of a new one, and this runs in place of the others when it is granted.
  Action onRecovered = {};
};

void Pay(Order order);
// Ends a purchase or a claim with the dialog that says whose fault it was.
void Fail(IAPFailPopup::FailType type);
// A shop asks this first when the back key is pressed: a purchase under way swallows the key, and
// the dialog of a failed one closes with it.
bool TakeBackKey();

// How a row of a coin shop is known to the analytics.
struct Listing {
  GameGlobalData::eProductType type = GameGlobalData::eProductType::COIN_PACK;
  std::optional<int> listIndex = {};
  bool isReported = true;
};

// Pay for a row of a coin shop, which also keeps the analytics record, hands out a package's
// unlimited lives, and flies the coins from `effectStartPos` to their counter.
void BuyListed(Kind kind, int id, const Listing& listing, Node& effectStartPos);

// Replaces the analytics record of the purchase under way.
void SetPurchaseCoinInfo(int coins, int cents, int position, bool isSale);
void SetStep(const char* step);
// "1.99", "2.5", "5" and ".99".
std::string DollarText(int cents);

}  // namespace Checkout
