// The small records and enumerations that features hand to the analytics catalogue.
#pragma once

#include <string>

// The purchase under way, from the player's choice of a product until the shop has finished with
// it. It remembers the balances as they were at that choice.
struct CoinPurchaseEventInfo {
  CoinPurchaseEventInfo(int coin, std::string priceInDollar, int position, std::string step,
                        bool isSale);

  int currentCoin;
  int lifeRemain;
  int totalSpentDollar;  // In cents.
  int totalPurchaseCount;
  int purchaseCoin;
  std::string pruchasePriceInDollar;
  int itemPositionInList;
  bool isOnSale;
  std::string purchaseStep;
};

// Where and how often the player was asked to allow notifications, and the answer.
struct AppEvtInfo {
  int nid = 0;
  int levelNumber = 0;
  std::string location = "ETC";
  int viewCount = 0;
  int allowed = 0;
};

// What coins were spent on.
enum class COIN_CONSUME_SUBCATEGORY {
  ETC,
  PUNCH_GUN,
  SAND_SHOVEL,
  CROSS_DART,
  NET_GUN,
  SCISSORS,
  SPECIAL_UFO,
  SPECIAL_TURTLE,
  SPECIAL_MOVE_PLUS_3,
  LIFE,
  MOVE_PLUS,
  PREMIUM_GACHA,
  LEVEL_AD_BOOSTER,
};

// How far a store purchase, or the resending of its receipt, has come.
enum class IAP_PURCHASE_STEP {
  UI_CLICK,
  IAP_REQUEST,
  IAP_SUCCES,
  IAP_FAIL,
  PURCHASE_SUCCESS,
  PURCHASE_FAIL,
  RESTORE_REQUEST,
  RESTORE_SUCCES,
  RESTORE_FAIL,
  RESTORE_ERROR,
};

// What the player did with an out-of-moves offer.
enum class CLICK_INFO {
  Show_Slide,
  Click_Exit_Button,
  Click_Continue_Button,
  Success_Use_Coin,
  ETC,
};

// What a first-launch step reports beside its name.
enum class InitialLaunchFunnelParameter { Null, Guest, Facebook, Level, StepValue };
