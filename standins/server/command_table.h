// The commands of the stand-in server. A feature adds one file to commands/ with its handlers and
// a function that enters them, and names that function in command_table.cpp:
//
//   void ClaimGift(Call& call) {
//     auto gifts = call.Load<Gifts>("gifts");
//     if (!gifts.Take(call.Param<int>("gid"))) throw Refusal("no such gift");
//     call.Save("gifts", gifts);
//     call.Player().coin += kGiftCoins;
//     call.answer["result"]["coin"] = kGiftCoins;
//   }
//
//   void AddGiftCommands(CommandTable& table) { table.handlers["claim_gift"] = ClaimGift; }
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

class Call;
class World;
struct UserGameDataContainer;
struct UserGameDataToSave;

// A level of the map that has ended; its other figures are among the call's parameters.
struct EndedLevel {
  int level = 0;
  // The trophy of this play (0 for a loss, 4 for crystal) and the best one before it.
  int grade = 0;
  int previousGrade = 0;
};

struct CommandTable {
  static CommandTable Build();

  std::map<std::string, void (*)(Call&), std::less<>> handlers;
  // Each adds its feature's share to the game-init reply.
  std::vector<void (*)(Call&, UserGameDataContainer&)> onGameInit;
  // The reverse, for a player whom the server has lost: each takes back from the device's copy of
  // that reply what it can. Whatever none takes back starts anew.
  std::vector<void (*)(Call&, const UserGameDataToSave&)> onRebuild;
  // Run once for each result, also for one that was queued offline or arrives again.
  std::vector<void (*)(Call&, const EndedLevel&)> onLevelEnd;
  // Each names the drawing ("portraits/fox@blue") to serve for a path, or nothing. For addresses
  // that the game puts together; those that the server sends need only World::PictureAddress.
  std::vector<std::string (*)(World&, std::string_view path)> pictures;
};

void AddAccountCommands(CommandTable& table);
void AddAdCommands(CommandTable& table);
void AddCoinCommands(CommandTable& table);
void AddCrossPromotion(CommandTable& table);
void AddEventCommands(CommandTable& table);
void AddFriendCommands(CommandTable& table);
void AddLeagueCommands(CommandTable& table);
void AddLevelCommands(CommandTable& table);
void AddLoginCommands(CommandTable& table);
void AddQuestCommands(CommandTable& table);
void AddOfferCommands(CommandTable& table);
void AddRankingCommands(CommandTable& table);
void AddStoreCommands(CommandTable& table);
void AddTeamCommands(CommandTable& table);
void AddTreasureCommands(CommandTable& table);
