/*
 * Plays boards whose text carries a lesson and checks what each step shows, which touches it
 * accepts and that nothing of it remains afterwards. The steps are written after the board as say,
 * lift, swap, item, touch and show. While a step is up, Globals().isTutorial is set and gestures
 * other than the taught one are refused. A lesson ends with its last step or with a skip, and
 * ExpectNoTrace then checks the flag, the overlay parts and the depth of the pieces. Most tests
 * finish with an ordinary turn to show that the board is playable again.
 */
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "core/local_data_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "puzzle/level/tutorial_play_popup.h"
#include "support/auto_player.h"
#include "support/play.h"

namespace {

// The queues refill columns 0 to 2 with P, O and P after the taught match. The top row then reads
// P O P G Y, so no second match disturbs the counts.
const std::string kBoard =
    "queue 0 P / queue 1 O / queue 2 P / board / R R B G Y / G Y R O B / K O K P P / O K O K K / ";
// The swap brings the red from 2,1 up beside the reds at 0,0 and 1,0, the two lifted pieces.
const std::string kSwap = "say Button_Yes / lift 0,0 1,0 / swap 2,1 2,0 / ";

std::string Words(const Game& game) { return game.TextOf("Speech/Words"); }

void ExpectNoTrace(const Game& game) {
  EXPECT_FALSE(Globals().isTutorial);
  for (const char* part : {"Speech", "Icon_Arrow", "Icon_Move1", "Icon_Finger"})
    EXPECT_FALSE(game.IsShown(part)) << part;
  for (const DataPos cell : kCellsByRow) {
    // A lifted piece is drawn in front at a depth of -1000 or less, so a greater z means that it
    // was put back. Empty cells have no piece to check.
    if (BlockAt(cell)) EXPECT_GT(BlockAt(cell)->node->position.z, -1000);
  }
}

TEST(Tutorials, ASwapStepTakesOnlyItsSwapAndTheNextStepsFollow) {
  auto game =
      Play(Board(kBoard + kSwap + "say Button_No / show goals / say Button_OK / show moves"));
  EXPECT_EQ(Words(game), "Yes");
  EXPECT_TRUE(game.IsShown("Icon_Finger"));
  EXPECT_FALSE(game.CanTap("Pause"));
  // This swap would line up four pinks in the bottom row. It costs no move, so it was the lesson
  // that refused it and not the lack of a match.
  game.Swipe({2, 2}, Down).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 30);

  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
  EXPECT_EQ(Words(game), "No");
  game.Run(2).Tap("Speech/Button_Next");
  EXPECT_EQ(Words(game), "OK");
  game.Tap("TutorialNext").Step(2);
  ExpectNoTrace(game);
  EXPECT_TRUE(PlayOneTurn(game));
  EXPECT_TRUE(Globals().isTutorialFinished);
}

// Three of the nine reds are collected, which leaves 6. The second step may begin only when the
// goal labels have caught up with what is still flying.
TEST(Tutorials, TheNextWordsWaitForWhatFliesToTheGoals) {
  auto game = Play(Board("goals red 9 / " + kBoard + kSwap + "say Button_No"));
  game.Swipe({2, 1}, Up).Until([] { return Globals().isTutorial; });
  EXPECT_EQ(game.GoalLeft(), 6);
  EXPECT_TRUE(GoalManager::Instance()->IsUpToDate());
}

// The counterpart of the test above: with no step to follow, the turn comes back while pieces are
// still on their way to the goals.
TEST(Tutorials, AfterTheLastStepTheBoardWaitsForNothing) {
  auto game = Play(Board("goals red 9 / " + kBoard + kSwap));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_FALSE(GoalManager::Instance()->IsUpToDate());
}

TEST(Tutorials, SkippingEndsThemForTheWholePlay) {
  auto game = Play(Board(kBoard + kSwap + "say Button_No"));
  game.Tap("TutorialSkip/Button_Skip");
  // The skipped lesson has a second step, which must not appear after this turn.
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
  ExpectNoTrace(game);
}

TEST(Tutorials, SkippingPutsTheTaughtItemAway) {
  auto game = Play(Board(
      kBoard +
      "say Button_Yes / item shovel / say Button_No / touch 4,0 / say Button_OK / touch 0,3"));
  game.Tap("Item3");
  // The shovel needs two touches. Skipping after the first leaves it half used, and if it stayed
  // in hand the swipe below would not count as a swap.
  game.TapCell({4, 0}).Step(5).Tap("TutorialSkip/Button_Skip");
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
  ExpectNoTrace(game);
}

TEST(Tutorials, EachItemIsTaughtForFreeAndAClosingWordStaysToBeRead) {
  // The shovel is aimed with two touches, the other items with one. The steps are built from this
  // list, one word and one touch for each cell.
  const struct {
    const char* name;
    int item;
    std::vector<DataPos> touches;
  } kCases[] = {{"punch-gun", ItemId::kPunchGun, {{4, 0}}},
                {"shovel", ItemId::kSandShovel, {{4, 0}, {0, 3}}},
                {"dart", ItemId::kCrossDart, {{1, 1}}},
                {"net-gun", ItemId::kNetGun, {{1, 1}}}};
  for (const auto& [name, item, touches] : kCases) {
    SCOPED_TRACE(name);
    // The item's arrow replaces the one at the cell.
    std::string steps = fmt::format("say Button_Yes / arrow 0,0 2 / item {} / ", name);
    for (const DataPos cell : touches)
      steps += fmt::format("say Button_No / touch {},{} / ", cell.x, cell.y);
    auto game = Play(Board("queue 4 R / " + kBoard + steps + "say Button_OK / lift 1,2"));
    EXPECT_FALSE(game.IsShown("Icon_Move1"));
    // While one item is taught, the buttons of the others must stay dead.
    EXPECT_FALSE(game.CanTap(item == ItemId::kPunchGun ? "Item3" : "Item2"));
    const std::string before = game.Grid();

    game.Tap(fmt::format("Item{}", item));
    // Cell 3,3 is not among the taught cells, so the armed item must not fire there.
    game.TapCell({3, 3}).Run(1);
    EXPECT_EQ(game.Grid(), before);
    for (const DataPos cell : touches) game.TapCell(cell).Step(5);
    game.UntilAtRest();
    EXPECT_NE(game.Grid(), before);
    // The stock begins at 3 and the lesson leaves it untouched.
    EXPECT_EQ(NetworkManager::userInfo()->ItemCount(item), 3);
    EXPECT_EQ(Globals().isNetGunTutorial, item == ItemId::kNetGun);
    EXPECT_EQ(Words(game), "OK");
    game.Tap("TutorialNext").Step(2);
    ExpectNoTrace(game);

    // The same item used outside the lesson is paid for, which brings the stock down to 2.
    game.Arm(item);
    for (const DataPos cell : touches) game.TapCell(cell);
    game.UntilAtRest();
    EXPECT_EQ(NetworkManager::userInfo()->ItemCount(item), 2) << "only the lesson is free";
    EXPECT_TRUE(PlayOneTurn(game));
  }
}

TEST(Tutorials, AnItemIsNotTaughtOnAReplayOrWithoutOneToUse) {
  // Three reasons to drop the lesson: the player is already past this level, has none of the item,
  // or is playing a challenge. The opening words must go too, not just the item step.
  const std::function<void()> kCases[] = {
      [] { ++NetworkManager::userInfo()->game_level; },
      [] { NetworkManager::userInfo()->FindItem(ItemId::kPunchGun)->item_cnt = 0; },
      [] { Globals().isChallenge = true; }};
  for (const auto& prepare : kCases) {
    auto game = Play(Board(kBoard + "say Button_Yes / item punch-gun / say Button_No / touch 0,0"),
                     {.prepare = prepare});
    ExpectNoTrace(game);
    EXPECT_FALSE(Globals().isPunchGunTutorial);
  }
}

TEST(Tutorials, AnObstaclePageMustBeReadAndThenLeadsOn) {
  auto game = Play(Board(kBoard + "say Button_OK / show jack / " + kSwap));
  // After two seconds the page is open but offers no button yet. The third second brings it, so
  // the page cannot be tapped away unread.
  game.Run(2);
  EXPECT_TRUE(TutorialPlayPopup::Instance()->IsOpen());
  EXPECT_FALSE(game.IsShown("TutorialNext"));
  game.Run(1).Tap("TutorialNext").Run(0.5);
  EXPECT_EQ(Words(game), "Yes");
  EXPECT_TRUE(PlayOneTurn(game));
}

TEST(Tutorials, APageWaitsUntilThePlayerResumesAGameThatWasLeftInThatVeryFrame) {
  auto game = Play(Board(kBoard + "say Button_OK / show jack"), {.waitsForFirstTurn = false});
  // Stops in the very frame in which the page is due, so that the loss of focus competes with its
  // opening.
  game.Until([] { return TimelineManager::Instance()->Is(EventType::ReadyInput); });
  // The game stays paused for three seconds, and the back key then resumes it. Only after that may
  // the page go on.
  game.LoseFocus().RegainFocus().Run(3).PressBack();
  game.UntilShown("TutorialNext").Run(1).Tap("TutorialNext").Run(0.5);
  EXPECT_TRUE(PlayOneTurn(game));
}

TEST(Tutorials, AFurtherBoardStartsItsOwnLesson) {
  auto game = Play(Board(kBoard + "goals red 3 / " + kSwap + "next / " + kBoard + "say Button_No"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(GameManager::Instance()->showedSubLevelCount, 1);
  EXPECT_EQ(Words(game), "No");
}

// Entries are parted by ^ and numbers by underscores. The empty entry, x_1, the lone 5 and the
// triple 1_2_3 are dropped, while _4__4 still gives 4,4 because empty pieces between underscores
// do not count.
TEST(Tutorials, WhatIsNotACellIsLeftOut) {
  EXPECT_EQ(TutorialManager::ParseBlockPosition("3_4^^x_1^5^1_2_3^_4__4"),
            (std::vector<DataPos>{{3, 4}, {4, 4}}));
}

TEST(ShieldHelp, ShowsItselfOnceAndThenBehindItsButton) {
  auto game =
      Play(Board("R R B G / G Y R s / K O K P", 1),
           {.isTreasure = true, .prepare = [] { Globals().obstacle_shield_able_level = 999; }});
  EXPECT_FALSE(game.IsShown("Help"));
  game.UntilShown("TutorialNext").Run(0.4).Tap("TutorialNext").UntilShown("Help");
  // The page is recorded as seen when it closes, and from then on it opens only from the Help
  // button.
  EXPECT_EQ(LocalDataManager::GetShowSheildTutorial(), 1);
  game.Tap("Help").Run(0.8).Tap("TutorialNext").Run(0.5);
  EXPECT_FALSE(TutorialPlayPopup::Instance()->IsOpen());

  // Clears the record of sounds, so that silence after the next tap means the tap was ignored.
  game.audio->played.clear();
  Globals().isCheckingTurn = true;
  game.Tap("Help").Run(0.5);
  EXPECT_TRUE(game.audio->played.empty()) << "a tap during a turn is ignored";
}

}  // namespace
