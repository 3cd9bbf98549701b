/*
 * Fires special pieces on small boards and checks which pieces go, when they go and what state is
 * left behind. Many tests strike a cell or swap a special into being, stop at the refill and read
 * a picture of the losses from a Witness that was set up before the strike. Spawned handles are
 * used where it matters which piece is meant, since a removed object can come back as another
 * piece. The later tests deal with boomerangs, colour bombs, timed strikes and the shaking of the
 * board.
 */
#include "puzzle/cascade/board_shaker.h"
#include "puzzle/cascade/cascade_test_tools.h"
#include "puzzle/level/game_play.h"
#include "puzzle/level/timeline_manager.h"
#include "puzzle/level/tutorial_manager.h"

namespace {

TEST(Specials, EachStrikesItsOwnCells) {
  const struct {
    const char* what;
    const char* board;
    DataPos fired;
    // One character for each piece, x if it is gone, at the cell where it stood at the start.
    // Holes have no character, so the row "O- . - @ ." reads xx.x: the hole is left out and the
    // UFO survives.
    const char* gone;
  } kCases[] = {
      {"a column", "K K O K / . . . . / . . O| . / . . . .", {2, 2}, "..x. / ..x. / ..x. / ..x."},
      {"a row, over a hole and a UFO",
       "K K O K . / O- . - @ . / . . . . .",
       {0, 1},
       "..... / xx.x / ....."},
      {"a ring", "K K O K / . . . . / . O* . . / . . . .", {1, 2}, ".... / xxx. / xxx. / xxx."},
      {"a corner's ring", "K K O K / . . . . / O* . . .", {0, 2}, ".... / xx.. / xx.."},
      {"a rocket in the way fires across",
       "K K O K / . . . . / O- . O- . / . . . .",
       {0, 2},
       "..x. / ..x. / xxxx / ..x."},
      {"a blast sets a rocket off",
       "K K O K / . . . . / O* K- . . / . . . .",
       {0, 2},
       ".... / xx.. / xxxx / xx.."},
      {"a cover takes the hit",
       "K K O K / O- . K* . / cover / . . . . / . . c1 .",
       {0, 1},
       ".... / xx.x"},
  };
  for (const auto& test : kCases) {
    auto game = Play(Board(test.board));
    const Witness witness;
    Strike(test.fired);
    UntilRefilled(game);
    EXPECT_EQ(witness.Gone(), test.gone) << test.what;
    game.UntilAtRest();
  }
}

TEST(Specials, AShieldEndsARocketsArm) {
  auto game = Play(Board("K K O K / O- . s ."));
  const Spawned<HexaObject> before = BlockAt({1, 1});
  const Spawned<HexaObject> behind = BlockAt({3, 1});
  Strike({0, 1});
  UntilRefilled(game);
  EXPECT_FALSE(before.IsOut());
  EXPECT_TRUE(behind.IsOut());
}

TEST(Specials, ARocketCarriesThePaintOfAPieceInItsWay) {
  auto game = Play(Board("K K O K / O- . . . / goals splash"));
  BlockAt({1, 1})->isRemoveSplashTile = true;
  Strike({0, 1});
  UntilRefilled(game);
  // Paint starts at the piece that carries it, so the rocket's own cell stays bare.
  EXPECT_EQ(game.FloorAt(0, 1), TileType::Tile_Normal);
  for (const int x : {1, 2, 3}) EXPECT_EQ(game.FloorAt(x, 1), TileType::Splash_Tile) << x;
}

TEST(Specials, TheCellsOfClaimedPiecesFlashToo) {
  for (const char* board : {"K K O K / O- . . .", "K K O K / O* . . ."}) {
    auto game = Play(Board(board));
    const Ref<HexaObject> claimed = BlockAt({1, 1});
    // The piece is already on its way out when the strike comes, but its cell still has to flash,
    // and at once, since no time runs before the check.
    claimed->GotoDelete();
    Strike({0, 1});
    EXPECT_TRUE(claimed->isTileAnimation) << board;
  }
}

TEST(Specials, OneMadeByASwapGoesOffAndIsKeptAsWell) {
  const struct {
    const char* board;
    DataPos from;
    BlockType made;
    const char* gone;
  } kCases[] = {
      {". . . . / K K O K / . . K . / . . . .",
       {2, 2},
       BlockType::HorizontalRocket,
       "..x. / xx.x / ..x. / ..x."},
      {"K . . . / K . . . / O K K . / K . . .",
       {0, 3},
       BlockType::TNT,
       "x... / xx.. / .xx. / xx.."},
      {". . . . K / K K O K K / . . K . . / K . . . .",
       {2, 2},
       BlockType::UFO,
       "....x / xx.xx / ..x.. / x...."},
  };
  for (const auto& test : kCases) {
    auto game = Play(Board(test.board));
    const Witness witness;
    game.Swipe(test.from, Up);
    UntilRefilled(game);
    std::string gone = witness.Gone();
    // The piece that made way has moved into the line of fire.
    const DataPos made = test.from + Up;
    // Witness marks starting cells, so the O that was swapped away shows up as an x at `made`. A
    // row takes four characters plus three for the divider: {2, 1} gives 1 * 7 + 2 = 9. The UFO
    // board is five wide, which the 7 would not fit, but there the O has the wrong colour and
    // survives.
    if (test.made != BlockType::UFO) gone[made.y * 7 + made.x] = '.';
    EXPECT_EQ(gone, test.gone);
    // By now the special has gone off, and the one that is kept has yet to appear.
    EXPECT_EQ(game.Count(test.made), 0);

    game.Until([&] { return game.KindAt(made.x, made.y) == test.made; }, 1);
    EXPECT_EQ(game.ColorAt(made.x, made.y),
              test.made == BlockType::UFO ? ColorType::None : ColorType::Pink);
    EXPECT_EQ(game.MovesLeft(), 29);
  }
}

TEST(Specials, ThePieceUnderANewSpecialCountsOnce) {
  auto game = Play(Board(". . . . / K K O K / . . K . / goals pink 20"));
  game.Swipe({2, 2}, Up);
  UntilRefilled(game);
  // Four pinks go, including the swapped one whose cell the rocket takes: 20 - 4 = 16.
  EXPECT_EQ(game.GoalLeft(), 16);
  EXPECT_EQ(Globals().quest_rocket_create, 1);
}

TEST(Specials, OneMadeByACascadeAppearsWithoutGoingOff) {
  auto game = Play(Board("G K B Y / K O K K / Y B Y G / O O R O"));
  const Spawned<HexaObject> below = BlockAt({1, 2});
  // Removing this O lets the K above drop between the others, which makes K K K K without a swap.
  // The new rocket must then leave the piece beneath it alone.
  Strike({1, 1});
  game.Until([&] { return game.Count(BlockType::HorizontalRocket) == 1; }, 2);
  EXPECT_FALSE(BlockAt({1, 1})->IdleObj->IsActive());
  game.Run(0.55);
  EXPECT_TRUE(BlockAt({1, 1})->IdleObj->IsActive());
  EXPECT_TRUE(below.IsOut());
}

TEST(Specials, ABringDownObjectKeepsTheCellOfANewSpecial) {
  auto game = Play(Board(". . . . / K K O K / . . K . / queue 2 R d G"));
  game.Swipe({2, 2}, Up).UntilAtRest();
  EXPECT_EQ(game.Count(ObstacleType::BringDown_1), 1);
  EXPECT_GE(Globals().quest_rocket_remove, 1);
}

TEST(Specials, OneInAnEmptyCellHoldsTheTurnUntilTheNextFall) {
  auto game =
      Play(Board("G G R G B Y / b5 b5 b5 b5 b5 b5 / b5 b5 K b5 b5 b5 / K K O K b5 b5 / queue 2 R"));
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  // The list has to fill before it is worth waiting for it to empty; the second wait alone could
  // be met at once.
  game.Swipe({2, 2}, Down).Until([&] { return !destroyer->specialAniList.empty(); });
  game.Until([&] { return destroyer->specialAniList.empty(); }).Run(0.1);
  // The fall that this starts ends before the special's begins.
  Strike({5, 0});
  game.Until([] { return TimelineManager::Instance()->Is(EventType::ReadyInput); });
  // This swap lines up three G and must be accepted as the second move: 30 - 2 = 28.
  game.Swipe({2, 0}, Right).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 28);
}

TEST(Boomerang, StrikesAGoalAfterASecondAndTwoNeverShareOne) {
  auto game = Play(Board("O O R O / K . . K / G> . . B> / goals pink 9"));
  const Spawned<HexaObject> left = BlockAt({0, 1});
  const Spawned<HexaObject> right = BlockAt({3, 1});
  // The boomerangs leave the cells beneath, into which the goals would otherwise fall.
  for (const auto& goal : {left, right}) goal->hexaObjectAttribute.isDropAble = false;
  Strike({0, 2});
  Strike({3, 2});
  game.Run(0.95);
  EXPECT_TRUE(left.IsOut() && right.IsOut());
  game.Run(0.1);
  // Had both flown to the same goal, the other would still be here.
  EXPECT_FALSE(left.IsOut() || right.IsOut());
}

TEST(Boomerang, GoesWhereALessonSays) {
  auto game = Play(Board("O O R O / K . . . / G> . . Y / goals pink 9"));
  TutorialManager::Instance()->isBoomerang = true;
  // This cell holds a Y, although the goal asks for pink and a K stands on the board. The lesson
  // takes precedence.
  TutorialManager::Instance()->bmData = {3, 2};
  const Witness witness;
  Strike({0, 2});
  UntilRefilled(game);
  EXPECT_EQ(witness.Gone(), ".... / .... / x..x");
}

TEST(Boomerang, HoldsTheTurnWhileATntGoesOff) {
  auto game =
      Play(Board("G> O R O Y K / - - B* - Y - / - - - - B Y / - - - - Y - / queue 0 B / queue 1 Y "
                 "/ queue 2 G P / queue 3 Y / goals pink 9"));
  const Spawned<HexaObject> target = BlockAt({5, 0});
  Strike({0, 0});
  Strike({2, 1});
  game.Run(0.9);
  // If the target were gone, the boomerang would have landed and the next check would prove
  // nothing.
  ASSERT_TRUE(target.IsOut());
  EXPECT_FALSE(TimelineManager::Instance()->Is(EventType::ReadyInput));
}

TEST(ColourBomb, TwoInOneTurnTakeTwoColours) {
  auto game = Play(Board("K K O K / O O K O / @ - - @"));
  const Witness witness;
  Strike({0, 2});
  Strike({3, 2});
  EXPECT_TRUE(DestroyManager::Instance()->BlockBlocker->IsActive());
  UntilRefilled(game);
  // The bombs have four K and four O to choose from. If both took the same colour, four pieces
  // would remain.
  EXPECT_EQ(witness.Gone(), "xxxx / xxxx / xx");
  game.UntilAtRest().Step();
  EXPECT_FALSE(DestroyManager::Instance()->BlockBlocker->IsActive());
}

TEST(ColourBomb, AChainWithNothingLeftToFireStillStartsTheDrop) {
  auto game = Play(Board("K K O K / . . . ."));
  // The list holds one ordinary piece, so no further strike follows that could start the drop in
  // its stead.
  DestroyManager::Instance()->DestoryBlocks_reByRainBow({BlockAt({0, 1})});
  EXPECT_TRUE(Globals().isDropStart);
}

TEST(Blasts, ANetTakesItsCentreAndLeavesAUfoBesideIt) {
  auto game = Play(Board("K K O K / . . . . / . . . @ / . . . ."));
  const Witness witness;
  EXPECT_EQ(DestroyManager::GetTriangleOnlyBlocks(BlockAt({3, 3})).size(), 3u);
  DestroyManager::Instance()->NetGunDestroy(BlockAt({3, 3}), false);
  UntilRefilled(game);
  // The corner itself and two neighbours go, three in all, while the UFO above is spared.
  EXPECT_EQ(witness.Gone(), ".... / .... / ..x. / ..xx");
}

TEST(TimedStrikes, SpareThePieceThatHasTakenOverTheObject) {
  auto game = Play(Board("K K O K / . . . ."));
  const Ref<DestroyManager> destroyer = DestroyManager::Instance();
  const Ref<HexaObject> object = BlockAt({0, 1});
  destroyer->DestroyBlocks_Routine({object}, 0.5f, false);
  destroyer->DestroyDelayBlock(object, 0.5f);
  Strike({0, 1});
  game.Run(0.3);
  // The strike has removed the piece and the refill has reused its object, which both timers, due
  // at 0.5 seconds, were given. At 0.6 seconds the new piece must still be there.
  const Spawned<HexaObject> successor = object;
  ASSERT_TRUE(successor.IsOut());
  game.Run(0.3);
  EXPECT_TRUE(successor.IsOut());
}

TEST(Shakes, EndWhereTheBoardRestsEvenWhenCutShort) {
  auto game = Play(Board("K K O K"));
  const Node& board = *GamePlay::Instance()->boardShaker->listShakeTargets.at(0);
  ShakeBoard(ShakeType::TNT);
  game.Run(0.1);
  EXPECT_NE(board.position.XY(), Vec2{});
  ShakeBoard(ShakeType::UFO);
  // A second shake first puts the board back, so that the offset left by the first does not become
  // the new place to rest.
  EXPECT_EQ(board.position.XY(), Vec2{});
  game.Run(0.5);
  EXPECT_NE(board.position.XY(), Vec2{});
  game.Run(1);
  EXPECT_EQ(board.position.XY(), Vec2{});
}

}  // namespace
