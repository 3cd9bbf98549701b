// Buying items, moves and lives with coins. Nothing is granted here that the server has not
// confirmed, and each purchase carries a hash so that a repeated message is charged once.
#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/event_types.h"
#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "features/store/lives/life_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "net/unanswered_play.h"
#include "platform/device.h"

namespace {

using enum COIN_CONSUME_SUBCATEGORY;
using Purchase = UnansweredPlay::Purchase;

constexpr int kLifeRefill = 1;
constexpr int kItemsInBundle[] = {1, 5, 10};
// Marks goods that have no slot in the history of in-game items.
constexpr int kStartBooster = -1;

struct Goods {
  int iid;
  const char* reportName;
  const char* packName;
  COIN_CONSUME_SUBCATEGORY subcategory;
  int historySlot;
};

constexpr Goods kGoods[] = {
    {ItemId::kPunchGun, "Punch gun", "Punch-gun", PUNCH_GUN, 0},
    {ItemId::kSandShovel, "Sand shovel", "Sand-Shovel", SAND_SHOVEL, 1},
    {ItemId::kCrossDart, "Cross dart", "Cross-dart", CROSS_DART, 2},
    {ItemId::kNetGun, "Net gun", "Net-Gun", NET_GUN, 3},
    {ItemId::kScissors, "Scissors", "Scissors", SCISSORS, 4},
    {ItemId::kUfo, "Start Ufo", "Special UFO", SPECIAL_UFO, kStartBooster},
    {ItemId::kTurtle, "Start Turtle", "Special Turtle", SPECIAL_TURTLE, kStartBooster},
    {ItemId::kThreeMoves, "Start Plus3", "Special 3Move", SPECIAL_MOVE_PLUS_3, kStartBooster},
};

// Bundle ids count from 1, so bundle 2 reads index 1 and holds 5 items. Check this before indexing
// kItemsInBundle.
bool IsBundle(int bundleId) { return bundleId >= 1 && bundleId <= std::ssize(kItemsInBundle); }

// A move pack is reported both as bought and as used. The history then files it under the treasure
// level or the normal one, whichever is being played.
void RecordMovePack(int coinsSpent) {
  auto& globals = Globals();
  FacebookManager::SendAppEventItemSpend("OutOfMove plus 5");
  ++globals.move5ItemCount;
  globals.AddItemUseHistory(GameGlobalData::ITEM_USE_HISTORY_TYPE::MOVE_PACK);

  FacebookManager::SendAppEventConsumeCoin(coinsSpent, "Move+", "Move+ Pack : 5 Moves(1)",
                                           MOVE_PLUS);
  FacebookManager::SendAppEventItemBuy("OutOfMove Plus5");
  FacebookManager::SendAppEventMovePurchase();
  LocalDataManager::UpdateBuyingMove5History(
      globals.isTreauseLevel ? globals.NowPlayTreasureLevel : globals.NowPlayLevel,
      globals.isTreauseLevel);
}

void RecordItems(int iid, int bundleId, int coinsSpent) {
  const auto* goods = std::ranges::find(kGoods, iid, &Goods::iid);
  // An item that is not in the table has been bought all the same; it is only left out of the
  // reports.
  if (goods == std::end(kGoods)) return;
  const bool isBooster = goods->historySlot == kStartBooster;
  FacebookManager::SendAppEventItemBuy(goods->reportName);
  if (!isBooster) NetworkManager::Instance()->SaveIngameItemPurchase(goods->historySlot, bundleId);
  // An unknown bundle has already entered the history, where it counts as one item, but its coins
  // are not reported since the size of the pack is unknown.
  if (!IsBundle(bundleId)) return;
  const std::string pack = fmt::format("{} Pack {} : {} Items({})", goods->packName, bundleId,
                                       kItemsInBundle[bundleId - 1], iid);
  FacebookManager::SendAppEventConsumeCoin(coinsSpent, isBooster ? "Booster" : "In-Game Item", pack,
                                           goods->subcategory);
}

}  // namespace

void NetworkManager::ItemBuy(int iid, int bundleId, std::string_view buyType, Action onBought,
                             Action onFailed) {
  const bool isMovePack = iid == ItemId::kMovePack;
  Command command("item_buy");
  // Asked before KeptHashOf, so that the answer concerns an earlier attempt. Only move packs reuse
  // a kept hash here; every other item gets a new one for each call.
  command.Again(isMovePack && UnansweredPlay::IsKept(Purchase::Moves));
  itemBuyHash = isMovePack ? UnansweredPlay::KeptHashOf(Purchase::Moves) : NewGuid();
  command.Set("iid", iid).Set("bundle_id", bundleId).Set("buy_type", buyType);
  // This relies on the numeric order of the item ids, so a new id placed between these two would
  // also send the field.
  if (iid >= ItemId::kPunchGun && iid <= ItemId::kNetGun) {
    command.Set("crystal", Globals().isChallenge ? "1" : "0");
  }
  // Outside a level NowPlayLevel is 0, and the player's own progress is sent instead.
  const int level = Globals().NowPlayLevel != 0 ? Globals().NowPlayLevel : userInfo()->game_level;
  // The two riders bring back the new balance and stock with the answer. SpendCoins needs the
  // first of them to work out what was spent.
  command.Set("hash", itemBuyHash).Set("gid", level).Then("user_info").Then("user_item");

  const auto spent = [=](int coins) {
    isMovePack ? RecordMovePack(coins) : RecordItems(iid, bundleId, coins);
    onBought();
  };
  // itemBuyHash is passed by reference, because SpendCoins clears the member itself when the
  // purchase ends.
  SpendCoins(command, itemBuyHash, "8888_ITEM_BUY", {this, spent}, std::move(onFailed));
}

void NetworkManager::SendLifeBuy(Action onBought, Action onFailed) {
  Command command("life_buy");
  command.Again(UnansweredPlay::IsKept(Purchase::Lives));
  heartBuyHash = UnansweredPlay::KeptHashOf(Purchase::Lives);
  command.Set("iid", kLifeRefill).Set("hash", heartBuyHash).Then("user_info");
  const auto spent = [onBought](int coins) {
    FacebookManager::SendAppEventConsumeCoin(coins, "Life", "Life Pack : 5 Lives Items(10)", LIFE);
    // The lives are refilled before onBought runs, so that the caller already finds them there.
    LifeManager::Instance()->AddLifeMax();
    onBought();
  };
  SpendCoins(command, heartBuyHash, "8888_Life_BUY", {this, spent}, std::move(onFailed));
}

// Sends a purchase and sorts its answer. `hash` must be a member that outlives the request, since
// the callbacks keep a reference to it; while it is not empty, a purchase is waiting. A lost
// connection clears it but does not forget the kept hash, so the next attempt at moves or lives
// can repeat the same one and is not charged twice.
void NetworkManager::SpendCoins(const Command& command, std::string& hash, std::string_view label,
                                Callback<int> onSpent, Action onFailed) {
  const auto failed = [&hash, onFailed] {
    hash.clear();
    onFailed();
  };
  // The balance is copied before sending, since ApplyRiders overwrites the player's record.
  const auto answered = [=, this, &hash, balance = userInfo()->coin](const Reply& reply) {
    // The server has seen this hash before, and no purchase is waiting for it.
    const bool isEcho = hash.empty() && reply.Get(0, "result_code", -1) == 0;
    // Success and refusal are both final answers, so the kept hash has done its work. This must
    // precede the clearing of `hash`, which would leave nothing to forget by.
    if (reply.Succeeded() || reply.IsRefused()) UnansweredPlay::ForgetKeptHash(hash);
    // Also after a refusal, which may mean that the device shows more coins than there are.
    ApplyRiders(reply);
    // An echo takes the failure path, so that one purchase never hands out its goods twice.
    if (!reply.Succeeded() || isEcho) return failed();
    // Cleared before the callback, which may start another purchase and put a new hash into the
    // same member.
    hash.clear();
    // The cost is the drop in the balance: 100 coins before and 70 after report 30.
    onSpent(balance - userInfo()->coin);
  };
  SendAndWait(command, {this, answered}, {this, failed}, label);
}

void NetworkManager::RenewStock() {
  const auto answered = [this](const Reply& reply) {
    // The results come in the order of the commands below, user_info first and user_item second;
    // keep the two in step.
    UserInfoHandler(reply.Result(0));
    UserItemHandler(reply.Result(1));
  };
  Send(Command("user_info").Then("user_item"), {this, answered});
}

void NetworkManager::SaveIngameItemPurchase(int index, int bundleID) {
  // A bundle id outside the table is recorded as a single item.
  LocalDataManager::UpdateInGameItemPurchaseHistory(
      Globals().NowPlayLevel, index, IsBundle(bundleID) ? kItemsInBundle[bundleID - 1] : 1);
}
