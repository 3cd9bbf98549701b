#include <httplib.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "core/game_data_manager.h"
#include "engine/draw/picture.h"
#include "standins/server/loopback_host.h"
#include "standins/server/stand_in_server.h"
#include "support/online_game.h"

namespace {

// The game's clock is driven but the wire is real, so each frame gives it a moment.
void Until(Game& game, const std::function<bool()>& condition) {
  game.Until(
      [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return condition();
      },
      600);
}

TEST(RealHttp, APlayerSignsInPlaysOfflineAndSpendsCoins) {
  const TemporaryFolder serverFolder;
  const SystemClock clock;
  StandInServer server(serverFolder.Path(), clock);
  // Port 0 lets the system pick a free one, so the address has to be asked from the host. The game
  // is declared after the host and is therefore gone before the server shuts down.
  const LoopbackHost host(server, 0);
  GameOptions options;
  options.configuration.UseServer(host.Address());
  Game game(options);

  const auto data = GameDataManager::Instance();
  data->SetGameLevelDataFromFile();
  Client().proxy.send_check_auth({});
  Until(game, [] { return Client().checkAuthFinished && Client().InitialVersionCheckSuccessed; });
  Client().Send(
      Command("game_init_v2").Set("MAX_LEVEL", 9999),
      {data, [&](const Reply& reply) { data->SetAllGameData(DumpJson(reply.Document())); }});
  Until(game, GameDataManager::IsDataInitialized);

  // A long journey: the queue grows beyond what web servers allow a form by default.
  game.GoOffline().Run(1);
  // Levels 1 and 2 take turns, fifteen wins each. The player must end at level 3: repeated wins go
  // no further.
  for (int play = 0; play < 30; ++play) WinLevel(1 + play % 2);
  game.GoOnline();
  Until(game, [] { return !Queue().IsOfflineDataExist(); });

  Outcome purchase;
  const int coins = Player().coin;
  Client().SendLifeBuy(purchase.Success(), purchase.Failure());
  // Waits for either outcome, so a failed purchase ends the wait at once and shows up in the
  // checks.
  Until(game, [&] { return purchase.successes + purchase.failures > 0; });
  EXPECT_LT(Player().coin, coins);
  EXPECT_EQ(Player().game_level, 3);
  EXPECT_FALSE(std::filesystem::exists(game.DataFolder() / "server.db"));
}

TEST(RealHttp, PicturesAreServedButNotToWebPages) {
  const TemporaryFolder folder;
  const SystemClock clock;
  StandInServer server(folder.Path(), clock);
  const LoopbackHost host(server, 0);
  httplib::Client client(host.Address());
  const char* path = "/pictures/events/hat@blue.png";
  EXPECT_NE(Picture::FromBytes(client.Get(path)->body), nullptr);
  // Browsers add Origin to cross-site requests made by a page's scripts, and put the name the page
  // used for the server into Host. A foreign value in either is refused.
  EXPECT_EQ(client.Get(path, {{"Origin", "https://page.example"}})->status, 403);
  EXPECT_EQ(client.Get(path, {{"Host", "page.example"}})->status, 403);
}

TEST(RealHttp, NobodyHoldsTheServerUp) {
  const TemporaryFolder folder;
  const SystemClock clock;
  StandInServer server(folder.Path(), clock);
  const LoopbackHost host(server, 0);
  const auto post = [&](const Json& message) {
    return httplib::Client(host.Address())
        .Post("/fennelwick/api.php", httplib::Params{{"commands", DumpJson(message)}});
  };
  const Json command = {{"cmd", "check_language"}, {"params", Json::object()}};
  EXPECT_EQ(post(Json::array({command, command, command, command}))->status, 200);
  // The batch of four passes, so it is the number of commands that gets this one refused.
  EXPECT_EQ(post(Json(std::vector<Json>(2000, command)))->status, 413);

  std::atomic<bool> isOver = false;
  std::vector<std::jthread> uploads;
  for (int i = 0; i < 24; ++i) {
    uploads.emplace_back([&] {
      const auto drip = [&](std::size_t, std::size_t, httplib::DataSink& sink) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        // One byte every 20 milliseconds would take more than five hours for the promised
        // 1,048,576, so the uploads stay open until isOver makes the sender give up.
        return !isOver && sink.write("x", 1);
      };
      httplib::Client(host.Address()).Post("/fennelwick/api.php", 1 << 20, drip, "text/plain");
    });
  }
  std::this_thread::sleep_for(std::chrono::milliseconds(200));
  // Checks that a reply arrives at all while the 24 uploads hang, whatever its status.
  EXPECT_TRUE(post(command));
  // Must come before the end of the scope, where the threads are joined: they look at this flag
  // alone and would otherwise go on sending.
  isOver = true;
}

}  // namespace
