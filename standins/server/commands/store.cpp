// What money can buy, and what is given away beside it. Each receipt and each claim is good once.
#include <algorithm>

#include "features/store/aos_receipt.h"
#include "features/store/products.h"
#include "features/store/receipt_stash.h"
#include "platform/http_client.h"
#include "standins/server/call.h"
#include "standins/server/offers.h"

namespace {

using enum RestoreErrorType;

// Sells coin packs and packages against store receipts, and hands out free packages. A purchase
// looks up the offer, works out which product the receipt must name, passes TakePayment, and only
// then is credited, so a refusal at any step pays nothing. Receipts are remembered by purchase
// token in a record shared by all players, free packages by their pid. Refusals about receipts and
// repeated claims carry a RestoreErrorType as their number.
[[noreturn]] void Refuse(const char* reason, RestoreErrorType code) {
  throw Refusal(reason, static_cast<int>(code));
}

// `product` is what the receipt must be for.
void TakePayment(Call& call, const std::string& product, int cents) {
  UserInfo_Jons& player = call.Player();
  const auto escaped = call.Param<std::string>("signed_data", "");
  if (escaped.empty() || call.Param<std::string>("signature", "").empty()) {
    Refuse("no receipt", SERVER_EMPTY_RECEIPT);
  }
  // The prefix turns the bare value into a form with one field, so that DecodeForm undoes the
  // escaping and the first field's value is the receipt's JSON.
  const auto purchase = ParseRecord<PayLoadJson>(DecodeForm("data=" + escaped).front().second);
  if (!purchase || purchase->purchaseToken.empty() || purchase->productId != product) {
    Refuse("not a receipt for this", SERVER_VALIDATE_FAIL);
  }
  // A stored entry has two strings, so any size above 0 means that the token has been used, by
  // this player or another.
  if (call.world.LoadShared<std::vector<std::string>>("receipts", purchase->purchaseToken).size() >
      0) {
    Refuse("receipt seen before", SERVER_DUPLICATED_RECEIPT);
  }
  call.world.SaveShared("receipts", purchase->purchaseToken,
                        std::vector{player.br_uid, purchase->productId});

  // The level is noted only as the count goes from 0 to 1, and later purchases leave it alone.
  if (++player.pay_count == 1) player.first_pay_level = player.game_level;
  player.pay_price += cents;
}

template <class Offer>
void BuyCoinsFrom(Call& call, const std::vector<Offer>& offers, bool isSale) {
  // Works for both lists, whose types need only a cid, a price and a coin count. The sale flag
  // changes the product asked for, so a receipt for the plain pack does not buy the sale one.
  const auto offer = std::ranges::find(offers, call.Param<int>("cid"), &Offer::cid);
  if (offer == offers.end()) throw Refusal("no such coin pack");
  TakePayment(call, Products::CoinPack(offer->cid, isSale), offer->price);
  call.Player().coin += offer->coin;
}

void BuyCoins(Call& call) { BuyCoinsFrom(call, call.world.Catalogue().coinList, false); }
void BuySaleCoins(Call& call) { BuyCoinsFrom(call, call.world.Catalogue().coinSaleList, true); }

const PackageList_Json& NamedPackage(Call& call) {
  const PackageList_Json* package = call.world.Catalogue().FindPackage(call.Param<int>("pid"));
  if (!package) throw Refusal("no such package");
  return *package;
}

// Whatever runs for a time is the device's to keep.
void Grant(Call& call, const PackageList_Json& package) {
  UserInfo_Jons& player = call.Player();
  player.coin += package.coin;
  for (const RewardSlot slot : package.Contents()) {
    // Coins and medals among the contents are added here, the coins on top of the package's own.
    if (slot.id == Products::kBonusCoins) player.coin += slot.count;
    if (slot.id == Products::kMedals) player.league_honor_point += slot.count;
  }
  GrantItems(call, package.Contents());
  // Paid packages are noted too, under the same pid that ClaimFreePackage asks about.
  NoteTaken(call, package.pid);
}

// The order decides: the starter pack goes by its id, then the first name that is not empty wins.
// The last candidate goes by price instead of pid, so it is reached only when the others have no
// name.
std::string ProductOf(const PackageList_Json& package) {
  if (package.pid == Products::kStarterPackId) return Products::kStarterPack;
  for (const std::string& product :
       {Products::Bundle(package.pid), Products::SalePackage(package.pid),
        Products::PiggyBank(package.pid - Products::kPiggyBankIdOffset),
        Products::Exclusive(package.price)}) {
    if (!product.empty()) return product;
  }
  throw Refusal("not for sale");
}

void BuyPackage(Call& call) {
  const PackageList_Json& package = NamedPackage(call);
  // The product is worked out before TakePayment runs, so a package that is not for sale does not
  // use up the receipt.
  TakePayment(call, ProductOf(package), package.price);
  Grant(call, package);
}

// A repeated claim is answered as a repeated receipt is.
void ClaimFreePackage(Call& call) {
  const PackageList_Json& package = NamedPackage(call);
  // Both must be 0. This keeps a priced package from being claimed here without a receipt.
  if (package.coin != 0 || package.price != 0) throw Refusal("not free");
  if (IsTaken(call, package.pid)) Refuse("claimed before", SERVER_DUPLICATED_RECEIPT);
  Grant(call, package);
}

void GetCoinSale(Call& call) {
  const UserGameDataContainer& catalogue = call.world.Catalogue();
  call.answer["result"] =
      ToJson(CoinSaleResult_Json{catalogue.coinSaleList, catalogue.coinSaleInfo});
}

}  // namespace

// Two commands share ClaimFreePackage, so a package claimed under one name counts as claimed under
// the other.
void AddStoreCommands(CommandTable& table) {
  table.handlers.insert({
      {"buy_coin", BuyCoins},
      {"buy_coin_sale", BuySaleCoins},
      {"buy_package", BuyPackage},
      {"buy_labor_package", ClaimFreePackage},
      {"get_coin_sale", GetCoinSale},
      {"set_ev_optimove_bonus", ClaimFreePackage},
  });
}
