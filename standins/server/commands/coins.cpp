// What coins can buy.
#include <algorithm>

#include "standins/server/call.h"

namespace {

constexpr std::size_t kRememberedPurchases = 50;

// The game repeats a message whose answer it did not get. The hash tells a repeat from a new wish.
bool IsRepeat(Call& call) {
  const auto hash = call.Param<std::string>("hash");
  if (hash.empty()) throw Refusal("bad hash");
  auto seen = call.Load<std::vector<std::string>>("purchases");
  const bool isRepeat = std::ranges::find(seen, hash) != seen.end();
  call.answer["result_code"] = isRepeat ? "0" : "1";
  if (isRepeat) return true;
  if (seen.size() >= kRememberedPurchases) seen.erase(seen.begin());
  seen.push_back(hash);
  call.Save("purchases", seen);
  return false;
}

void BuyItem(Call& call) {
  if (IsRepeat(call)) return;
  const ItemList_Json* item = call.world.Catalogue().FindCatalogueItem(call.Param<int>("iid"));
  const int bundle = call.Param<int>("bundle_id");
  if (!item || bundle < 1 || bundle > 3) throw Refusal("no such bundle");
  const int prices[] = {item->bundle_1_price, item->bundle_2_price, item->bundle_3_price};
  const int counts[] = {item->bundle_1_cnt, item->bundle_2_cnt, item->bundle_3_cnt};
  call.Charge(prices[bundle - 1]);
  // The extra moves are used on the spot.
  if (item->iid != ItemId::kMovePack) call.Player().AddItem(item->iid, counts[bundle - 1]);
}

// Lives are kept on the device, so there is only the price to take.
void BuyLives(Call& call) {
  if (IsRepeat(call)) return;
  const auto& offers = call.world.Catalogue().lifeList;
  const auto offer = std::ranges::find(offers, call.Param<int>("iid"), &LifList_json::iid);
  if (offer == offers.end()) throw Refusal("no such offer");
  call.Charge(offer->price);
}

}  // namespace

void AddCoinCommands(CommandTable& table) {
  table.handlers.insert({{"item_buy", BuyItem}, {"life_buy", BuyLives}});
}
