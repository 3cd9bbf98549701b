/*
 * Holds the rules for the hunt's prizes: which box holds what, how a prize looks and reads, and
 * how it is paid into the local player record. Prizes travel as an id with a count, and the ids in
 * Prize and ItemId decide each case. Looking up and describing change nothing; only Grant writes.
 */
#include "features/quests/treasure/treasure_hunt.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/facebook_manager.h"
#include "core/game_constant.h"
#include "core/stock_refreshes.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "ui/image_manager.h"
#include "ui/locale_manager.h"

namespace TreasureHunt {
namespace {

enum Prize { kMedals = 1, kCoins = 9, kLives = 10, kUnlimitedLives = 11, kMedalBuff = 13 };

// Ids 2 to 8 are items, as they lie between medals and coins; scissors have an id of their own
// outside that run.
bool IsItem(int id) { return (id > kMedals && id < kCoins) || id == ItemId::kScissors; }

}  // namespace

std::vector<RewardSlot> PrizesOfBox(int level) {
  const auto& boxes = NetworkManager::tBoxRewardList();
  const auto box = std::ranges::find(boxes, level, &TreasureRewardsInfo::gid);
  return box == boxes.end() ? std::vector<RewardSlot>{} : box->Rewards();
}

bool HasResult() {
  const auto& result = NetworkManager::Instance()->treasureResult;
  return result && !result->rewardInfo.empty();
}

// The picture for an id sits one place before it: id 1 uses entry 0, id 11 entry 10 and id 13
// entry 12. Entry 11, which that rule would leave to id 12, serves the scissors.
std::string getIconImage(int rewardID) {
  constexpr int kScissorsIcon = 11;
  if (rewardID == ItemId::kScissors) return ImageManager::TreasureRewardIconImage[kScissorsIcon];
  const bool hasIcon =
      (rewardID >= kMedals && rewardID <= kUnlimitedLives) || rewardID == kMedalBuff;
  return hasIcon ? ImageManager::TreasureRewardIconImage[rewardID - 1] : "";
}

bool IsTimed(RewardSlot prize) { return prize.id == kUnlimitedLives || prize.id == kMedalBuff; }

std::string AmountText(RewardSlot prize) {
  // The count of a timed prize is in the same unit as ONE_HOUR, so a count of twice ONE_HOUR reads
  // as 2 hours.
  if (IsTimed(prize)) return Tr("Shop_Hours_Short", prize.count / GameConstant::ONE_HOUR);
  return fmt::format("x{}", prize.count);
}

void Grant(RewardSlot prize, const StockRefreshes& whenPaid) {
  UserInfo_Jons& player = *NetworkManager::userInfo();
  LifeManager& lives = *LifeManager::Instance();
  // If the mark taken at payment still equals the present one, no fresh figures have come and the
  // prize must be added here. If they differ, adding it would count it twice. Medals go by the
  // coins mark, items by their own.
  const bool lacksCoins = whenPaid.coins == StockRefreshes::SoFar().coins;
  const bool lacksItems = whenPaid.items == StockRefreshes::SoFar().items;
  switch (prize.id) {
    case kMedals:
      if (lacksCoins) player.league_honor_point += prize.count;
      // The event is sent in either case, since the prize was earned whoever adds it to the
      // record.
      return FacebookManager::SendMedalPointEarned(prize.count, "Other Reward");
    case kCoins:
      if (lacksCoins) player.coin += prize.count;
      return FacebookManager::SendAppEventCoinEarned(prize.count, "Treasure Hunt");
    // Lives and timed prizes go through LifeManager and are added whatever the marks say.
    case kLives:
      lives.life += prize.count;
      return lives.SaveLifeData();
    case kUnlimitedLives:
      return lives.GrantUnlimitedLives(prize.count);
    case kMedalBuff:
      return lives.GrantBuff(LifeManager::Buff::Medal, prize.count);
    default:
      if (!lacksItems || !IsItem(prize.id)) return;
      // Only a stock entry that already exists is raised; without one, nothing is added.
      if (MyItem_Json* stock = player.FindItem(prize.id)) stock->item_cnt += prize.count;
  }
}

}  // namespace TreasureHunt
