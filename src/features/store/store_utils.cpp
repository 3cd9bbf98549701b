// The helpers of core/game_utils.h that need the lives or the offers.
#include <algorithm>

#include "core/game_utils.h"
#include "core/player_state.h"
#include "features/store/lives/life_manager.h"
#include "features/store/offers/event_sale/event_sale_manager.h"

namespace GameUtils {

namespace {

// For these items the count is a number of seconds, passed straight to SetInfinityLife.
constexpr std::array kInfiniteLifeItems{10, 11, 12};

// Three places for ids. A buff with fewer, such as OneMove, has zeros in the rest, so id 0 must be
// ruled out before a search.
struct BuffItems {
  LifeManager::Buff buff;
  std::array<int, 3> itemIds;
};

constexpr BuffItems kBuffs[] = {
    {LifeManager::Buff::OneMove, {9, 22}},
    {LifeManager::Buff::Turtle, {16, 18, 20}},
    {LifeManager::Buff::UFO, {17, 19, 21}},
    {LifeManager::Buff::Rocket, {23, 24, 25}},
};

}  // namespace

int GetAppEventCurrentLife() {
  const auto lives = LifeManager::Instance();
  // Free lives are reported as -1, which cannot be mistaken for a count of hearts.
  return lives->isFreeLife == 1 ? -1 : lives->GetCurrentHeartCount();
}

void EarnItemByIID(int iid, int count) {
  // Zero means no item, and would otherwise match the empty place in OneMove's list.
  if (iid == 0) return;
  if (std::ranges::count(kInfiniteLifeItems, iid) > 0) return SetInfinityLife(count);
  for (const auto& [buff, itemIds] : kBuffs) {
    if (std::ranges::count(itemIds, iid) > 0)
      return LifeManager::Instance()->GrantBuff(buff, count);
  }
  // What is neither lives nor a buff goes into the player's items, if there is a player record.
  if (UserInfo_Jons* player = PlayerState::userInfo()) player->AddItem(iid, count);
}

bool IsTimedReward(int iid) {
  const auto lists = [iid](const auto& ids) {
    return iid != 0 && std::ranges::count(ids, iid) > 0;
  };
  return lists(kInfiniteLifeItems) || std::ranges::any_of(kBuffs, lists, &BuffItems::itemIds);
}

void SetInfinityLife(int sec) {
  if (!IsShuttingDown()) LifeManager::Instance()->GrantUnlimitedLives(sec);
}

bool IgnoreStartPack() { return EventSaleManager::Instance()->IsEventOn(); }

}  // namespace GameUtils
