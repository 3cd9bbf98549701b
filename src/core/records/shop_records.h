// What the shops sell. Store prices are in hundredths of the currency unit; items and lives cost
// coins.
#pragma once

#include <string>
#include <vector>

#include "core/records/reward_slot.h"
#include "engine/record.h"

// An item with its three bundles.
struct ItemList_Json {
  int iid = 0;
  int item_type = 0;  // 1 start booster, 2 in-level item
  std::string name;
  std::string item_desc;
  int unlock_level = 0;
  int bundle_1_cnt = 0;
  int bundle_1_price = 0;
  // Spelt unlike the rates of the other two bundles; Bundles() brings all three under one name, so
  // callers need not care.
  int bundle_1_saleRate = 0;
  int bundle_2_cnt = 0;
  int bundle_2_price = 0;
  int bundle_2_sale_rate = 0;
  int bundle_3_cnt = 0;
  int bundle_3_price = 0;
  int bundle_3_sale_rate = 0;
  int time_limit = 0;
  RECORD_FIELDS(iid, item_type, name, item_desc, unlock_level, bundle_1_cnt, bundle_1_price,
                bundle_1_saleRate, bundle_2_cnt, bundle_2_price, bundle_2_sale_rate, bundle_3_cnt,
                bundle_3_price, bundle_3_sale_rate, time_limit)

  struct Bundle {
    int count = 0;
    int price = 0;
    int saleRate = 0;
  };
  std::vector<Bundle> Bundles() const {
    // Gives exactly three entries in field order, so index 0 is bundle 1. Nothing is filtered,
    // unlike in PackageList_Json::Contents(): a bundle with a count of 0 still takes its place,
    // and the caller decides whether to show it.
    return {{bundle_1_cnt, bundle_1_price, bundle_1_saleRate},
            {bundle_2_cnt, bundle_2_price, bundle_2_sale_rate},
            {bundle_3_cnt, bundle_3_price, bundle_3_sale_rate}};
  }
};

// Coins sold for real money, so a price of 199 means 1.99 of the currency unit.
struct CoinList_Json {
  int cid = 0;
  std::string name;
  int coin = 0;
  int price = 0;
  int tag = 0;  // 1 and 2 select a badge
  int sale_rate = 0;
  int life_time = 0;
  RECORD_FIELDS(cid, name, coin, price, tag, sale_rate, life_time)
};

// Lives are paid for with coins, so this price must not be formatted like the store prices of
// CoinList_Json and PackageList_Json.
struct LifList_json {
  int iid = 0;  // 1 is the refill of lives
  int life_cnt = 0;
  int price = 0;
  RECORD_FIELDS(iid, life_cnt, price)
};

// Coins, items and unlimited lives sold as one store product.
struct PackageList_Json {
  int pid = 0;           // 1 is the starter package
  int package_type = 0;  // 4 is claimed, not bought
  std::string name;
  int coin = 0;
  int price = 0;
  int unlock_level = 0;
  int reg_since_ago = 0;
  int unlimit_life_time = 0;
  int bundle_1_id = 0;
  int bundle_1_cnt = 0;
  int bundle_2_id = 0;
  int bundle_2_cnt = 0;
  int bundle_3_id = 0;
  int bundle_3_cnt = 0;
  int bundle_4_id = 0;
  int bundle_4_cnt = 0;
  int bundle_5_id = 0;
  int bundle_5_cnt = 0;
  int bundle_6_id = 0;
  int bundle_6_cnt = 0;
  int bundle_7_id = 0;
  int bundle_7_cnt = 0;
  int bundle_8_id = 0;
  int bundle_8_cnt = 0;
  int discountrate_tag = 0;
  std::string target_group_name;
  RECORD_FIELDS(pid, package_type, name, coin, price, unlock_level, reg_since_ago,
                unlimit_life_time, bundle_1_id, bundle_1_cnt, bundle_2_id, bundle_2_cnt,
                bundle_3_id, bundle_3_cnt, bundle_4_id, bundle_4_cnt, bundle_5_id, bundle_5_cnt,
                bundle_6_id, bundle_6_cnt, bundle_7_id, bundle_7_cnt, bundle_8_id, bundle_8_cnt,
                discountrate_tag, target_group_name)

  std::vector<RewardSlot> Contents() const {
    // Covers the eight item slots only; a caller that grants or shows the whole package has to
    // read coin and unlimit_life_time as well. Slots with id 0 drop out and the others keep their
    // order: ids 2, 0, 5 with counts 3, 0, 1 and the rest empty give {2, 3} and {5, 1}.
    return FilledSlots({{bundle_1_id, bundle_1_cnt},
                        {bundle_2_id, bundle_2_cnt},
                        {bundle_3_id, bundle_3_cnt},
                        {bundle_4_id, bundle_4_cnt},
                        {bundle_5_id, bundle_5_cnt},
                        {bundle_6_id, bundle_6_cnt},
                        {bundle_7_id, bundle_7_cnt},
                        {bundle_8_id, bundle_8_cnt}});
  }
};

struct ShopList {
  std::vector<CoinList_Json> shopCoinList;
  std::vector<PackageList_Json> shopPackageList;
  RECORD_FIELDS(shopCoinList, shopPackageList)
};

// One set of texts serves the whole sale, as CoinSaleResult_Json holds a single one beside its
// list of offers.
struct CoinSaleInfo_Json {
  std::string subject_text;
  std::string cont_imgsrc;
  std::string content_text;
  std::string content_value;
  std::string btn_text;
  int remain_time = 0;
  RECORD_FIELDS(subject_text, cont_imgsrc, content_text, content_value, btn_text, remain_time)
};

// An offer carries both amounts, so the gain can be worked out without looking up the regular
// CoinList_Json entry: coin 120 with ori_coin 100 means 20 extra for the same purchase.
struct CoinSaleList_Json {
  int cid = 0;
  std::string name;
  int coin = 0;
  int ori_coin = 0;  // coins without the sale
  int price = 0;
  int tag = 0;
  std::string sale_text;
  RECORD_FIELDS(cid, name, coin, ori_coin, price, tag, sale_text)
};

struct CoinSaleResult_Json {
  std::vector<CoinSaleList_Json> coinSaleList;
  CoinSaleInfo_Json coinSaleInfo;
  RECORD_FIELDS(coinSaleList, coinSaleInfo)
};

// The amounts are all in coins. At 10 for each cleared level, a bank that holds 500 takes 50
// cleared levels to fill from empty.
struct PiggyBankInfoResult {
  int code = 0;
  int piggyNum = 0;
  int piggyEachCoin = 0;  // saved with each cleared level
  int piggyNeedCoin = 0;  // what it holds
  int piggySavedCoin = 0;
  RECORD_FIELDS(code, piggyNum, piggyEachCoin, piggyNeedCoin, piggySavedCoin)
};

// A default-made record means no sale, because its group is empty; test the group before using the
// remaining time.
struct EventSaleExposeInfo {
  std::string group;  // one letter, empty for no sale
  int pack_remain_time = 0;
  RECORD_FIELDS(group, pack_remain_time)
};

// Despite its name, pay_id is to be compared with PackageList_Json::pid.
struct EventSalePurchasedInfo {
  int pay_id = 0;  // the pid of the package bought
  std::string wdate_key;
  RECORD_FIELDS(pay_id, wdate_key)
};

// When a targeted offer shows.
struct OptimoveExposeInfo {
  int target_group = 0;
  int action_id = 0;
  int is_view = 0;
  int is_once = 0;
  int is_before_coinshop = 0;
  int show_playcount = 0;
  int pack_remain_time = 0;
  RECORD_FIELDS(target_group, action_id, is_view, is_once, is_before_coinshop, show_playcount,
                pack_remain_time)
};
