#include "standins/server/call.h"

#include <utility>

Call::Call(World& world, const Json& params, std::string playerId)
    : world(world), params(params), playerId(std::move(playerId)) {}

void Call::Run(std::string_view command) {
  const auto handler = world.commands.handlers.find(command);
  if (handler == world.commands.handlers.end()) throw Refusal("unknown command");
  handler->second(*this);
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

void Call::Charge(int coins) {
  if (coins < 0 || Player().coin < coins) throw Refusal("not enough coins");
  Player().coin -= coins;
}
