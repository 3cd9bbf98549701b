// The products that the game sells for money, by their ids in the app store.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

struct CoinList_Json;
struct PackageList_Json;

namespace Products {

// By coin id, from 1.
inline constexpr std::array kCoinPacks{"fw_coin_60",  "fw_coin_110",  "fw_coin_230",
                                       "fw_coin_500", "fw_coin_1100", "fw_coin_2200"};
inline constexpr const char* kStarterPack = "fw_starter_pack";
inline constexpr int kStarterPackId = 1;
// By package id, from kFirstBundleId.
inline constexpr std::array kBundles{"fw_toy_bundle_pack", "fw_super_bundle_pack",
                                     "fw_mega_bundle_pack", "fw_giant_bundle_pack",
                                     "fw_legendary_bundle_pack"};
inline constexpr int kFirstBundleId = 12;
// By bank id, from 1. The package id of a bank is its id plus kPiggyBankIdOffset.
inline constexpr std::array kPiggyBanks{"fw_piggy_199", "fw_piggy_399", "fw_piggy_999"};
inline constexpr int kPiggyBankIdOffset = 37;
inline constexpr std::array kExclusives{
    "fw_exclusive_199",  "fw_exclusive_299",  "fw_exclusive_399",  "fw_exclusive_499",
    "fw_exclusive_599",  "fw_exclusive_699",  "fw_exclusive_899",  "fw_exclusive_999",
    "fw_exclusive_1499", "fw_exclusive_1999", "fw_exclusive_2999", "fw_exclusive_3999"};

// In a package's slot: seconds of unlimited lives, medals, and the coins of a bonus.
inline constexpr int kUnlimitedLives = 10;
inline constexpr int kMedals = 14;
inline constexpr int kBonusCoins = 9;
// The `package_type` of a targeted offer that is claimed, not bought.
inline constexpr int kBonusPackageType = 4;

// Those that are registered with the store. The sale products are not among them.
std::vector<std::string> All();
// All are empty for an id that names no product.
std::string CoinPack(int cid, bool isSale = false);
std::string Bundle(int pid);
std::string PiggyBank(int bankID);
std::string SalePackage(int pid);
std::string Exclusive(int cents);
bool IsCoinPack(std::string_view productID);
bool IsSalePack(std::string_view productID);

// What the server has listed under an id, or null.
const CoinList_Json* FindCoins(int cid);
const PackageList_Json* FindPackage(int pid);
int SecondsOfLives(const PackageList_Json& package);

}  // namespace Products
