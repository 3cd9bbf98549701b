// What the two capsule machines offer at this moment, from the server's last word on them.
#pragma once

#include <vector>

#include "core/records/event_records.h"

namespace GachaState {

bool IsFreeDrawReady();
// The coin machine's next draw is on the house.
bool IsFreeCoinDrawDue();
// Paid draws still to make until it is; 0 when the server gives none away.
int DrawsUntilFreeCoinDraw();
bool IsOnSale();
// In coins, with the sale; the free coin draw aside.
int CoinPrice();
// What a machine of GachaRewardItem's can give, and the part of it that the machine shows.
std::vector<GachaRewardItem> PrizesOf(int machineType);
std::vector<GachaRewardItem> ShowcaseOf(int machineType);

}  // namespace GachaState
