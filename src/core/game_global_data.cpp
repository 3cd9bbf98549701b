/*
 * Keeps the level limits and the counts of used items for the run, and works out what those items
 * are worth by pairing each count with the price at the same index.
 */
#include "core/game_global_data.h"

#include <numeric>

namespace {

// In coins, by ITEM_USE_HISTORY_TYPE.
constexpr std::array kItemPrices{30, 25, 40, 50, 50, 35, 20, 20, 15};
// The goal rate leaves out the scissors and the start boosters.
constexpr int kGoalRateKinds = static_cast<int>(GameGlobalData::ITEM_USE_HISTORY_TYPE::SISSORS);

}  // namespace

GameGlobalData& Globals() { return RunState<GameGlobalData>(); }

void GameGlobalData::SetMaxLevel(int level) {
  GameMaxLevel = level;
  // Rounds up to whole stages: level 15 gives stage 1, level 16 stage 2.
  GameMaxStage = (level - 1) / GameConstant::kLevelsPerStage + 1;
}

void GameGlobalData::AddItemUseHistory(ITEM_USE_HISTORY_TYPE type) {
  ++aryItemUseHistory.at(static_cast<int>(type));
}

int GameGlobalData::GetItemUseCount(ITEM_USE_HISTORY_TYPE type) const {
  return aryItemUseHistory.at(static_cast<int>(type));
}

int GameGlobalData::CalcItemHistoryPrice() const {
  return std::inner_product(kItemPrices.begin(), kItemPrices.end(), aryItemUseHistory.begin(), 0);
}

int GameGlobalData::CalcItemHistoryPriceforGoalRate() const {
  // Stops just before SISSORS, so the order of the enumeration decides which kinds count.
  return std::inner_product(kItemPrices.begin(), kItemPrices.begin() + kGoalRateKinds,
                            aryItemUseHistory.begin(), 0);
}
