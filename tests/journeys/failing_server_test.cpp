// Whatever is wrong with the server, a player who has every feature gets to the map, gets back to
// it from each of its buttons, and can play.
#include "engine/scene.h"
#include "support/online_game.h"
#include "support/server_faults.h"
#include "support/veteran.h"
#include "support/wayfinder.h"

namespace {

class AFailingServer : public testing::TestWithParam<ServerFault> {
 protected:
  AFailingServer() { StartAsVeteran(game).Restart(1); }

  // Long frames, so that time-outs do not take thousands of them.
  void SitOut(const std::function<bool()>& isOver) {
    for (int frame = 0; !isOver() && frame < 1000; ++frame) game.SkipHours(2.0 / 3600);
    ASSERT_TRUE(isOver());
  }
  void BootToLobby() {
    game.Boot();
    SitOut([] { return CurrentScene().name == "Lobby"; });
  }
  void GetBackToMap() {
    game.Run(1);
    SitOut([] { return Wire().IsIdle(); });
    ReturnToMap(game);
  }

  void ExpectLobbyIsUsable() {
    GetBackToMap();
    for (const char* button : {"Quests", "League", "Teams", "Ranking", "Inbox", "Gacha", "Mission",
                               "OneClear", "Sale", "Piggy", "LifeUI", "CoinUI", "Treasure"}) {
      SCOPED_TRACE(button);
      // A feature of which the server has not told has no button.
      if (!game.IsShown(button)) continue;
      game.Tap(button);
      GetBackToMap();
    }
    if (game.RunUntil([this] { return game.IsShown("LeaveTreasure"); }, 2)) {
      game.Run(7);
      GetBackToMap();
      game.Tap("LeaveTreasure").Run(2);
    }
    GoOnTo(game, kVeteranLevel);
  }

  Game game;
};

TEST_P(AFailingServer, FromTheStartLeavesTheLobbyUsable) {
  Wire().SetFault(GetParam());
  BootToLobby();
  ExpectLobbyIsUsable();
}

TEST_P(AFailingServer, AfterTheLoginLeavesTheLobbyUsable) {
  BootToLobby();
  GetBackToMap();
  Wire().SetFault(GetParam());
  game.Load("Lobby");
  ExpectLobbyIsUsable();
}

INSTANTIATE_TEST_SUITE_P(Deaf, AFailingServer, testing::ValuesIn(kFaults));
INSTANTIATE_TEST_SUITE_P(Mute, AFailingServer, testing::Values(ServerFault::LostReply));

}  // namespace
