/*
 * Translates the game's numeric ids into the app store's product ids, and finds what the server
 * lists under them. An id is checked against its range, then turned into an index by subtracting
 * the first id of that range; outside it the answer is an empty string. Sale packages go by way of
 * their price in cents, which Exclusive turns into a product id.
 */
#include "features/store/products.h"

#include <algorithm>

#include "core/game_data_manager.h"
#include "core/records/game_init_records.h"

namespace Products {
namespace {

constexpr const char* kSaleEnding = "_sale";
// By package id, from kFirstSalePackageId.
constexpr std::array kSalePackageCents{199, 399, 299, 599, 499, 899, 599, 999, 1499, 2999};
constexpr int kFirstSalePackageId = 17;

}  // namespace

std::vector<std::string> All() {
  std::vector<std::string> ids(kCoinPacks.begin(), kCoinPacks.end());
  ids.emplace_back(kStarterPack);
  ids.insert(ids.end(), kBundles.begin(), kBundles.end());
  ids.insert(ids.end(), kPiggyBanks.begin(), kPiggyBanks.end());
  ids.insert(ids.end(), kExclusives.begin(), kExclusives.end());
  return ids;
}

std::string CoinPack(int cid, bool isSale) {
  // Ids start at 1, so with six packs 1 to 6 are valid and cid 3 reads index 2, "fw_coin_230".
  if (cid < 1 || cid > std::ssize(kCoinPacks)) return {};
  return std::string(kCoinPacks[cid - 1]) + (isSale ? kSaleEnding : "");
}

std::string Bundle(int pid) {
  if (pid < kFirstBundleId || pid >= kFirstBundleId + std::ssize(kBundles)) return {};
  return kBundles[pid - kFirstBundleId];
}

std::string PiggyBank(int bankID) {
  return bankID < 1 || bankID > std::ssize(kPiggyBanks) ? "" : kPiggyBanks[bankID - 1];
}

std::string SalePackage(int pid) {
  if (pid < kFirstSalePackageId || pid >= kFirstSalePackageId + std::ssize(kSalePackageCents)) {
    return {};
  }
  // For example pid 18 is index 1, 399 cents, and so "fw_exclusive_399".
  return Exclusive(kSalePackageCents[pid - kFirstSalePackageId]);
}

std::string Exclusive(int cents) {
  const std::string productID = "fw_exclusive_" + std::to_string(cents);
  // A price without a listed product gives an empty string, so no unregistered id is made up.
  return std::ranges::count(kExclusives, productID) > 0 ? productID : "";
}

bool IsCoinPack(std::string_view productID) {
  return productID.find("fw_coin") != std::string_view::npos;
}

bool IsSalePack(std::string_view productID) { return productID.ends_with(kSaleEnding); }

const CoinList_Json* FindCoins(int cid) {
  const UserGameDataContainer* data = GameDataManager::GameData();
  if (!data) return nullptr;
  const auto found = std::ranges::find(data->coinList, cid, &CoinList_Json::cid);
  // Points into the server's list, so use it before that list changes.
  return found == data->coinList.end() ? nullptr : &*found;
}

const PackageList_Json* FindPackage(int pid) {
  const UserGameDataContainer* data = GameDataManager::GameData();
  return data ? data->FindPackage(pid) : nullptr;
}

int SecondsOfLives(const PackageList_Json& package) {
  // The starter pack has lives in a field of its own, which add to those in its slots.
  int seconds = package.pid == kStarterPackId ? package.unlimit_life_time : 0;
  for (const RewardSlot slot : package.Contents()) {
    if (slot.id == kUnlimitedLives) seconds += slot.count;
  }
  return seconds;
}

}  // namespace Products
