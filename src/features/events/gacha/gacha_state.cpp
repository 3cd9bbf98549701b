/*
 * Answers questions about the machines from the server's numbers in NetworkManager and the
 * settings in Globals, and keeps no state itself.
 */
#include "features/events/gacha/gacha_state.h"

#include "core/game_global_data.h"
#include "net/network_manager.h"

namespace GachaState {
namespace {

int PaidDraws() { return std::max(NetworkManager::Instance()->paidGachaCount, 0); }

}  // namespace

bool IsFreeDrawReady() { return NetworkManager::Instance()->freeGachaRemaintime < 1; }

bool IsFreeCoinDrawDue() {
  const int every = Globals().coin_gacha_free_available;
  // Nothing paid yet is no round: 0 % 5 is 0 too.
  return every > 0 && PaidDraws() > 0 && PaidDraws() % every == 0;
}

int DrawsUntilFreeCoinDraw() {
  const int every = Globals().coin_gacha_free_available;
  // With every at 5, 3 paid draws give 2, and 5 give 5.
  return every > 0 ? every - PaidDraws() % every : 0;
}

bool IsOnSale() { return NetworkManager::Instance()->salePayGacha == 1; }

// Takes no account of a free draw that is due.
int CoinPrice() {
  return IsOnSale() ? Globals().from_free_to_coin_price : Globals().coin_gacha_price;
}

std::vector<GachaRewardItem> PrizesOf(int machineType) {
  // A copy, empty before any list arrives, so erasing spares the original.
  auto prizes = NetworkManager::Instance()->gachaRewardItemList.value_or(GachaList{}).result;
  std::erase_if(prizes, [=](const auto& prize) { return prize.machine_type != machineType; });
  return prizes;
}

std::vector<GachaRewardItem> ShowcaseOf(int machineType) {
  auto prizes = PrizesOf(machineType);
  std::erase_if(prizes, [](const auto& prize) { return prize.tag != 1; });
  return prizes;
}

}  // namespace GachaState
