// Everything that the stand-in server knows: its players, and the catalogue and levels that the
// game ships with.
//
// A player is a set of named records. The user record and the stock of items are the "profile";
// each feature keeps what else it needs under a name of its own, so no feature needs a table. What
// belongs to no player is kept apart, where no player's id can reach it.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "core/records/game_init_records.h"
#include "engine/record.h"
#include "platform/database.h"
#include "standins/server/command_table.h"
#include "standins/server/moment.h"

class Clock;

class World {
 public:
  static constexpr const char* kFileName = "server.db";

  explicit World(const Clock& clock);

  // Also opens the file anew. Throws a DatabaseError that says so when it is damaged.
  void Open(const std::filesystem::path& dataFolder);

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

  // A player's record of that name; the default one until it is first saved.
  template <class T>
  T Load(const std::string& playerId, const std::string& name) {
    T record = ParseRecord<T>(LoadText(playerId, name)).value_or(T{});
    if (BringMomentsNear(record, Now())) Save(playerId, name, record);
    return record;
  }
  template <class T>
  void Save(const std::string& playerId, const std::string& name, const T& record) {
    SaveText(playerId, name, ToJsonText(record));
  }
  // The same for what belongs to no player: `kind` is "teams" or "receipts".
  template <class T>
  T LoadShared(const std::string& kind, const std::string& name) {
    T record = ParseRecord<T>(LoadSharedText(kind, name)).value_or(T{});
    if (BringMomentsNear(record, Now())) SaveShared(kind, name, record);
    return record;
  }
  template <class T>
  void SaveShared(const std::string& kind, const std::string& name, const T& record) {
    SaveSharedText(kind, name, ToJsonText(record));
  }

  // Where the game can fetch a drawing of assets/art/ ("offers/banner@blue") as a picture.
  std::string PictureAddress(std::string_view drawing) const;

  std::int64_t Now() const;
  // The number of the day, which changes at midnight UTC.
  std::int64_t Today() const;

  // Nobody is asked to accept a privacy policy that they cannot read.
  bool hasPolicyPage = false;
  // Tests that want nobody else about switch them off.
  bool hasComputerPlayers = true;
  // The address at which the game reaches this server.
  std::string host;
  // Where the team chat is served, when that is not inside the game.
  std::string chatUrl;
  // Rises whenever a team or its chat may have changed, so that an idle chat reads nothing.
  int teamRevision = 0;
  Database database;
  CommandTable commands;

 private:
  std::string LoadText(const std::string& owner, const std::string& name);
  void SaveText(const std::string& owner, const std::string& name, const std::string& text);
  std::string LoadSharedText(const std::string& kind, const std::string& name);
  void SaveSharedText(const std::string& kind, const std::string& name, const std::string& text);

  const Clock& clock;
  std::optional<int> levelCount;
  std::optional<UserGameDataContainer> catalogue;
  std::optional<GameLevelDataContainer> levels;
};
