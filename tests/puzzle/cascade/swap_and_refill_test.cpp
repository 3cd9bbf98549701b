/*
 * Follows swaps through to the refilled board and checks the move counter, the drawing of new
 * pieces and the flags that each kind gets. Scripted queues and weights make the incoming pieces
 * predictable, so that results can be compared as text, as counts or flag by flag. Where chance
 * remains, a test repeats the draw or tries several seeds.
 */
#include "engine/draw/text.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/cascade/cascade_test_tools.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/drop_manager.h"
#include "puzzle/cascade/move_manager.h"
#include "puzzle/cascade/swap_able_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/timeline_manager.h"

namespace {

TEST(Swap, ThatMatchesNothingSwingsBackForFree) {
  auto game = Play(Board("K K O K / R G B Y"));
  game.Swipe({0, 1}, Right).UntilAtRest();
  EXPECT_EQ(game.Grid(), "K K O K / R G B Y");
  EXPECT_EQ(game.MovesLeft(), 30);
}

TEST(Swap, ThatMatchesCostsAMoveAndIsRefilledFromTheQueues) {
  auto game = Play(Board("R G B Y / K K O K / queue 0 G / queue 1 Y / queue 2 Y"));
  // The K goes left into the line and three columns lose a piece each. R, G and B fall one row,
  // the queues send G, Y and Y, and the O ends up at the right.
  game.Swipe({3, 1}, Left);
  UntilRefilled(game);
  EXPECT_EQ(game.Grid(), "G Y Y Y / R G B O");
  EXPECT_EQ(game.MovesLeft(), 29);
  EXPECT_EQ(Globals().quest_pink_block_remove, 3);
}

TEST(MoveCounter, WarnsFromFiveAndCountsGrantedMovesUp) {
  auto game = Play(Board("K K O K / . . . . / moves 7"));
  const Ref<MoveManager> moves = MoveManager::Instance();
  moves->MoveCount();
  EXPECT_FALSE(moves->MoveObj_5LEft->IsActiveSelf());
  moves->MoveCount();
  EXPECT_TRUE(moves->MoveObj_5LEft->IsActiveSelf());
  // Six calls with five moves left: the counter stops at zero, so that the grant below leads to
  // five and not four.
  for (int i = 0; i < 6; ++i) moves->MoveCount();
  EXPECT_EQ(moves->MoveCountText_5Left->text, "0");

  moves->Add5MoveCount();
  // The count climbs step by step, so it reads 1 right after the call and reaches 5 later.
  EXPECT_EQ(game.MovesLeft(), 1);
  game.Run(1.5);
  EXPECT_EQ(moves->MoveCountText_5Left->text, "5");
}

TEST(MoveCounter, EveryGrantShufflesABoardWithoutAMove) {
  for (const auto grant :
       {&MoveManager::Add3MoveCount, &MoveManager::Add3MoveADCount, &MoveManager::Add5MoveCount}) {
    auto game = Play(Board("K K O K / R G B Y / B Y R G / R G B Y"));
    // Without this K the top row has two pinks left and the board's move is gone, which the
    // assertion confirms before the grant.
    BlockAt({1, 0})->ChangeColor(ColorType::Purple);
    ASSERT_FALSE(SwapAbleManager::Instance()->CheckRemoveAble());
    (*MoveManager::Instance().*grant)();
    EXPECT_TRUE(TimelineManager::Instance()->Is(EventType::Shuffle_Start));
    game.UntilAtRest();
    EXPECT_TRUE(SwapAbleManager::Instance()->CheckRemoveAble());
  }
}

TEST(Refill, DrawsByWeight) {
  auto game = Play(Board("K K O K / drops R:3 B:1"));
  int reds = 0;
  for (int i = 0; i < 400; ++i) {
    DestroyManager::Instance()->ShowDestroyEffectAndDespawnBlock(BlockAt({0, 0}), false);
    CreateManager::Instance()->MakeNormalBlock_Re({0, 0}, std::nullopt);
    reds += game.ColorAt(0, 0) == ColorType::Red;
  }
  // Three in four of 400 draws is 300. The standard deviation is about 9, so 30 leaves ample room
  // for chance.
  EXPECT_NEAR(reds, 300, 30);
}

TEST(Refill, BringsDownNoMoreThanTheLevelAllows) {
  auto game =
      Play(Board(". K K O K / . . . . . / . . . . . / O| . . . . / floor / . . . . . / "
                 ". . . . . / . . . . . / . . . . v / goals bringdown 5 / bringdown 2 / "
                 "column 0 drops R G B d"));
  Strike({0, 3});
  UntilRefilled(game);
  // Four cells of column 0 are refilled and the goal asks for five, yet the level's limit of 2
  // holds. The top cell, filled last, gets an ordinary coloured piece.
  EXPECT_EQ(game.Count(ObstacleType::BringDown_1), 2);
  EXPECT_EQ(game.KindAt(0, 0), BlockType::Normal);
  EXPECT_TRUE(IsRealColor(game.ColorAt(0, 0)));
}

TEST(Refill, EntersThroughGapsOnePieceAtATime) {
  auto game = Play(Board("~ K K O K / ~ . . . . / . . . . . / O| . . . . / gates / e . . . ."));
  Strike({0, 3});
  UntilRefilled(game);
  EXPECT_FALSE(BlockAt({0, 0}) || BlockAt({0, 1}));
  EXPECT_TRUE(BlockAt({0, 2}) && BlockAt({0, 3}));
  // More spawned nodes than listed blocks would mean that surplus pieces had entered and were left
  // over.
  EXPECT_EQ(BlockPool().SpawnedNodes().size(), CreateManager::BlocksByRow().size());
}

TEST(Refill, NothingSlidesIntoAColumnDuringItsSweep) {
  for (int seed = 1; seed <= 8; ++seed) {
    auto game = Play(
        Board("- . - - K K O K / R| w G - . . . . / gates / . . . . . . . . / x . x . . . . ."),
        Seed(seed));
    Strike({0, 1});
    Strike({2, 1});
    // The first wait is for the rocket to leave; without it the second would be met at once. By
    // the time a new piece stands here, the stop flag of column 0 must be off.
    game.Until([] { return !BlockAt({0, 1}); }).Until([] { return !!BlockAt({0, 1}); });
    EXPECT_FALSE(DropManager::Instance()->isStopToLint[0]) << "seed " << seed;
  }
}

TEST(Factory, GivesEachKindItsFlags) {
  auto game = Play(Board("K K O K / R+ @ s w / k n2 o R / cover / . . . . / . . . . / . . . p1"));
  const auto flags = [&](int x, int y) {
    const HexaObjectAttribute piece = game.At(x, y);
    std::string set;
    if (piece.isSpecialBlock) set += "special ";
    if (piece.isRemoveAble) set += "removable ";
    // Needs both flags, so a piece that can be swapped but not drop, or the reverse, is not called
    // loose.
    if (piece.isSwapAble && piece.isDropAble) set += "loose ";
    if (piece.isShuffleAble) set += "shuffled ";
    if (piece.isObstacle) set += "obstacle ";
    return set + (IsRealColor(piece.colorType) ? "coloured" : "colourless");
  };
  EXPECT_TRUE(IsRocket(game.KindAt(0, 1)));
  EXPECT_EQ(flags(0, 1), "special removable loose coloured");
  EXPECT_EQ(flags(1, 1), "special removable loose colourless");
  EXPECT_EQ(flags(2, 1), "loose obstacle colourless");
  EXPECT_EQ(flags(3, 1), "obstacle colourless");
  EXPECT_EQ(flags(0, 2), "loose obstacle colourless");
  EXPECT_EQ(flags(1, 2), "obstacle colourless");
  EXPECT_EQ(flags(2, 2), "removable loose shuffled coloured");
  // Under its cover the R is an obstacle that is neither removable nor shuffled, but it keeps its
  // colour.
  EXPECT_EQ(flags(3, 2), "obstacle coloured");
  EXPECT_EQ(game.LayerAt(2, 2), ObstacleLayerType::Bubble);
  EXPECT_EQ(GameManager::Instance()->BunnyObjects.size(), 1u);
  EXPECT_EQ(CreateManager::XYString(3, 7), "3_7");
  EXPECT_EQ(CreateManager::XYString(9, 0), "");
}

}  // namespace
