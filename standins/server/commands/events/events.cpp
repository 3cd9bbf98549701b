#include "standins/server/commands/events/events.h"

void AddEventCommands(CommandTable& table) {
  AddGachaCommands(table);
  AddGiftCardCommands(table);
  AddGiftMissionCommands(table);
  AddNoticeCommands(table);
  AddOneClearCommands(table);
  AddWelcomeBackCommands(table);
}
