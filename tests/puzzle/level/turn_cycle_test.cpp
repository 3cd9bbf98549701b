/*
 * Plays whole turns on small boards written as text and checks how each turn ends: in a swap, a
 * win, a loss, a further board or a level that refuses to load. A test builds its game with
 * Play(Board(...)), drives it by swipes and by waits on a condition, and then reads the manager
 * singletons and Globals. Whatever must be in place before the level is built goes into the
 * prepare callback. Results meant for the server are read from the queue with Queued, where the
 * number of entries matters as much as their content.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/game_data_manager.h"
#include "core/game_global_data.h"
#include "features/store/lives/life_manager.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/level_text.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/obstacles/pierot_block.h"
#include "support/auto_player.h"
#include "support/play.h"
#include "support/reports.h"
#include "support/test_log.h"
#include "ui/popup_define.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Swiping 2,1 up makes three reds. The bottom rows keep a move in hand whatever falls.
const std::string kGrid = "board / R R B G / G Y R O / K O K P / O K O P / ";
// One match of three reds meets the goal and reaches the first star at 10 points, so a single swap
// wins.
const std::string kEasyWin = kGrid + "goals red 3 / stars 10 20 30 / ";

// The lambda copies both strings, because it runs later, inside Play, when the arguments are gone.
PlayOptions WithOption(std::string id, std::string value) {
  return {.prepare = [=] {
    NetworkManager::gameOptionList().push_back({.option_id = id, .option_value = value});
  }};
}

bool IsEvent(EventType event) { return TimelineManager::Instance()->Is(event); }

// The refused gestures are two taps on neighbouring cells, a diagonal drag from 2,1 to 1,0 and a
// drag across two cells from 2,2 to 2,0.
TEST(Touch, OnlyADragOntoANeighbourSwaps) {
  auto game = Play(Board(kGrid));
  const std::string before = game.Grid();
  game.TapCell({2, 1}).TapCell({2, 0}).Swipe({2, 1}, DataPos{1, 0}).Swipe({2, 2}, DataPos{2, 0});
  EXPECT_TRUE(IsAwaitingMove());
  // An open popup must block even the swipe that would match.
  POPUP_DEFINE::POPUP_STATE() = POPUP_DEFINE::POPUP_CONTINUE;
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.Grid(), before);

  // The same swipe now counts, which shows that the popup alone held it back. A board without a
  // moves rule starts with 30.
  POPUP_DEFINE::POPUP_STATE() = 0;
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
}

// The offset moves the grid by two cells each way, so the matching piece at 2,1 now lies at 4,3.
// The scale above 1 makes sure that the touch really has to be mapped through an enlarged board.
TEST(Touch, FindsTheCellsOfAnEnlargedBoard) {
  auto game = Play(Board(kGrid + "offset 2,2"));
  ASSERT_GT(GameManager::Instance()->BlocksObject->scale.x, 1);
  game.Swipe({4, 3}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
}

TEST(Winning, TheFinaleCashesEveryMoveAndReportsOnce) {
  auto game = Play(Board(kEasyWin + "moves 6"));
  game.Swipe({2, 1}, Up);
  // A stray call at any moment must not start a second celebration.
  game.Until([] { return GameManager::Instance()->isShowSuceesSlide; });
  game.Until([] {
    // Runs after each frame, so initGames is called again and again in the gaps where no special
    // is left but moves still are.
    if (GameManager::Instance()->specialBlockCount == 0 && MoveManager::Instance()->moveCount > 0)
      GameManager::Instance()->initGames();
    return IsLevelOver();
  });
  game.Run(2);
  GameManager::Instance()->initGames();
  game.Run(5);

  EXPECT_TRUE(IsLevelWon());
  EXPECT_EQ(game.MovesLeft(), 0);
  // Six moves less the winning swap leave five for the finale, each worth at least 3000, so 15000
  // is the floor. The same five must be kept in remainMoveCount although the counter itself runs
  // down to 0.
  EXPECT_GE(game.Score(), 5 * 3000);
  EXPECT_EQ(GameManager::Instance()->GetSpecialCount(), 0);
  EXPECT_EQ(Globals().remainMoveCount, 5);
  EXPECT_EQ(Globals().quest_gold_trophy, 1);
  EXPECT_EQ(Queued("game_end").size(), 1);
}

TEST(Winning, TheLightReturnsAsTheBannerLeaves) {
  auto game = Play(Board(kEasyWin + "moves 6"));
  game.Swipe({2, 1}, Up).UntilShown("LevelClearText").Run(1);
  // The node is held by reference, so its alpha can still be read once it is inactive and no
  // longer shown.
  const Ref<Node> shade = game.Get("Blocker");
  EXPECT_EQ(shade->alpha, 1);
  game.Until([&] { return !shade->IsActive(); });
  EXPECT_EQ(shade->alpha, 0);
}

// The swap meets the goal and uses up the last move in the same turn, and the win has to take
// precedence over the empty counter.
TEST(Winning, TheLastMoveStillWins) {
  auto game = Play(Board(kEasyWin + "moves 1"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsLevelWon());
}

// The three reds are collected, but the score stays far below 900000, so meeting the goals alone
// must end in a failure.
TEST(Winning, NeedsTheFirstStar) {
  auto game = Play(Board(kGrid + "goals red 3 / stars 900000 900001 900002 / moves 1"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsEvent(EventType::GameFailEnd));
}

TEST(Winning, ASkippedFinaleIsBookedOnce) {
  for (const bool isTreasure : {false, true}) {
    auto game =
        Play(Board(kEasyWin + "moves 20", isTreasure ? 1 : 200), {.isTreasure = isTreasure});
    // The swap leaves 19 moves. Waiting for fewer than 17 puts the skip in the middle of the
    // finale, with some moves cashed and most still in hand.
    game.Swipe({2, 1}, Up).Until([&] { return game.MovesLeft() < 17; });
    Globals().isOnSkip = true;
    GameManager::Instance()->CheckSkipClear();
    game.Run(5);
    // Announces the success a second time, which must not book the win again.
    TimelineManager::Instance()->SetEventType(EventType::GameSuccessEnd);
    game.Run(2);
    // More than ten moves left shows that the skip cut the finale short instead of letting it run
    // out.
    EXPECT_GT(game.MovesLeft(), 10);
    EXPECT_EQ(Queued(isTreasure ? "game_end_tbox" : "game_end").size(), 1);
  }
}

// Each case closes the game at one moment and starts it again. A win has to be booked once the
// last board's goals are met, even if the finale has not begun, but not while a further board is
// still to be played.
TEST(Winning, IsBookedOnceThoughTheGameIsClosedMeanwhile) {
  const std::string oneBoard = kEasyWin + "moves 20 / ";
  const std::string twoBoards = oneBoard + "next / " + kGrid + "goals red 3";
  const auto areGoalsMet = [] { return Globals().INGAME_STATE == GameGlobalData::FINALE; };
  const struct {
    const char* moment;
    std::string level;
    // The number of boards whose goals are met before the game closes. The last of them is
    // interrupted, the ones before it are played to rest.
    int boardsWon;
    std::function<bool()> hasCome;
    int wins;
  } kCases[] = {
      {"between boards", twoBoards, 1, areGoalsMet, 0},
      {"after the last board", twoBoards, 2, areGoalsMet, 1},
      {"in the finale", oneBoard, 1, [] { return Globals().isFinale; }, 1},
      {"behind the clear dialog", oneBoard, 1, [] { return Globals().NowPlayLevelSuccess; }, 1},
  };
  for (const auto& [moment, level, boardsWon, hasCome, wins] : kCases) {
    SCOPED_TRACE(moment);
    // One life is taken beforehand, so that the life a win gives back can show in the count.
    auto game = Play(Board(level), {.prepare = [] { LifeManager::Instance()->RemoveOneLife(); }});
    const int lives = LifeManager::Instance()->life;
    // With boardsWon at 1 this loop does nothing; with 2 it plays the first board through to the
    // second.
    for (int board = 1; board < boardsWon; ++board) game.Swipe({2, 1}, Up).UntilAtRest();
    game.Swipe({2, 1}, Up).Until(hasCome).Restart();
    EXPECT_EQ(Queued("game_end").size(), wins);
    EXPECT_EQ(LifeManager::Instance()->life, lives + wins);
  }
}

// The level is number 3 and so is the option's value, so the shortcut applies and the game goes on
// to level 4 without a tap.
TEST(Winning, TheServerMayHurryAnEarlyLevelOn) {
  for (const char* option : {"skip_finale_level", "skip_success_popup_level"}) {
    SCOPED_TRACE(option);
    auto game = Play(Board(kEasyWin + "moves 4", 3), WithOption(option, "3"));
    // Level 4 has to be in the list, or there would be nothing to go on to.
    GameDataManager::LevelData()->gameRankList.push_back(Board(kEasyWin, 4).record);
    game.Swipe({2, 1}, Up).Until([] { return Globals().NowPlayLevel != 3; });
    EXPECT_EQ(Globals().NowPlayLevel, 4);
    EXPECT_EQ(NetworkManager::userInfo()->game_level, 4);
    ASSERT_EQ(Queued("game_end").size(), 1);
    // Four moves less one swap. The report must carry the moves left at the win, whichever part of
    // the ending was skipped.
    EXPECT_EQ(Queued("game_end")[0]["moves"], 3);
  }
}

// The value 2 lies below the level played, which is 3, and "soon" is not a number. Either way the
// ordinary win has to follow.
TEST(Winning, AShortcutThatDoesNotApplyChangesNothing) {
  for (const char* value : {"2", "soon"}) {
    auto game = Play(Board(kEasyWin + "moves 2", 3), WithOption("skip_finale_level", value));
    game.Swipe({2, 1}, Up).UntilAtRest();
    EXPECT_TRUE(IsLevelWon());
  }
}

TEST(Losing, MoreMovesBringTheBoardBack) {
  auto game = Play(Board(kGrid + "moves 1"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsEvent(EventType::GameFailEnd));
  // Nothing is reported yet, because the player may still take the offered moves and play on.
  EXPECT_TRUE(Queued("game_end").empty());
  MoveManager::Instance()->Add5MoveCount();
  game.Until(IsAwaitingMove);
}

TEST(Losing, ALateBlastDoesNotSwallowTheOffer) {
  auto game = Play(Board(kGrid + "moves 1"));
  bool hasStruck = false;
  TimelineManager::Instance()->currentEventTypeRxProp.Subscribe(WholeRun(), [&](EventType event) {
    // The order of the two conditions matters: exchange runs only for GameFailEnd, so other events
    // leave the flag alone. The blast itself then cannot set off a second one.
    if (event != EventType::GameFailEnd || std::exchange(hasStruck, true)) return;
    DestroyManager::Instance()->DestroBlockOne(BlockAt({3, 0}));
  });
  game.Swipe({2, 1}, Up).UntilShown("ComtinuePopup/Close");
  EXPECT_TRUE(hasStruck);
}

// Each board is tried with 9 moves and with none, since a hopeless board has to end in the same
// way, with the same reported reason, whether or not moves remain.
TEST(Losing, ABoardThatNoShuffleCanHelpEndsTheLevelAndNoMovesAreOffered) {
  const struct {
    const char* board;
    int movesLeft;
  } kCases[] = {{"R G / B Y", 9}, {"R G / B Y", 0}, {"K O K - K", 9}, {"K O K - K", 0}};
  for (const auto& [board, movesLeft] : kCases) {
    SCOPED_TRACE(fmt::format("{} with {} moves", board, movesLeft));
    // These boards never reach a turn, so Play must not wait for one.
    auto game = Play(Board(board), {.waitsForFirstTurn = false});
    MoveManager::Instance()->moveCount = movesLeft;
    game.UntilAtRest();
    EXPECT_TRUE(IsEvent(EventType::Shuffle_Fail));
    game.Run(2);
    ASSERT_EQ(Queued("game_end").size(), 1);
    EXPECT_EQ(Queued("game_end")[0]["resultreason"], 2);
  }
}

// Reversing the list in prepare shows that the boards follow their order field and not their place
// in the list.
TEST(SubLevels, FollowOneAnotherAndOnlyTheLastWins) {
  const std::string board = kGrid + "goals red 3 / ";
  auto game = Play(Board(kEasyWin + "moves 5 / next / " + board + "next / " + board),
                   {.prepare = [] { std::ranges::reverse(NetworkManager::subLevelInfo()); }});
  const Vec2 place = ScreenPositionOf({0, 0});
  for (const int shown : {1, 2}) {
    game.Swipe({2, 1}, Up).UntilAtRest();
    EXPECT_EQ(GameManager::Instance()->showedSubLevelCount, shown);
    // Moves carry over from board to board, 5 to 4 to 3, while the goal starts afresh at 3 each
    // time.
    EXPECT_EQ(game.MovesLeft(), 5 - shown);
    EXPECT_EQ(game.GoalLeft(), 3);
    EXPECT_NEAR(ScreenPositionOf({0, 0}).x, place.x, 1);
  }
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsLevelWon());
}

TEST(SubLevels, AJackStillInTheAirDoesNotCountOnTheNextBoard) {
  const std::string board = "board / R R B j / G Y R O / K O K P / O K O P / goals jack ";
  auto game = Play(Board(board + "1 / stars 10 20 30 / next / " + board + "3"));
  // Keeps hold of the first board's box, so that it can be triggered once that board's goal is
  // met.
  PierotBlock& box = *GameManager::Instance()->JackBlockList.at(0)->node->Get<PierotBlock>();
  game.Swipe({2, 1}, Up);
  game.Until([] { return GoalManager::Instance()->AreLabelsEmpty(); });
  // Had this been credited to the second board, its goal would read 2 instead of 3.
  box.SetState();
  game.Run(5);
  EXPECT_EQ(game.TextOf("Goals/Goal"), "3");
}

// Two moves plus 20 less the swap make 21. Only two frames pass before the swipe, so the counter
// is still rising, and the remainder must come from the true total.
TEST(Finale, MovesThatAreStillCountingUpAreLeftOver) {
  auto game = Play(Board(kEasyWin + "moves 2"));
  MoveManager::Instance()->AddMoveCount(20);
  game.Step(2);
  game.Swipe({2, 1}, Up).Until([] { return GameManager::Instance()->isShowSuceesSlide; });
  EXPECT_EQ(Globals().remainMoveCount, 21);
}

TEST(Loading, ALevelThatCannotBeBuiltIsLeftUnstarted) {
  // Each entry spoils one input just before loading: the level number, the tiles, the generators,
  // the drop rates, the order of the further board or the level editor's text.
  void (*const kDamages[])() = {
      [] { Globals().NowPlayLevel = 201; },
      [] { NetworkManager::levelInfoList().back().tile_data += "_?"; },
      [] { NetworkManager::levelInfoList().back().generate_data = "12_1_0_0_3_0_0_50_0_0"; },
      [] { NetworkManager::levelInfoList().back().drop_rate = "1^0^0:5"; },
      [] { NetworkManager::subLevelInfo().back().order = 3; },
      [] { Globals().mapToolData = R"({"moves": "many"})"; },
  };
  for (const auto damage : kDamages) {
    auto game = Play(Board(". . . / . . . / next / " + kGrid),
                     {.prepare = damage, .waitsForFirstTurn = false});
    game.Step(2);
    // ElementsAre asks for exactly one error, so a failure reported twice or followed by others is
    // caught too.
    EXPECT_THAT(TestLog().TakeErrors(), ElementsAre(HasSubstr("cannot be built")));
    EXPECT_TRUE(IsEvent(EventType::GameStart));
    EXPECT_TRUE(Queued("game_end").empty());
  }
}

TEST(Loading, TheLevelEditorsTextIsPlayed) {
  const LevelSource edited = Board(kGrid + "moves 7");
  Json fields = ToJson(edited.record);
  // Turns numbers and other values into strings, so that each field reaches the loader as text.
  for (Json& value : fields) {
    if (!value.is_string()) value = value.dump();
  }
  auto game = Play(Board("R G / B Y"), {.prepare = [&] {
                     Globals().mapToolData = Json{{"result", Json::array({fields})}}.dump();
                   }});
  EXPECT_EQ(game.MovesLeft(), 7);
  // Cell 3,3 exists on the edited four by four board but not on the two by two board passed to
  // Play, so this proves which of them was loaded.
  EXPECT_EQ(game.ColorAt(3, 3), ColorType::Purple);
}

TEST(Loading, ALevelLeftMidEffectDoesNotTaintTheNext) {
  // Raises the flags that an abandoned level could leave behind. Had loading not cleared them, the
  // swipe below could be ignored or its turn never end.
  auto game = Play(Board(kGrid), {.isTreasure = true, .prepare = [] {
                                    GameGlobalData& globals = Globals();
                                    globals.isDropStart = globals.isAllObastacleEnd =
                                        globals.isCheckingTurn = true;
                                    globals.isUseInGameItem = globals.isTutorial =
                                        globals.isOnSkip = true;
                                  }});
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
}

TEST(Loading, RandomPiecesMakeNoMatchUnlessTheyMust) {
  {
    // A score of 0 shows that no match went off while the board was being filled.
    auto game = Play(Board(". . . . . / . . . . . / . . . . . / . . . . . / drops R G B"));
    EXPECT_EQ(game.Score(), 0);
  }
  // With red as the sole colour a row of three cannot avoid a match, and the board must still be
  // built instead of searching without end.
  auto game = Play(Board(". . . / drops R"), {.waitsForFirstTurn = false});
  EXPECT_EQ(game.Grid(), "R R R");
}

TEST(Loading, AnOpeningDropFillsTheBoardFromTheQueue) {
  // The gap at 0,0 is filled from the queue of column 0, whose first piece is a pink K.
  auto game = Play(Board("_ R B G / R Y R O / K O K P / O K O P / settle / queue 0 K"));
  EXPECT_EQ(game.ColorAt(0, 0), ColorType::Pink);
}

TEST(Toys, ComeFreeWithTheLastOfTheirSand) {
  // The first toy covers 0,0 and 1,0, the second 2,0 and 3,0. The match clears cells 0 to 2, so
  // the first toy is free, while sand at 3,0 still holds the second.
  auto game = Play(Board(kGrid + "floor / 1 1 . 1 / toy 2x1 0,0 2,0 / goals toy 2"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.GoalLeft(), 1);
}

// The board is dealt at random and played to its end twice, so any chance drawn from outside the
// seed would show up as a different score.
TEST(AutoPlayer, TheSameSeedPlaysTheSameGame) {
  const auto finalScore = [] {
    auto game = Play(Board(". . . . . . / . . . . . . / . . . . . . / . . . . . . / . . . . . . / "
                           "moves 9 / goals red 9 / stars 1 2 3"),
                     Seed(7));
    EXPECT_TRUE(PlayToTheEnd(game));
    return game.Score();
  };
  EXPECT_EQ(finalScore(), finalScore());
}

}  // namespace
