// Buying or claiming what is on offer only once: a piggy bank, a package of the event sale or a
// targeted offer. However a run ends on the way, the goods arrive once and the offer is struck off.
#pragma once

#include <string>

#include "core/game_global_data.h"
#include "engine/callback.h"

struct PackageList_Json;

namespace OfferCheckout {

struct Purchase {
  std::string productID;
  // How the analytics know it.
  GameGlobalData::eProductType type = GameGlobalData::eProductType::EXCLUSIVE_PACK;
  bool isSale = true;
  // The analytics record of the purchase is still there for it.
  Action onGranted = {};
  Action onDeclined = {};
};

void Buy(const PackageList_Json& package, const Purchase& purchase);

enum class Gift { SalePackage, Bonus };

// A claim has no receipt, so it is written down until the server has answered it.
void Claim(Gift gift, const PackageList_Json& package, Action onGranted, Action onFailed);
// The server has refused it.
void ForgetClaim(int pid);
// Repeats the claims that an earlier run left unanswered.
void ResumeClaims();

// The server has granted that package, just now or in an earlier run.
void StrikeOff(int pid);

// Starts the analytics record of a purchase or a claim.
void BeginReport(const PackageList_Json& package, const Purchase& purchase);

// "USD 3.99". There is no full price unless it is the higher one.
struct Prices {
  std::string original;
  std::string sale;
};
Prices PricesOf(const std::string& productID, int discountPercent);

}  // namespace OfferCheckout
