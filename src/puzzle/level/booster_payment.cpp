/*
 * Walks the start boosters in slot order and takes one from the stock for each that has to be paid
 * for, leaving 0 in the other slots.
 */
#include "puzzle/level/booster_payment.h"

#include "core/player_state.h"
#include "engine/log.h"
#include "puzzle/level/game_play.h"

namespace {

int Take(int itemID) {
  MyItem_Json* stock = PlayerState::userInfo()->FindItem(itemID);
  // A booster that is out of stock becomes 0 in the start command, and the count cannot drop below
  // zero.
  if (!stock || stock->item_cnt < 1) {
    LogWarning("[LOADING] Booster {} was chosen, but the player has none", itemID);
    return 0;
  }
  --stock->item_cnt;
  return itemID;
}

}  // namespace

std::vector<int> TakeStartBoosters(FreeBoosters free) {
  std::vector<int> slots(StartBooster::kCount);
  if (!GamePlay::CanBuildLevel()) return slots;
  for (std::size_t slot = 0; slot < slots.size(); ++slot) {
    const StartBooster& booster = StartBooster::kAll[slot];
    if (booster.Chosen() && !booster.IsBuffed() && !free[slot]) slots[slot] = Take(booster.iid);
  }
  return slots;
}
