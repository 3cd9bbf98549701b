/*
 * Takes a snapshot of a player's goods, to be compared with an earlier one.
 */
#include "holdings.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <numeric>

Holdings::Holdings(const UserInfo_Jons& player)
    : level(player.game_level), coins(player.coin), medals(player.league_honor_point) {
  // Slot 0 is kPunchGun, and the ids must run on without gaps.
  for (int iid = ItemId::kPunchGun; int& count : items) count = player.ItemCount(iid++);
}

int Holdings::ItemCount() const { return std::accumulate(items.begin(), items.end(), 0); }

bool Holdings::HasMoreThan(const Holdings& before) const {
  // One rise is enough, whatever falls: items 2, 0 becoming 1, 1 count as more.
  return coins > before.coins || medals > before.medals ||
         !std::ranges::equal(items, before.items, std::less_equal());
}

std::string Holdings::Describe() const {
  return fmt::format("level {}, {} coins, {} medals, items {}", level, coins, medals,
                     fmt::join(items, " "));
}
