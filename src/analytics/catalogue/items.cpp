// The use and the purchase of boosters, in-level items and move packs.

#include <algorithm>
#include <numeric>
#include <span>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "core/local_data_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"

using namespace EventFacts;

namespace {

// Reports items and boosters as they are used, spent or bought, and the counts saved for a level.
// Small helpers build the rows that several events share, and each sender adds its own and calls
// SendAppEvent. The history senders go through SendHistory, which decides whether there is
// anything worth sending. Keys and saved counts are paired by position alone, so the order of each
// key list must follow that of the stored counts. Stock and coins are read at the moment of
// sending, so it matters whether a sender is called before or after the player's record changes.
constexpr std::string_view kBoosterKeys[] = {"PLUS3", "UFO", "TURTLE"};
// Adding a key here without a matching saved count would silence both in-game item histories,
// because SendHistory refuses lists of different length.
constexpr std::string_view kItemKeys[] = {"PUNCHGUN", "SHOVEL", "CROSSDART", "NETGUN", "SCISSORS"};

// The treasure hunt is not told apart here; SendAppEventItemSpend tests for it before asking.
const char* Challenge() {
  return Globals().isChallenge ? "Crystal trophy challenge" : "Gold trophy challenge";
}

EventParams Buyer() { return {DevicePlatform(), PLAYER_VIP_TIER, PLAYER_LOGGED_IN_AS}; }

// The price is passed in because the two callers treat an unknown price differently.
EventParams ItemUse(std::string_view itemString, int price) {
  return {{"ITEM_TYPE", itemString}, StoredUid(), {"ITEM_PRICE_IN_COIN", price}, Buyer()};
}

EventParams ItemPurchase(std::string_view itemString) {
  return {StoredUid(),
          {"LEVEL_INFO", Globals().NowPlayLevel},
          {"WHEN", Challenge()},
          {"ITEM_ID", itemString}};
}

// One running buff of the two is enough for "YES".
EventParams TimedBuff() {
  return {{"IS_TIMED_BUFF_APPLIED", UpperYesNo(Lives().isTurtleBuff || Lives().isUFOBuff)}};
}

// Boosters that a running buff gave for free are not counted.
int BoostersSpent() {
  // With a turtle buff running and one each of turtle, UFO and three moves used, this gives 0 + 1
  // + 1 = 2. The three moves have no buff to exempt them.
  const auto& game = Globals();
  return (Lives().isTurtleBuff ? 0 : game.quest_turtle_use) +
         (Lives().isUFOBuff ? 0 : game.quest_ufo_use) + game.quest_3move_use;
}

// A history that is damaged, or holds nothing but zeros, is not reported.
void SendHistory(std::string_view name, int level, EventParams params,
                 std::span<const std::string_view> keys, std::span<const int> counts) {
  // Both lists are read with the same index below, so a history with a count too few or too many
  // is dropped whole, not sent in part.
  if (counts.size() != keys.size()) return;
  // This also holds for an empty list.
  if (std::ranges::all_of(counts, [](int count) { return count == 0; })) return;
  for (size_t i = 0; i < keys.size(); ++i) params.Set(keys[i], counts[i]);
  // Counts of 2, 0, 1, 0 and 0 give a SUM of 3. The zeros are still sent under their own keys.
  params.Add({{"SUM", std::reduce(counts.begin(), counts.end())},
              IS_PARTY_TIME,
              {"IS_HARD_LEVEL", int{IsHardLevel(level)}}});
  FacebookManager::SendAppEvent(name, 0, params);
}

// Item histories carry the stage as well as the level; the booster history carries the level only.
void SendItemHistory(std::string_view name, int level, std::span<const int> counts) {
  SendHistory(name, level, {{"LEVEL_NUMBER", level}, {"STAGE_NUMBER", StageOf(level)}}, kItemKeys,
              counts);
}

}  // namespace

void FacebookManager::SendAppEventItemUSED(Text itemString, int itemId) {
  const std::optional<int> price = Price(itemId);
  // An item without a known price sends nothing, since the price is also the value to sum.
  // SendAppEventBoosterUSED sends such an event with 0 instead.
  if (!price) return;
  const auto game = GameManager::Existing();
  const auto moves = MoveManager::Existing();
  // The stock is expected to include the item still, so one is taken off here: 3 in stock is
  // reported as 2. The lower bound keeps an empty stock at 0 instead of -1.
  SendAppEvent("ITEM_INGAME_USED_M", *price,
               {ItemUse(itemString, *price),
                Place(),
                IS_PARTY_TIME,
                {"NUMBER_OF_THIS_ITEM_AFTER_USED", std::max(0, Stock(itemId) - 1)},
                {"NUMBER_OF_ITEMS_ALREADY_USED", InLevelItemsUsed()},
                TimedBuff(),
                LivesOrText100(),
                {"NUMBER_OF_MOVES_GIVEN", game ? game->givenMoveCount : 0},
                {"NUMBER_OF_MOVES_LEFT", moves ? moves->moveCount : 0}});
}

// The stock is reported as it stands, with nothing taken off as for in-level items, so the booster
// must have left the stock before this is called.
void FacebookManager::SendAppEventBoosterUSED(Text itemString, int itemId) {
  const int price = Price(itemId).value_or(0);
  SendAppEvent("BOOSTER_USED_M", price,
               {ItemUse(itemString, price),
                InLevel({WHERE, LEVEL_PLAY_TYPE, LEVEL_NUMBER, STAGE_NUMBER}),
                IS_PARTY_TIME,
                {"NUMBER_OF_THIS_ITEM_AFTER_USED", Stock(itemId)},
                TimedBuff(),
                LivesOrText100()});
}

void FacebookManager::SendAppEventItemSpend(Text itemString) {
  const bool isTreasure = Globals().isTreauseLevel;
  // The texts must match exactly, capitals included; any other item string reads "NO".
  const bool isAdBooster =
      itemString == "Start Boomerang" || itemString == "Start Rocket" || itemString == "Start Tnt";
  // During a treasure hunt the map level is still sent as LEVEL_INFO, and the treasure level is
  // added in a row of its own.
  SendAppEvent("ITEM_SPEND_M_1", 0,
               {{"PLAYER_BRUID", LocalDataManager::GetBRUID()},
                StoredUid(),
                {"LEVEL_INFO", Globals().NowPlayLevel},
                {"WHEN", isTreasure ? "Treasure hunt" : Challenge()},
                OnlyIf(isTreasure, {{"TREASURE_LEVEL_INFO", Globals().NowPlayTreasureLevel}}),
                {"IS_REWARDED_BY_AD", UpperYesNo(isAdBooster)},
                {"ITEM_ID", itemString}});
}

// Unlike the overload that takes a text, this one relies on the caller for the level and the
// occasion, and sends the item as a number.
void FacebookManager::SendAppEventItemSpend(int currentLevel, Text when, int itemID) {
  SendAppEvent("CRYSTAL_TROPHY_ITEM_SPEND_M", 0,
               {StoredUid(),
                KnownBruid(),
                {"LEVEL_INFO", currentLevel},
                {"WHEN", when},
                {"ITEM_ID", itemID}});
}

// Shares its rows with SendAppEventBuyCoinForFacebook, so a change to ItemPurchase alters both
// events.
void FacebookManager::SendAppEventItemBuy(Text itemString) {
  SendAppEvent("CRYSTAL_TROPHY_ITEM_BUY_M", 0, ItemPurchase(itemString));
}

void FacebookManager::SendAppEventBuyCoinForFacebook(Text itemString) {
  SendAppEvent("fb_mobile_purchase", 0, ItemPurchase(itemString));
}

// The price is added back to the coins the player holds now, so this must be called after the
// coins are taken: 100 left after paying 900 is reported as 1000 before the event.
void FacebookManager::SendAppEventMovePurchase() {
  // With no known price, both the value and the amount added back are 0.
  const int price = Price(kMovePack).value_or(0);
  SendAppEvent("MOVE_PACK_PURCHASED_M", price,
               {StoredUid(),
                {"ITEM_PRICE_IN_COIN", price},
                {"PURCHASE_COUNT_INCLUDING_THIS", Globals().move5ItemCount},
                Place(),
                Buyer(),
                IS_PARTY_TIME,
                LivesOrText100(),
                {"PLAYER_COIN_BALANCE_BEFORE_EVENT", price + Player().coin},
                {"COUNT_ALREADY_SPENT_INAGAME_ITEM", InLevelItemsUsed()},
                {"COUNT_ALREADY_SPENT_BOOSTER", BoostersSpent()},
                PLAYER_DAYS_SINCE_LAST_PURCHASE,
                TimedBuff(),
                {"IS_THIS_LEVEL_EVER_CLEARED", UpperYesNo(WasLevelEverCleared())}});
}

void FacebookManager::SendAppEventStartItem(Text useC, Text buyC, Text useCh, Text buyCh,
                                            Text useETC, Text buyETC) {
  SendAppEvent("START_ITEM_USE_INDUCEMENT_M_2", 0,
               {{"INDUCEMENT_USE_CLICKED", useC},
                {"INDUCEMENT_BUY_CLICKED", buyC},
                {"INDUCEMENT_USE_CHECKED", useCh},
                {"INDUCEMENT_BUY_CHECKED", buyCh},
                {"INDUCEMENT_USE_ETC_CHECKED", useETC},
                {"INDUCEMENT_BUY_ETC_CHECKED", buyETC}});
}

// The saved counts must be three, for plus three moves, UFO and turtle in that order.
void FacebookManager::SendAppeventBoosterUseHistory(int level) {
  SendHistory("ITEM_BOOSTER_USED_FOR_CLEAR", level, {{"LEVEL_NUMBER", level}}, kBoosterKeys,
              LocalDataManager::GetStartItemUseHistory(level));
}

// Needs five saved counts in the order of kItemKeys, as does the purchase history below; the two
// events differ only in name and in the saved list they read.
void FacebookManager::SendAppeventInGameItemUseHistory(int level) {
  SendItemHistory("INGAME_ITEM_CONSUMED_M", level,
                  LocalDataManager::GetInGameItemUseHistory(level));
}

void FacebookManager::SendAppeventInGameItemPurchaseHistory(int level) {
  SendItemHistory("INGAME_ITEM_PURCHASED_M", level,
                  LocalDataManager::GetInGameItemPurchaseHistory(level));
}
