// Purchases with real money, and the ledger of coins earned and spent.

#include <algorithm>
#include <cmath>
#include <utility>

#include "analytics/catalogue/facts.h"
#include "analytics/facebook_manager.h"
#include "engine/strings.h"
#include "features/store/offers/event_sale/event_sale_manager.h"

using namespace EventFacts;

namespace {

using ProductType = GameGlobalData::eProductType;

// Reports purchases with real money and coins earned or spent. The purchase events read their
// facts from Globals: coinPurchaseInfo holds a CoinPurchaseEventInfo, a snapshot of the player,
// and the product, shop location and list position lie beside it, so all of these must be set
// before an event is sent. Figures from before an event come from the snapshot or are worked back
// from the player's record. Two events also use up what they read: the coin purchase clears
// productTypeSpecific, and the special pack purchase resets specialPkgWhere.
struct ProductNames {
  const char* inCoinPurchase;
  // Shared by the first purchase event and the special pack event, so a change to one of these
  // texts shows in both.
  const char* inFirstOrSpecialPurchase;
  // The funnel says "Pack" where the other two columns say "TeddyBear", which is why one name per
  // product is not enough.
  const char* inFunnel;
};

// A product type without a case of its own is reported as a bundle, so a new type needs a case
// here to be told apart.
ProductNames Product() {
  switch (Globals().productType) {
    case ProductType::COIN_PACK:
      return {"Regular Coin TeddyBear", "Regular Coin TeddyBear", "Regular Coin Pack"};
    case ProductType::STARTER_PACK_1:
      return {"Starter TeddyBear", "Starter TeddyBear", "Starter Pack"};
    case ProductType::LABOR_PACK:
      return {"Labor TeddyBear", "Larbor TeddyBear", "Labor Pack"};
    case ProductType::EXCLUSIVE_PACK:
      return {"Exclusive TeddyBear", "Exclusive TeddyBear", "Exclusive Pack"};
    default:
      return {"Bundle TeddyBear", "Bundle TeddyBear", "Bundle Pack"};
  }
}

// 0 for a price that is no number, such as the empty text of a free product.
float PriceOf(const CoinPurchaseEventInfo& purchase) {
  return ParseFloat(purchase.pruchasePriceInDollar).value_or(0);
}

// The player's record already includes the purchase that is being reported.
EventParams SpendingBeforePurchase() {
  const auto& purchase = Globals().coinPurchaseInfo;
  // Takes the current price off the recorded total: 14.98 dollars in the record and a price of
  // 4.99 give 9.99. Without a snapshot nothing is taken off.
  const float spent = Dollars(Player().pay_price) - (purchase ? PriceOf(*purchase) : 0);
  // The total comes from the record and the price from the shop's text, so the two may not agree;
  // max keeps the result from falling below 0. The count drops by one for the same purchase, so a
  // pay_count of 3 is reported as 2.
  return {{"PLAYER_TOTAL_SPENT_IN_DOLLAR", std::max(0.0f, spent)},
          {"PLAYER_TOTAL_PURCHASE_COUNT", HasPlayer() ? Player().pay_count - 1 : 0}};
}

// The coin balance has to come from the snapshot, because the record may hold the bought coins by
// now. The other facts are read at the time of sending.
EventParams BuyerBefore(const CoinPurchaseEventInfo& purchase) {
  return {{"PLAYER_COIN_BALANCE_BEFORE_EVENT", purchase.currentCoin},
          LivesOrText100(),
          SpendingBeforePurchase(),
          PLAYER_DAYS_SINCE_LAST_PURCHASE,
          PLAYER_LEVEL_HIGHEST_PLAYABLE};
}

std::optional<std::string_view> Need(bool isStartPack) {
  // A starter pack with shop location 0 was not opened out of a need for coins, so it is reported
  // as a popup that came by itself. Other cases are left to CoinsNeededFor.
  if (isStartPack && Globals().CoinShopLocation == 0) return "Automatic Popup";
  return CoinsNeededFor();
}

EventParams MoreProducts(bool isStartPack) {
  const bool didClick = Globals().didCLickMoreButton;
  // There was no button to click for a starter pack, or when all items were shown without a click.
  // A click on the regular store is still reported when all items are shown, because didClick is
  // checked first.
  const bool hadNoButton = isStartPack || (!didClick && Globals().isShowAllPackageItem);
  return {{"DID_CLICK_MORE_PRODUCT", hadNoButton ? kNotApplicable : UpperYesNo(didClick)}};
}

// Each opening of the special pack is credited with one purchase only.
std::string TakeSpecialPackRoute() {
  using Where = GameGlobalData::eSpecialPkgWhere;
  // Reads the route and sets it back to LOBBY_START in one step. A second purchase without a new
  // opening is therefore reported as LOBBY_START, and a second call for the same event would lose
  // the real route.
  const Where where = std::exchange(Globals().specialPkgWhere, Where::LOBBY_START);
  // The texts follow the order of eSpecialPkgWhere, starting at 0.
  std::string route(
      Pick(static_cast<int>(where), {"LOBBY_START", "LOBBY_ICON", "START_POPUP_", "COIN_STORE"})
          .value_or(""));
  // The text START_POPUP_ ends in an underscore because the play count is joined to it: 12 plays
  // give START_POPUP_12.
  if (where == Where::START_POPUP_)
    route += std::to_string(EventSaleManager::Instance()->totalPlayCount);
  return route;
}

}  // namespace

// Copies the player's coins, lives and totals at the moment of construction. It must be built
// before the purchase reaches the record, since BuyerBefore reports currentCoin as the balance
// before the event.
CoinPurchaseEventInfo::CoinPurchaseEventInfo(int coin, std::string priceInDollar, int position,
                                             std::string step, bool isSale)
    : currentCoin(Player().coin),
      lifeRemain(Lives().life),
      totalSpentDollar(Player().pay_price),
      totalPurchaseCount(Player().pay_count),
      purchaseCoin(coin),
      pruchasePriceInDollar(std::move(priceInDollar)),
      itemPositionInList(position),
      isOnSale(isSale),
      purchaseStep(std::move(step)) {}

void FacebookManager::SendAppEventPurchaseStep(IAP_PURCHASE_STEP step, int receiptID,
                                               Text restoreError) {
  // The place in this list is the number of the step, while the digits inside the texts are only
  // part of the name: step 3 gives "1 - 2: IAP_FAILED". A new step has to be added here at the
  // position it has in the enum.
  const auto stepText =
      Pick(static_cast<int>(step),
           {"0: BUY_BUTTON CLICK", "1 - 0: IAP_REQUEST", "1 - 1: IAP_SUCCESS", "1 - 2: IAP_FAILED",
            "2 - 1: PURCHASE_SUCCESS", "2 - 2: PURCHASE_FAILED", "3 - 1: RESTORE_REQUEST",
            "3 - 2: RESTORE_SUCCESS", "3 - 3: RESTORE_FAILED"});
  // A receiptID of -1 means that there is no receipt and is sent as kNotApplicable, as is an empty
  // restoreError. The cast to EventValue gives both branches of the receipt choice one type, since
  // one is a text and the other a number.
  SendAppEvent("PURCHASE_STEP_M", 0,
               {PLAYER_UID,
                PLAYER_VIP_TIER,
                PLATFORM,
                {"STEP", stepText},
                {"RECEIPT_ID", receiptID == -1 ? EventValue(kNotApplicable) : receiptID},
                {"PRODUCT_ID_INTERNAL", Globals().productID},
                {"RESTORE_ERROR", restoreError.empty() ? kNotApplicable : restoreError}});
}

// productID is read from Globals during the call, so it must still name the product that failed.
void FacebookManager::SendAppEventIAPFail(Text reason) {
  SendAppEvent("IAP_FAILED_M", 0,
               {{"user_id", RecordId()}, {"productID", Globals().productID}, {"reason", reason}});
}

void FacebookManager::SendAppEventPlayerCoinPurchase(bool isStartPack) {
  const auto& purchase = Globals().coinPurchaseInfo;
  // Without a snapshot there is no price or coin amount to report. Nothing is sent then, and
  // productTypeSpecific keeps its text.
  if (!purchase) return;
  SendAppEvent("COIN_PURCHASED_M_5", PriceOf(*purchase),
               {RecordUid(),
                BuyerBefore(*purchase),
                PLAYER_STAGE_HIGHEST_PLAYABLE,
                {"HOW_MANY_COIN", purchase->purchaseCoin},
                {"PRICE_IN_DOLLAR", purchase->pruchasePriceInDollar},
                {"NEEDED_COINS_FOR_WHAT", Need(isStartPack)},
                Place(),
                MoreProducts(isStartPack),
                {"POSITION_IN_THE_LIST", Globals().positionList},
                {"PRODUCT_TYPE", Product().inCoinPurchase},
                {"PRODUCT_TYPE_SPECIFIC", Globals().productTypeSpecific},
                PLAYER_VIP_TIER,
                SESSION_COUNT_FAIL,
                IS_PARTY_TIME,
                DevicePlatform()});
  // Cleared after sending, so that the text does not stick to the next purchase. The funnel event
  // reads the same field and finds it empty if it is sent after this one.
  Globals().productTypeSpecific.clear();
}

// The record already holds the bought coins, so the earlier balance is found by subtraction: 1500
// in the record and a coin of 500 give 1000. The sum is reg_since_ago, not the price, which
// travels as a parameter.
void FacebookManager::SendAppEventPlayerFirstPurchase(int coin, Text /*dolorStr*/, int /*location*/,
                                                      bool isSale, bool isStartPack) {
  const auto& purchase = Globals().coinPurchaseInfo;
  if (!purchase) return;
  SendAppEvent("FIRST_TIME_PURCHASED_M_1", Player().reg_since_ago,
               {TIME_STAMP_TIME_IN_A_DAY,
                {"PLAYER_COIN_BALANCE_BEFORE_EVENT", Player().coin - coin},
                LivesOrText100(),
                PLAYER_DAYS_SINCE_INSTALL,
                PLAYER_DAYS_SINCE_LAST_LOGIN,
                Progress(),
                {"HOW_MANY_COIN", coin},
                {"PRICE_IN_DOLLAR", purchase->pruchasePriceInDollar},
                {"NEEDED_COINS_FOR_WHAT", Need(isStartPack)},
                Place(),
                {"POSITION_IN_THE_LIST", Globals().positionList},
                {"PRODUCT_TYPE", Product().inFirstOrSpecialPurchase},
                {"IS_ON_SALE_PRODUCT", UpperYesNo(isSale)},
                SESSION_COUNT_FAIL,
                DevicePlatform(),
                MoreProducts(isStartPack),
                StoredUid()});
}

void FacebookManager::SendAppEventPurchaseFunnel(int type, bool isStartPack) {
  // Matches the third text in the list below, which is counted from 1; the two must change
  // together.
  constexpr int kPurchased = 3;
  const auto& purchase = Globals().coinPurchaseInfo;
  if (!purchase) return;
  // Only the last step has a sum of 1, so adding up the sums counts purchases and not popups. The
  // range groups levels by fifties: level 50 gives 1 and level 51 gives 2. Dividing by 50.0 keeps
  // the fraction that ceil needs.
  SendAppEvent("PURCHASE_FUNNEL_CONVERSION_RATE", type == kPurchased ? 1 : 0,
               {{"PURCHASE_STEP_REACHED",
                 Pick(type, {"Popup Opened", "Clicked Purchase Button", "Purchased"}, 1)},
                {"TYPE_OF_POPUP", isStartPack ? "Starter Pack Popup" : "Regular Coin Store"},
                RecordUid(),
                LocalTimeStamp(),
                BuyerBefore(*purchase),
                {"PLAYER_RANGE_50_HIGHEST_PLAYABLE", std::ceil(Player().game_level / 50.0)},
                {"PRICE_IN_DOLLAR", purchase->pruchasePriceInDollar},
                {"NEEDED_CURRENCY_FOR_WHAT", Need(isStartPack)},
                WHERE,
                MoreProducts(isStartPack),
                {"POSITION_IN_THE_LIST", Globals().positionList},
                {"PRODUCT_TYPE", Product().inFunnel},
                {"PRODUCT_TYPE_SPECIFIC", Globals().productTypeSpecific},
                {"IS_ON_SALE_PRODUCT", "NO"},
                {"DEVICE_PLATFORM", ByDevice("iOS", "Android", "Amazon")}});
}

void FacebookManager::SendAppEventStarterPack(int popupInfo, int popupLocation, float /*price*/) {
  // Both lists count from 0, unlike the funnel's steps: a popupInfo of 0 is Show_Starter_Popup and
  // 3 is Purchased. A number outside its list is sent as the text "Null".
  const auto action = Pick(popupInfo, {"Show_Starter_Popup", "Exit_Button_Starter_Popup",
                                       "Buy_Button_Starter_Popup", "Purchased"});
  const auto place = Pick(
      popupLocation, {"Connect_Game", "Open_Coin_Store_By_Lobby", "Open_Life_Store_By_Lobby",
                      "Life_Store_Try_Level_Start", "Booster_Try_Level_Start", "Bosster_Try_Ingame",
                      "5Moves_Try_Level_Fail_Slide", "Before_Level_Start"});
  SendAppEvent("STARTER_PACKAGE_M", 0,
               {RecordUid(),
                {"LEVEL_INFO", Player().game_level},
                {"POPUP_INFO", action.value_or("Null")},
                {"POPUP_LOCATION", place.value_or("Null")}});
}

// Carries the same USER_GROUP as the purchase event below, so openings and purchases can be
// compared group by group.
void FacebookManager::SendAppEventSpecialPackOpen() {
  SendAppEvent(
      "SPECIAL_PACK_POPUP_OPENED_M", 0,
      {{"USER_GROUP", EventSaleManager::Instance()->GetUserGroup()}, PLAYER_UID, PLATFORM});
}

// Unlike the coin purchase event, this one is sent even without a snapshot, with 0 coins and no
// price. Call it once for each purchase, because TakeSpecialPackRoute resets the route while the
// parameters are being built.
void FacebookManager::SendAppEventSpecialPackPurchased(int position, int purchaseCount) {
  const auto& game = Globals();
  const auto& purchase = game.coinPurchaseInfo;
  const auto sale = EventSaleManager::Instance();
  // Uses its own texts instead of CoinsNeededFor: location 0 is kNotApplicable, 1 is "START ITEM"
  // and 5 is "EVENT POPUP".
  const auto need = Pick(game.CoinShopLocation, {kNotApplicable, "START ITEM", "INGAME ITEM",
                                                 "MOVE ITEM", "LIFE ITEM", "EVENT POPUP"});
  // In a treasure level the stage is sent as -1, and StageOf is not asked.
  SendAppEvent("SPECIAL_PACK_PURCHASED_M", 0,
               {LocalTimeStamp(),
                StoredUid(),
                PLAYER_COIN_BALANCE_BEFORE_EVENT,
                PLAYER_DAYS_SINCE_INSTALL,
                PLAYER_DAYS_SINCE_LAST_LOGIN,
                PLAYER_LEVEL_HIGHEST_PLAYABLE,
                {"STAGE_NUMBER", game.isTreauseLevel ? -1 : StageOf(game.NowPlayLevel)},
                {"LEVEL_NUMBER", LevelInPlay()},
                Session(),
                {"NEEDED_COINS_FOR_WHAT", need},
                {"HOW_MANY_COIN", purchase ? purchase->purchaseCoin : 0},
                {"PRICE_IN_DOLLAR", purchase ? purchase->pruchasePriceInDollar : ""},
                {"PRODUCT_TYPE", Product().inFirstOrSpecialPurchase},
                {"PRODUCT_SPECIFIC", game.productSpecific},
                {"PRODUCT_ID_INTERNAL", game.productID},
                {"ACCESSED_FROM_WHERE", TakeSpecialPackRoute()},
                {"POSITION_ORDER", sale->AddPurchaseOrder(position)},
                {"POSITION_IN_THE_LIST", position},
                {"USER_GROUP", sale->GetUserGroup()},
                PLATFORM,
                {"PURCHASE_COUNT", purchaseCount}});
}

void FacebookManager::SendAppEventCoinEarned(int pluseCoin, Text byString, bool isLeagueQuest,
                                             bool isRealMoney) {
  // League and quest rewards are reported before they reach the player's record.
  const int after = Player().coin + (isLeagueQuest ? pluseCoin : 0);
  // With 1000 coins in the record and 50 earned, a league or quest reward reports 1000 before and
  // 1050 after, while other coins, already in the record, report 950 and 1000. For coins bought
  // with money the spending is taken back to the state before that purchase.
  SendAppEvent("COIN_EARNED_M_2", pluseCoin,
               {StoredUid(),
                {"PLAYER_COIN_BALANCE_BEFORE_EVENT", after - pluseCoin},
                {"PLAYER_COIN_BALANCE_AFTER_EVENT", after},
                LivesOrText100(),
                isRealMoney ? SpendingBeforePurchase() : RecordSpending(),
                PLAYER_DAYS_SINCE_INSTALL,
                PLAYER_DAYS_SINCE_LAST_LOGIN,
                Progress(),
                {"HOW_MANY_COIN", pluseCoin},
                {"EARNED_BY", byString},
                DevicePlatform(),
                PLAYER_VIP_TIER});
}

void FacebookManager::SendAppEventConsumeCoin(int pluseCoin, Text categoryStr, Text categoryStr2,
                                              COIN_CONSUME_SUBCATEGORY subCategory) {
  // The order is that of COIN_CONSUME_SUBCATEGORY, from ETC at 0 to LEVEL_AD_BOOSTER at 12.
  const auto subCategoryName =
      Pick(static_cast<int>(subCategory),
           {"ETC", "PUNCH_GUN", "SAND_SHOVEL", "CROSS_DART", "NET_GUN", "SCISSORS", "SPECIAL_UFO",
            "SPECIAL_TURTLE", "SPECIAL_MOVE_PLUS_3", "LIFE", "MOVE_PLUS", "PREMIUM_GACHA",
            "LEVEL_AD_BOOSTER"});
  // Must be called after the coins have left the record, with the amount as a positive number: 900
  // coins left and 100 spent give 1000 before and 900 after.
  SendAppEvent("COIN_CONSUMED_M_1", pluseCoin,
               {PLAYER_UID,
                PLATFORM,
                PLAYER_VIP_TIER,
                PLAYER_TOTAL_SPENT_IN_DOLLAR,
                PLAYER_TOTAL_PURCHASE_COUNT,
                STAGE_NUMBER,
                LEVEL_NUMBER,
                {"PLAYER_COIN_BALANCE_BEFORE_EVENT", pluseCoin + Player().coin},
                {"PLAYER_COIN_BALANCE_AFTER_EVENT", Player().coin},
                PLAYER_LIFE_REMAINS,
                IS_THIS_LEVEL_EVER_CLEARED,
                {"CATEGORY", categoryStr},
                {"SUB_CATEGORY", subCategoryName},
                {"COIN_CONSUMED_SPECIFIC_TYPE", categoryStr2},
                {"HOW_MANY_COIN", pluseCoin},
                WHERE,
                LEVEL_PLAY_TYPE,
                Session(),
                IS_PARTY_TIME});
}
