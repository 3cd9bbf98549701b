// What the stand-in server makes of the hunt's results, however they reach it.
#include "support/online_game.h"

namespace {

// Settle follows each result, so the next is sent only after the last has been answered or has
// failed under the fault in force.
class HuntResults : public OnlineGame {
 protected:
  // A negative level is a loss.
  void Report(std::initializer_list<int> levels) {
    for (const int level : levels) {
      Globals().NowPlayTreasureLevel = std::abs(level);
      Client().GameResulttBox({.isSuccess = level > 0, .level = std::abs(level)});
      Settle();
    }
  }
};

TEST_F(HuntResults, NoneOvertakesThoseThatWaitInTheQueue) {
  Report({1, 2});
  Wire().SetFault(ServerFault::Absent);
  // The first wins bring the level to 3. This loss must reach the server before the wins after it:
  // back to 1, then 1, 2 and 3 won give 4. Arriving later, it would undo them.
  Report({-3});
  Wire().SetFault(ServerFault::LostReply);
  Report({1, 2});
  Wire().SetFault(ServerFault::None);
  Report({3});
  EXPECT_FALSE(Queue().IsOfflineDataExist());
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 4);

  Wire().SetFault(ServerFault::Absent);
  Report({4});
  Wire().SetFault(ServerFault::None);
  Report({5});
  ASSERT_TRUE(Client().treasureResult);
  EXPECT_EQ(Client().treasureResult->rewardInfo.size(), 5u);
}

TEST_F(HuntResults, TheBoxIsOnlyForOneWhoHasWonFourLevelsOfThisHunt) {
  // Only the win at level 1 counts, since 4 and 5 skip ahead.
  Report({1, 4, 5});
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 2);
  Report({2, 3, 4});
  const int oldHunt = NetworkManager::tboxID();
  game.SkipHours(73);
  Client().SendCheckTreasure();
  Settle();
  EXPECT_EQ(Player().game_level_tbox, 1);
  EXPECT_EQ(NetworkManager::tBoxlevelInfoList().size(), 5u);
  // Puts the old hunt's id back after comparing it, so the results that follow name a hunt that is
  // over.
  EXPECT_NE(std::exchange(NetworkManager::tboxID(), oldHunt), oldHunt);
  Report({1, 5});
  EXPECT_EQ(PlayerOnServer().game_level_tbox, 1);
  EXPECT_EQ(PlayerOnServer().coin, kCoins);
  EXPECT_FALSE(Client().treasureResult);
}

}  // namespace
