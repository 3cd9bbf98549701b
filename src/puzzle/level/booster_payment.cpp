#include "puzzle/level/booster_payment.h"

#include "core/game_global_data.h"
#include "core/player_state.h"
#include "engine/log.h"
#include "features/store/lives/life_manager.h"
#include "puzzle/level/game_play.h"

namespace {

int Take(int itemID, bool isDue) {
  if (!isDue) return 0;
  MyItem_Json* stock = PlayerState::userInfo()->FindItem(itemID);
  if (!stock || stock->item_cnt < 1) {
    LogWarning("[LOADING] Booster {} was chosen, but the player has none", itemID);
    return 0;
  }
  --stock->item_cnt;
  return itemID;
}

}  // namespace

std::vector<int> TakeStartBoosters(FreeBoosters free) {
  if (!GamePlay::CanBuildLevel()) return {0, 0, 0};
  const GameGlobalData& chosen = Globals();
  const LifeManager& buffs = *LifeManager::Instance();
  return {Take(ItemId::kThreeMoves, chosen.useRocket && !buffs.isRocketBuff && !free.threeMoves),
          Take(ItemId::kUfo, chosen.useUFO && !buffs.isUFOBuff && !free.ufo),
          Take(ItemId::kTurtle, chosen.useTNT && !buffs.isTurtleBuff && !free.turtle)};
}
