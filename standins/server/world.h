// Everything that the stand-in server knows: its players, and the catalogue and levels that the
// game ships with.
//
// A player is a set of named records. The user record and the stock of items are the "profile";
// each feature keeps what else it needs under a name of its own, so no feature needs a table.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "core/records/game_init_records.h"
#include "engine/record.h"
#include "platform/database.h"
#include "standins/server/command_table.h"

class Clock;

class World {
 public:
  World(const std::filesystem::path& dataFolder, const Clock& clock);

  // The first-run data: the catalogue, the options, and what a new player starts with.
  const UserGameDataContainer& Catalogue();
  // A number of the catalogue's option table.
  std::optional<int> Option(std::string_view key);
  int LevelCount();
  const GameLevelDataContainer& Levels();
  // Null when there is no such level.
  const GameInfo_Json* FindLevel(int level);

  std::vector<std::string> PlayerIds();
  std::optional<UserInfo_Jons> LoadPlayer(const std::string& id);
  void SavePlayer(const UserInfo_Jons& player);
  // Forgets all that is known of the player, and gives them what a new one has.
  UserInfo_Jons StartAfresh(const std::string& id);

  // `owner` is a player's id, or any other name for what belongs to no player ("teams").
  template <class T>
  T Load(const std::string& owner, const std::string& name) {
    return ParseRecord<T>(LoadText(owner, name)).value_or(T{});
  }
  template <class T>
  void Save(const std::string& owner, const std::string& name, const T& record) {
    SaveText(owner, name, ToJsonText(record));
  }

  std::int64_t Now() const;

  // Nobody is asked to accept a privacy policy that they cannot read.
  bool hasPolicyPage = false;
  // Tests that want nobody else about switch them off.
  bool hasComputerPlayers = true;
  Database database;
  CommandTable commands;

 private:
  std::string LoadText(const std::string& owner, const std::string& name);
  void SaveText(const std::string& owner, const std::string& name, const std::string& text);

  const Clock& clock;
  std::optional<int> levelCount;
  std::optional<UserGameDataContainer> catalogue;
  std::optional<GameLevelDataContainer> levels;
};
