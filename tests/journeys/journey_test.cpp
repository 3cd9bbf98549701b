// The game as a player meets it, from the boot scene on and with fingers only. The one liberty
// taken is with the number of moves, so that a level's tuning cannot decide who wins.
#include <gtest/gtest.h>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "engine/scene.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/play.h"
#include "support/sign_in.h"
#include "support/start.h"
#include "support/wayfinder.h"

namespace {

// Everything that a restart has to keep.
struct Progress {
  int level = 0;
  int coins = 0;
  int lives = 0;
  std::vector<int> grades;
  std::vector<int> items;
  RECORD_FIELDS(level, coins, lives, grades, items)
};

// Gathers the progress as text, so that two moments can be compared with one EXPECT_EQ and a
// failure shows both in full.
std::string CurrentProgress() {
  const UserInfo_Jons& player = *NetworkManager::userInfo();
  // Filled by position: level, coins and lives must stay the first three fields, in this order.
  Progress progress{player.game_level, player.coin, LifeManager::Instance()->life};
  // The current level is not won yet and has no grade to compare. A player at level 5 gives the
  // grades of levels 1 to 4.
  for (int level = 1; level < player.game_level; ++level) {
    progress.grades.push_back(GameDataManager::Instance()->GetStarPoint(level));
  }
  for (const int iid : ItemId::kInGameItems) progress.items.push_back(player.ItemCount(iid));
  return ToJsonText(progress);
}

class Journey : public testing::Test {
 protected:
  bool PlayWith(int moves) {
    // Answers whether the level was won. Tutorial turns are played first and the moves set after
    // them, so the tutorial uses up none of the number asked for.
    WaitForRest(game);
    while (Globals().isTutorial && PlayOneTurn(game)) {
    }
    MoveManager::Instance()->moveCount = moves;
    return PlayToTheEnd(game);
  }

  // Starts in the level `first`.
  void WinThreeLoseOneAndRestart(int first) {
    for (int level = first; level < first + 3; ++level) {
      ASSERT_TRUE(PlayWith(200)) << level;
      GoOnTo(game, level + 1);
    }
    // A single move is meant to lose. The level stays the same, so `first` + 3 is played again:
    // from 1, the player wins 1 to 3, loses 4, wins 4 and stands at 5.
    ASSERT_FALSE(PlayWith(1));
    GoOnTo(game, first + 3);
    ASSERT_TRUE(PlayWith(200));
    ReturnToMap(game);
    EXPECT_EQ(NetworkManager::userInfo()->game_level, first + 4);
    EXPECT_EQ(PlayerOnServer().game_level, first + 4);
    // The one defeat costs a life, unless lives are free at the time.
    EXPECT_TRUE(LifeManager::Instance()->life == 4 || LifeManager::Instance()->isFreeLife == 1);

    const std::string progress = CurrentProgress();
    game.Restart().Boot().UntilScene("Lobby").Run(1);
    EXPECT_EQ(CurrentProgress(), progress);
    // The second round is harder: the game gets no orderly end, and it boots without a network to
    // ask.
    game.Crash().GoOffline().Boot().UntilScene("Lobby").Run(1);
    EXPECT_EQ(CurrentProgress(), progress);
  }

  Game game;
};

TEST_F(Journey, FromTheFirstLaunch) {
  game.Boot().Run(1.5).Type("30").Step(2).Tap("Button_OK").Run(1).Tap("Button_Play");
  game.UntilScene("GamePlay");
  WinThreeLoseOneAndRestart(1);
}

TEST_F(Journey, FromLevel45) {
  StartAsReturningPlayer(game, {.level = 45, .coins = 500});
  GoOnTo(game, 45);
  WinThreeLoseOneAndRestart(45);
}

TEST_F(Journey, AClearOfflineSurvivesACrashBeforeTheMapMovesOn) {
  // Offline before the level starts, so the server cannot have heard of the clear.
  StartAsReturningPlayer(game, {.level = 4}).Run(1).GoOffline();
  GoOnTo(game, 4);
  ASSERT_TRUE(PlayWith(200));
  // The button is waited for but not tapped. The win has to be saved by the time the popup shows
  // it.
  game.UntilShown("LevelClearPopup/Button_Next");
  game.Crash().GoOffline().Boot().UntilScene("Lobby").Run(1);
  EXPECT_EQ(NetworkManager::userInfo()->game_level, 5);
}

TEST_F(Journey, AnOfflinePlayersFirstClearSurvivesIt) {
  StartAsNewPlayer(game.GoOffline());
  ASSERT_TRUE(PlayWith(200));
  game.UntilShown("LevelClearPopup/Button_Next");
  // The profile exists by now, so the login is passed with its play button alone, without typing
  // anything.
  game.Restart().GoOffline().Boot().UntilShown("Login/Button_Play").Tap("Button_Play");
  game.UntilScene("Lobby").Run(1);
  EXPECT_EQ(NetworkManager::userInfo()->game_level, 2);
  EXPECT_TRUE(game.CanTap("Settings"));
}

}  // namespace
