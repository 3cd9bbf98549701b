/*
 * Answers one command by looking up its handler and running it on this Call. The player is loaded
 * when first asked for, changed in memory, and saved once the handler returns; a Refusal thrown on
 * the way skips that save. Records such as the remembered results go to the World at once.
 */
#include "standins/server/call.h"

#include <algorithm>
#include <utility>

#include "engine/log.h"

namespace {

// More than a queue holds after a long time offline.
constexpr std::size_t kRememberedResults = 500;
constexpr std::size_t kRememberedPurchases = 50;

}  // namespace

Call::Call(World& world, const Json& params, std::string playerId)
    : world(world), params(params), playerId(std::move(playerId)) {}

void Call::Run(std::string_view command) {
  const auto handler = world.commands.handlers.find(command);
  if (handler == world.commands.handlers.end()) {
    LogWarning("[StandInServer] No handler for the command '{}'", command);
    throw Refusal("unknown command");
  }
  handler->second(*this);
  // Empty if the handler never asked for the player, and then there is nothing to save.
  if (player) world.SavePlayer(*player);
}

bool Call::HasPlayer() {
  if (!player) player = world.LoadPlayer(playerId);
  return player.has_value();
}

UserInfo_Jons& Call::Player() {
  if (!HasPlayer()) throw Refusal("unknown player");
  return *player;
}

bool Call::IsRepeatedResult() {
  const std::string digest = std::to_string(std::hash<std::string>()(DumpJson(params)));
  auto heard = Load<std::vector<std::string>>("results");
  if (std::ranges::find(heard, digest) != heard.end()) return true;
  // The oldest goes first, so the list stays at 500.
  if (heard.size() >= kRememberedResults) heard.erase(heard.begin());
  heard.push_back(digest);
  Save("results", heard);
  return false;
}

bool Call::IsRepeatedPurchase() {
  const auto hash = Param<std::string>("hash");
  if (hash.empty()) throw Refusal("bad hash");
  auto seen = Load<std::vector<std::string>>("purchases");
  const bool isRepeat = std::ranges::find(seen, hash) != seen.end();
  // "1" marks a new purchase and "0" a repeat, which the handler must not grant again.
  answer["result_code"] = isRepeat ? "0" : "1";
  if (isRepeat) return true;
  if (seen.size() >= kRememberedPurchases) seen.erase(seen.begin());
  seen.push_back(hash);
  Save("purchases", seen);
  return false;
}

void Call::Charge(int coins) {
  // A negative price would add coins.
  if (coins < 0 || Player().coin < coins) throw Refusal("not enough coins");
  Player().coin -= coins;
}

void GrantItems(Call& call, const std::vector<RewardSlot>& rewards) {
  for (const RewardSlot reward : rewards) {
    // Rewards whose id is not in the catalogue are passed over.
    if (call.world.Catalogue().FindCatalogueItem(reward.id)) {
      call.Player().AddItem(reward.id, reward.count);
    }
  }
}

int SecondsUntil(const Call& call, std::int64_t moment) {
  // Compared in 64 bits before the cast: a moment long past becomes 0 and cannot overflow the int.
  return static_cast<int>(std::max<std::int64_t>(0, moment - call.world.Now()));
}
