// The first quest from its bubble to its coins, with fingers only.
#include <algorithm>

#include "features/quests/quest.h"
#include "puzzle/cascade/move_manager.h"
#include "support/auto_player.h"
#include "support/online_game.h"
#include "support/quests.h"
#include "support/reported.h"
#include "support/start.h"
#include "support/wayfinder.h"
#include "ui/locale_manager.h"
#include "ui/popup_define.h"

namespace {

// Repeats the level until it is won, since the automatic player can lose even with many moves.
void Win(Game& game, int level) {
  do {
    GoOnTo(game, level);
    // Set anew for each try, after entering, because a level starts with its own number of moves.
    MoveManager::Instance()->moveCount = 99;
  } while (!PlayToTheEnd(game));
}

// Through the clear dialog, and whatever the lobby shows before the board.
void GoOnToBoard(Game& game) {
  // Next goes first; other popups are backed out of only in the lobby, as back during a level
  // would pause it. After 40 tries it gives up, and the caller's check fails.
  for (int attempt = 0; attempt < 40 && !game.Run(1).IsShown("QuestPopup/Main"); ++attempt) {
    if (game.CanTap("LevelClearPopup/Button_Next")) {
      game.Tap("LevelClearPopup/Button_Next");
    } else if (POPUP_DEFINE::IsDisplayed() && NetworkManager::IsLobbyScene()) {
      game.PressBack();
    }
  }
  game.Run(1.5);
}

std::string Line(const char* telling) {
  return Tr(std::string("Tutorial_Description_Catch_Bunny_") + telling);
}

TEST(QuestJourney, TheBoardIntroducesItselfAtLevelSeven) {
  Game game;
  // Winning level 6 is what brings the player to 7, where the first quest is dealt.
  Win(StartAsReturningPlayer(game, {.level = 6}), 6);
  GoOnToBoard(game);
  EXPECT_EQ(game.TextOf("QuestGuide/Line"), Line("Dulcie_Telling_2_level7"));
  game.Tap("Slot1/Go").Run(1);
  Win(game, 7);
  game.UntilShown("LevelClearPopup/Main");
  EXPECT_EQ(game.TextOf("Quests/Quest1/Bar"), "1/10");
  EXPECT_GT(Reported("QUEST_INFO_LEVEL_SUCCESS_M"), 0);
}

TEST(QuestJourney, TheFirstQuestComesInTimeThoughEarlierPlayWaitsInTheQueue) {
  Game game;
  GoOnTo(StartAsReturningPlayer(game, {.level = 6}), 6);
  Wire().SetFault(ServerFault::Absent);
  // With no server to answer, this use stays in the queue, and the request for the first quest has
  // to get past it.
  Client().ItemUse(ItemId::kPunchGun);
  UntilServerIsIdle(game);
  Wire().SetFault(ServerFault::None);
  MoveManager::Instance()->moveCount = 99;
  ASSERT_TRUE(PlayToTheEnd(game));
  GoOnToBoard(game);
  EXPECT_EQ(game.TextOf("QuestGuide/Line"), Line("Dulcie_Telling_2_level7"));
}

TEST(QuestJourney, NibsIsCaughtAtLevelSeventeen) {
  Game game;
  StartAsReturningPlayer(game, {.level = 16, .coins = 0}).Run(2);
  auto quests = QuestsOnServer();
  // One short of the goal of 10, so the next win completes the chase.
  quests.at(0).process_value = 9;
  GiveQuests(quests);
  Win(game, 16);
  GoOnToBoard(game);
  EXPECT_EQ(game.TextOf("QuestGuide/Line"), Line("Bunny_Telling_2_level17"));
  // Read after the level, so that only the quest's own 30 coins are measured.
  const int coins = Player().coin;
  game.Tap("Slot1/Claim").Run(3);
  EXPECT_EQ(game.TextOf("QuestGuide/Line"), Line("Bunny_Telling_3_level17"));
  EXPECT_EQ(Player().coin, coins + 30);
  EXPECT_GT(Reported("QUEST_INFO_NEW_M_2"), 0);

  // The crash allows no orderly saving: the coins must already be kept, and the claimed quest must
  // not return to pay again.
  game.Crash().Boot().UntilScene("Lobby");
  EXPECT_EQ(Player().coin, coins + 30);
  EXPECT_FALSE(FindQuest(quests[0].qid));
}

}  // namespace
