/*
 * Fills an empty table by passing it through each feature's function in turn, so the hooks end up
 * listed in the order of the calls in Build.
 */
#include "standins/server/command_table.h"

CommandTable CommandTable::Build() {
  CommandTable table;
  AddAccountCommands(table);
  AddAdCommands(table);
  AddCoinCommands(table);
  AddEventCommands(table);
  AddLeagueCommands(table);
  AddFriendCommands(table);
  AddCrossPromotion(table);
  AddLevelCommands(table);
  AddLoginCommands(table);
  AddQuestCommands(table);
  AddOfferCommands(table);
  AddRankingCommands(table);
  AddStoreCommands(table);
  AddTeamCommands(table);
  AddTreasureCommands(table);
  return table;
}
