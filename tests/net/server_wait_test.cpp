#include "net/server_wait.h"

#include "support/online_game.h"

namespace {

class Waits : public OnlineGame {
 protected:
  bool IsUp(const char* part) { return Client().isNetWorking && game.Run(0.1).IsShown(part); }
};

TEST_F(Waits, TheScreenIsFreeOnceTheLastOfThemHasEnded) {
  ServerWait claim = ServerWait::Full();
  const ServerWait list = ServerWait::BehindDialogs();
  EXPECT_TRUE(IsUp("LoadingBlocker"));
  const ServerWait copy = claim;
  claim = {};
  EXPECT_TRUE(IsUp("LoadingBlocker"));
  copy.End();
  copy.End();
  EXPECT_TRUE(IsUp("LoadingTextAni"));
  EXPECT_FALSE(game.IsShown("LoadingBlocker"));
  list.Then(Action(WholeRun(), [] { EXPECT_FALSE(Client().isNetWorking); }))();
  EXPECT_FALSE(game.IsShown("LoadingTextAni"));
}

TEST_F(Waits, TheyEndWithTheirSceneHoweverLongTheyAreKept) {
  const ServerWait kept = ServerWait::Full();
  game.Load("Lobby").Run(1);
  EXPECT_FALSE(Client().isNetWorking);
  const ServerWait next = ServerWait::Full();
  kept.End();
  EXPECT_TRUE(Client().isNetWorking);
}

}  // namespace
