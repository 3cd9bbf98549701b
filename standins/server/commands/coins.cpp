// What coins can buy.
#include <algorithm>

#include "standins/server/call.h"

namespace {

void BuyItem(Call& call) {
  if (call.IsRepeatedPurchase()) return;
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
  if (call.IsRepeatedPurchase()) return;
  const auto& offers = call.world.Catalogue().lifeList;
  const auto offer = std::ranges::find(offers, call.Param<int>("iid"), &LifList_json::iid);
  if (offer == offers.end()) throw Refusal("no such offer");
  call.Charge(offer->price);
}

}  // namespace

void AddCoinCommands(CommandTable& table) {
  table.handlers.insert({{"item_buy", BuyItem}, {"life_buy", BuyLives}});
}
