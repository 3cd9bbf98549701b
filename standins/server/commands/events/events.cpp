/*
 * Enters the commands of all the events through one call, and tells them whether a player's level
 * has reached an item's unlock_level.
 */
#include "standins/server/commands/events/events.h"

#include <algorithm>

// An item that the catalogue lacks counts as locked.
bool HasUnlocked(Call& call, int iid) {
  return std::ranges::any_of(call.world.Catalogue().itemList, [&](const ItemList_Json& item) {
    return item.iid == iid && item.unlock_level <= call.Player().game_level;
  });
}

void AddEventCommands(CommandTable& table) {
  AddGachaCommands(table);
  AddGiftCardCommands(table);
  AddGiftMissionCommands(table);
  AddNoticeCommands(table);
  AddOneClearCommands(table);
  AddWelcomeBackCommands(table);
}
