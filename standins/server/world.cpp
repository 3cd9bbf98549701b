/*
 * Keeps the server's records as JSON text in a SQLite file, in one table for players and one for
 * what is shared, and reads the shipped catalogue and levels from the resources. Open has to come
 * before any use of the records; the shipped data does not need it. The typed Load and Save of the
 * header go through the four text functions at the end, where a missing row reads as empty text.
 * Shipped data is parsed at first use and then kept, so references to it hold as long as the World
 * does.
 */
#include "standins/server/world.h"

#include <algorithm>
#include <stdexcept>

#include "core/game_constant.h"
#include "core/zip_util.h"
#include "engine/clock.h"
#include "engine/strings.h"
#include "platform/files.h"

namespace {

// Having a record of this name is what makes an owner a player: PlayerIds lists by it, and
// AddSharedTable sorts the old records by it.
constexpr const char* kProfile = "profile";

struct Profile {
  UserInfo_Jons user;
  RECORD_FIELDS(user, user.myItemList)
};

std::filesystem::path DatabaseIn(const std::filesystem::path& folder) {
  std::error_code ignored;  // Opening the file fails next.
  MakePrivateFolder(folder, ignored);
  return folder / World::kFileName;
}

std::string Resource(const std::string& name) {
  auto contents = Files::ReadResource(name);
  if (!contents) throw std::runtime_error(name + " is missing");
  return std::move(*contents);
}

// Both packed files hold an array of one record.
template <class T>
T OnlyElementOf(std::string_view text) {
  auto elements = ParseRecord<std::vector<T>>(text);
  if (!elements || elements->empty()) throw std::runtime_error("the packed data is damaged");
  return std::move(elements->front());
}

// Older files hold the shared records among the players', under owners that have no profile.
void AddSharedTable(Database& database) {
  // All three steps or none. If the table stayed behind alone, Open would find it next time and
  // never move the records.
  Database::Transaction transaction(database);
  database.Run(
      "CREATE TABLE shared (kind TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (kind, name))");
  // The columns match by position, so the owner becomes the kind: a record "book" of an owner
  // "teams" without a profile turns into kind "teams", name "book".
  database.Run(
      "INSERT INTO shared SELECT * FROM records "
      "WHERE owner NOT IN (SELECT owner FROM records WHERE name = ?)",
      {kProfile});
  database.Run("DELETE FROM records WHERE owner IN (SELECT kind FROM shared)");
  transaction.Commit();
}

// Expects text in the first column; std::get throws on anything else.
std::string OnlyText(std::vector<Database::Row> rows) {
  return rows.empty() ? std::string() : std::move(std::get<std::string>(rows[0][0]));
}

}  // namespace

World::World(const Clock& clock) : commands(CommandTable::Build()), clock(clock) {}

void World::Open(const std::filesystem::path& dataFolder) {
  database.Open(DatabaseIn(dataFolder));
  // SQLite answers "ok" in a single row when it finds nothing wrong, and otherwise describes the
  // problems, of which the first becomes the error. Checked before any table is touched.
  if (const std::string verdict = OnlyText(database.Run("PRAGMA quick_check")); verdict != "ok") {
    throw DatabaseError(verdict, true);
  }
  database.Run(
      "CREATE TABLE IF NOT EXISTS records "
      "(owner TEXT, name TEXT, json TEXT NOT NULL, PRIMARY KEY (owner, name))");
  // Also true of a brand-new file, where `records` is still empty and nothing moves. `records` has
  // to exist by now, because the move reads from it.
  if (database.Run("SELECT 1 FROM sqlite_master WHERE name = 'shared'").empty()) {
    AddSharedTable(database);
  }
}

const UserGameDataContainer& World::Catalogue() {
  if (!catalogue)
    catalogue = OnlyElementOf<NewItems>(Resource("InitData/HexaGameInit_first")).result;
  return *catalogue;
}

std::optional<int> World::Option(std::string_view key) {
  const auto& options = Catalogue().optionList;
  const auto option = std::ranges::find(options, key, &OptionInfo_List::option_id);
  // Empty both for an unknown key and for a value that is not a number.
  return option == options.end() ? std::nullopt : ParseInt(option->option_value);
}

int World::LevelCount() {
  // A count that cannot be read becomes 0, and that 0 is kept too.
  if (!levelCount) levelCount = ParseInt(Resource("InitData/GameLevelData_Count")).value_or(0);
  return *levelCount;
}

const GameLevelDataContainer& World::Levels() {
  if (!levels) {
    const auto text = ZipUtil::DecompressBytes(Resource("InitData/GameLevelData"));
    // When unpacking fails, the empty text makes OnlyElementOf throw, and `levels` stays unset.
    levels = OnlyElementOf<GameLevelDataContainer>(text.value_or(""));
  }
  return *levels;
}

const GameInfo_Json* World::FindLevel(int level) {
  const auto& list = Levels().gameRankList;
  // Levels count from 1 and the list from 0: in a list of 500, level 1 is at index 0 and level 500
  // at 499, while 0 and 501 give null.
  return level >= 1 && level <= std::ssize(list) ? &list[level - 1] : nullptr;
}

std::vector<std::string> World::PlayerIds() {
  std::vector<std::string> ids;
  for (const auto& row :
       database.Run("SELECT owner FROM records WHERE name = ? ORDER BY owner", {kProfile})) {
    ids.push_back(std::get<std::string>(row[0]));
  }
  return ids;
}

std::optional<UserInfo_Jons> World::LoadPlayer(const std::string& id) {
  auto profile = ParseRecord<Profile>(LoadText(id, kProfile));
  return profile ? std::optional(std::move(profile->user)) : std::nullopt;
}

void World::SavePlayer(const UserInfo_Jons& player) {
  // The key is the id inside the record, so `br_uid` has to be set before saving.
  Save(player.br_uid, kProfile, Profile{player});
}

UserInfo_Jons World::StartAfresh(const std::string& id) {
  // Removes every record of this owner, not just the profile. Shared records stay, and so does the
  // player's place in a team.
  database.Run("DELETE FROM records WHERE owner = ?", {id});
  // A copy, so the catalogue's own starting player stays as it was for the next one.
  UserInfo_Jons player = Catalogue().userInfo;
  player.br_uid = id;
  SavePlayer(player);
  return player;
}

std::int64_t World::Now() const { return clock.UnixMilliseconds() / 1000; }

// Division drops the rest: with 86,400 seconds to the day, second 172,799 is still day 1 and
// 172,800 begins day 2.
std::int64_t World::Today() const { return Now() / GameConstant::ONE_DAY; }

std::string World::LoadText(const std::string& owner, const std::string& name) {
  return OnlyText(
      database.Run("SELECT json FROM records WHERE owner = ? AND name = ?", {owner, name}));
}

void World::SaveText(const std::string& owner, const std::string& name, const std::string& text) {
  // Owner and name form the primary key, so a second save replaces the first instead of adding a
  // row.
  database.Run("INSERT OR REPLACE INTO records VALUES (?, ?, ?)", {owner, name, text});
}

std::string World::LoadSharedText(const std::string& kind, const std::string& name) {
  return OnlyText(
      database.Run("SELECT json FROM shared WHERE kind = ? AND name = ?", {kind, name}));
}

void World::SaveSharedText(const std::string& kind, const std::string& name,
                           const std::string& text) {
  database.Run("INSERT OR REPLACE INTO shared VALUES (?, ?, ?)", {kind, name, text});
}
