#include "standins/server/commands/events/events.h"

#include <algorithm>

void GrantItems(Call& call, const std::vector<RewardSlot>& rewards) {
  for (const RewardSlot reward : rewards) {
    if (call.world.Catalogue().FindCatalogueItem(reward.id)) {
      call.Player().AddItem(reward.id, reward.count);
    }
  }
}

int SecondsUntil(const Call& call, std::int64_t moment) {
  return static_cast<int>(std::max<std::int64_t>(0, moment - call.world.Now()));
}

void AddEventCommands(CommandTable& table) {
  AddGachaCommands(table);
  AddGiftCardCommands(table);
  AddGiftMissionCommands(table);
  AddNoticeCommands(table);
  AddOneClearCommands(table);
  AddWelcomeBackCommands(table);
}
