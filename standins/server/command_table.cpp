#include "standins/server/command_table.h"

CommandTable CommandTable::Build() {
  CommandTable table;
  AddAccountCommands(table);
  AddCoinCommands(table);
  AddLevelCommands(table);
  AddLoginCommands(table);
  return table;
}
