/*
 * Recovers from a lost or damaged database in two separate steps. One renames the broken files out
 * of the way; the other reads the device's offline copy and stores its player in the open world.
 * The second lets each command's onRebuild handler take back its own part, all within one
 * transaction.
 */
#include "standins/server/recovery.h"

#include "core/game_constant.h"
#include "core/game_data_manager.h"
#include "core/zip_util.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "standins/server/call.h"

namespace {

// A file that is missing, cannot be unpacked or parsed, or holds no element gives nothing, so the
// caller has one case to handle. Only the first element is used.
std::optional<UserGameDataToSave> DeviceCopyIn(const std::filesystem::path& dataFolder) {
  const auto file = ReadWholeFile(dataFolder / GameDataManager::PATH_PREVIOUS_GAME_INIT);
  const auto text = file ? ZipUtil::DecompressBytes(*file) : std::nullopt;
  auto elements = text ? ParseRecord<std::vector<ItemsToSaveFile>>(*text) : std::nullopt;
  if (!elements || elements->empty()) return std::nullopt;
  return std::move(elements->front().result);
}

// One who has never reached a server has all their play in the offline queue.
bool HasLoggedIn(const UserInfo_Jons& player) {
  const std::string& id = player.br_uid;
  return !id.empty() && id != GameConstant::EMPTY_BR_UID && id != GameConstant::OFF_BR_UID;
}

}  // namespace

void SetDatabaseAside(const std::filesystem::path& dataFolder) {
  LogWarning("[StandInServer] {} is damaged and has been set aside", World::kFileName);
  const std::string file = dataFolder / World::kFileName;
  // SQLite's log and shared memory files belong to the database beside them, so they move with it
  // and keep matching names, such as ".damaged-wal". Left behind, they would lie next to a new
  // database of the old name.
  for (const char* part : {"-wal", "-shm", ""}) {
    if (std::filesystem::exists(file + part)) {
      std::filesystem::rename(file + part, file + ".damaged" + part);
    }
  }
}

void RebuildLostPlayer(World& world, const std::filesystem::path& dataFolder) {
  const auto copy = DeviceCopyIn(dataFolder);
  if (!copy) return;
  const UserInfo_Jons& player = copy->userInfo;
  if (!HasLoggedIn(player) || !player.HasPlausibleLevel() || world.LoadPlayer(player.br_uid))
    return;

  Database::Transaction transaction(world.database);
  // Saved before the call is made, which is given only the player's id, and once more after the
  // handlers, which may have changed the player.
  world.SavePlayer(player);
  const Json noParams = Json::object();
  Call call(world, noParams, player.br_uid);
  for (const auto takeBack : world.commands.onRebuild) takeBack(call, *copy);
  world.SavePlayer(call.Player());
  transaction.Commit();
  LogWarning("[StandInServer] Rebuilt the player from the device's copy");
}
