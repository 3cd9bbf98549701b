/*
 * Takes a gain that the server has already granted out of the player's total and puts it back in
 * parts: HoldBack sets the amount aside, and Release moves it from `left` to `shown`.
 */
#include "features/store/held_back_gain.h"

#include <algorithm>

#include "engine/run.h"
#include "net/network_manager.h"

namespace {

// The league's table shows the medals too.
void Show(HeldBackGain::Total total, int amount) {
  UserInfo_Jons& player = *NetworkManager::userInfo();
  player.*total = amount;
  if (total != &UserInfo_Jons::league_honor_point) return;
  auto& table = NetworkManager::Instance()->leagueMemberList;
  const auto own = std::ranges::find(table, player.br_uid, &UserInfo::br_uid);
  if (own != table.end()) own->honor_point = amount;
}

}  // namespace

HeldBackGain::~HeldBackGain() {
  if (!IsShuttingDown()) Release();
}

// With a total of 500 and a gain of 80, `shown` is 420 and `left` 80; Release(30) then makes them
// 450 and 50. A gain above the total is cut down to it.
void HeldBackGain::HoldBack(Total newTotal, int gain) {
  Release();
  total = newTotal;
  const int granted = NetworkManager::userInfo()->*total;
  left = std::clamp(gain, 0, std::max(granted, 0));
  Show(total, shown = granted - left);
}

void HeldBackGain::Release(int amount) {
  const int part = std::min(amount, left);
  // With nothing held back, `total` may still be null, so it must not be used before this check.
  if (part == 0) return;
  const UserInfo_Jons* player = NetworkManager::userInfo();
  if (!player || player->*total != shown) {
    left = 0;
    return;
  }
  left -= part;
  Show(total, shown += part);
}
