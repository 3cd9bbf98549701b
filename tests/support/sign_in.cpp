/*
 * Signs a game in by calling the managers directly, and gives tests a way to read and change the
 * player on the server. SignIn chains its requests: the callback of the authentication sends
 * game_init_v2, whose reply goes to GameDataManager.
 */
#include "support/sign_in.h"

#include "core/game_data_manager.h"
#include "core/local_data_manager.h"
#include "net/command.h"
#include "net/network_manager.h"
#include "standins/server/stand_in_http_client.h"
#include "support/game.h"
#include "support/server_world.h"

void SignIn(Game& game) {
  const auto client = NetworkManager::Instance();
  const auto data = GameDataManager::Instance();
  data->SetGameLevelDataFromFile();
  const auto apply = [data](const Reply& reply) {
    data->SetAllGameData(DumpJson(reply.Document()));
  };
  const auto askForData = [client, apply] {
    client->Send(
        Command("game_init_v2").Set("MAX_LEVEL", GameDataManager::GetCachedLevelDataCount()),
        {client, apply});
  };
  client->proxy.send_check_auth({client, askForData});
  game.Until(GameDataManager::IsDataInitialized);
  // Data alone is not enough: other requests may still be under way and would otherwise run into
  // the test.
  UntilServerIsIdle(game);
}

void UntilServerIsIdle(Game& game) {
  constexpr double kLongerThanAllRetries = 200;
  game.Until([] { return Service<StandInHttpClient>().IsIdle(); }, kLongerThanAllRetries);
}

UserInfo_Jons PlayerOnServer() {
  // value() throws when the server does not know the device's id, so the player has to be there
  // first.
  return ServerWorld().LoadPlayer(LocalDataManager::GetBRUID()).value();
}

void ChangePlayer(const std::function<void(UserInfo_Jons&)>& change) {
  UserInfo_Jons player = PlayerOnServer();
  change(player);
  ServerWorld().SavePlayer(player);
  // The change runs twice, on two separate records, so it must not rely on running once. Adding 5
  // coins adds them to each record's own count.
  change(*NetworkManager::userInfo());
}
