/*
 * Plays tiny boards written as text and checks single rules of aiming, covers, floor cells and
 * falling. The tests begin with Play, because the board lives in singletons and globals that they
 * share. Most then strike a cell directly instead of swapping, let the clock run or wait for the
 * falling to end, and read the board through BlockAt, TileAt or the played level.
 */
#include <gtest/gtest.h>

#include "core/board/level_parts.h"
#include "core/game_global_data.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/destroy_manager.h"
#include "puzzle/level/game_manager.h"
#include "support/play.h"

namespace {

using Cells = std::vector<DataPos>;
using Layer = ObstacleLayerType;

// Strikes a cell without a swap or a match. A cover can absorb the blow, so the cell may still
// hold its piece afterwards.
void Hit(DataPos cell) {
  BlockAt(cell)->GotoDelete();
  DestroyManager::Instance()->DestroyBlock(BlockAt(cell));
}

// Raises the flag under which pieces fall and runs the game until the game itself lowers it.
void Refill(PlayedLevel& game) {
  Globals().isDropStart = true;
  game.Until([] { return !Globals().isDropStart; });
}

TEST(Grid, StepsAndLinesMindHolesAndEdges) {
  auto game = Play(Board("@ R G - B Y / O Y B R G O"));
  EXPECT_EQ(ObjectUtils::GetPositionType(2, 0, Right), std::nullopt);
  // The hole at 3,0 has no position, but a double step may jump over it.
  EXPECT_EQ(ObjectUtils::GetPositionType(2, 0, PositionType::Rightx2), (DataPos{4, 0}));
  // The cell is on the bottom row, so three neighbours are left, in the order up, right, left.
  EXPECT_EQ(ObjectUtils::GetAroundPositionList(1, 1), (Cells{{1, 0}, {2, 1}, {0, 1}}));
  EXPECT_EQ(ObjectUtils::GetPositionsOfDirection(BlockAt({1, 0}), Right),
            (Cells{{2, 0}, {4, 0}, {5, 0}}));
  // With nothing above it the line still contains its own piece. The star stripe variant below
  // also keeps the hole at 3,0, which the plain one leaves out.
  EXPECT_EQ(ObjectUtils::GetPositionsOfDirection(BlockAt({1, 0}), Up), (Cells{{1, 0}}));
  EXPECT_EQ(ObjectUtils::GetPositionsOfDirection_StarStripe({3, 1}, Up), (Cells{{3, 1}, {3, 0}}));
  // Six columns are centred by a cell and a half.
  EXPECT_FLOAT_EQ(ObjectUtils::GetPos(0, 0).x, -2.5f);
}

TEST(Boomerangs, AimAtGoalsThenObstaclesThenPlainPiecesThenSpecials) {
  auto game = Play(Board("R> @ G* Y s K / goals pink 5"));
  BlockList taken;
  // In order: the pink goal, the obstacle, the plain yellow piece, the special, and at last the
  // flying piece itself. The piece at 1 is not chosen.
  for (const int x : {5, 4, 3, 2, 0}) {
    taken.push_back(ObjectUtils::GetRandomBlockByFly(BlockAt({0, 0}), taken));
    EXPECT_EQ(taken.back()->Cell().x, x);
  }
}

TEST(Boomerangs, ClearTheWayOfABringDownObject) {
  auto game =
      Play(Board("R> @ d / G Y B / O P K / floor / . . . / . . . / . . v / goals bringdown 1"));
  // The choice may be random, so it is repeated. The object in column 2 leaves at the bottom,
  // which makes 2,1 and 2,2 the useful targets.
  for (int i = 0; i < 10; ++i) {
    const DataPos target = ObjectUtils::GetRandomBlockByFly(BlockAt({0, 0}), {})->Cell();
    EXPECT_TRUE(target.x == 2 && target.y > 0);
  }
}

TEST(Covers, ClayTakesEveryHitAndThenFreesItsPiece) {
  auto game = Play(Board("@ R G / cover / . . c4"));
  for (const Layer left : {Layer::Clay_3, Layer::Clay_2, Layer::Clay_1, Layer::None}) {
    EXPECT_FALSE(game.At(2, 0).isSwapAble);
    Hit({2, 0});
    EXPECT_EQ(game.LayerAt(2, 0), left);
    EXPECT_FALSE(BlockAt({2, 0})->willBeDeleteTile);
  }
  EXPECT_TRUE(game.At(2, 0).isSwapAble && game.At(2, 0).isDropAble && game.At(2, 0).isShuffleAble);
  // Four hits have worn off the clay, but it counts once, when the last level goes.
  EXPECT_EQ(Globals().quest_tick_remove, 1);
}

TEST(Covers, ABoxTakesOneHitInHalfASecondAndGivesUpItsBear) {
  auto game = Play(Board("@ R t2 / goals teddy 2"));
  game.Run(0.6);
  Hit({2, 0});
  // The second hit comes at the same moment and must not cost another level: two hits take Pack_2
  // to Pack_1 only.
  Hit({2, 0});
  EXPECT_EQ(game.LayerAt(2, 0), Layer::Pack_1);
  game.Run(0.6);
  Hit({2, 0});
  EXPECT_FALSE(BlockAt({2, 0}));
  EXPECT_EQ(Globals().quest_bear_remove, 1);
  EXPECT_EQ(game.GoalLeft(), 1);
}

TEST(Covers, TheirTimersLeaveTheNextPieceOfTheObjectAlone) {
  auto game = Play(Board("@ R G / cover / . . c1"));
  const Ref<HexaObject> object = BlockAt({2, 0});
  Hit({2, 0});
  Hit({2, 0});
  // The pool has to hand out the object that was just freed, or the test would prove nothing about
  // timers left on it.
  ASSERT_EQ(CreateManager::Instance()->SpawnBlocks({2, 0}, {BlockType::Normal, ColorType::Blue}),
            object);
  object->GotoDelete();
  game.Run(1);
  // A timer left over from the clay would have cleared this mark within the second.
  EXPECT_TRUE(object->isDeleting);
}

TEST(Covers, TheTurnWaitsForTheLastBubbleToLand) {
  auto game = Play(Board("f R @ G Y B O"));
  BlockAt({1, 0})->ChangeBubble(BlockAt({0, 0}));
  BlockAt({6, 0})->ChangeBubble(BlockAt({0, 0}));
  // By now the bubble bound for the near cell has landed and the one for column 6 is still on its
  // way, which leaves one entry on the list.
  game.Run(1.4);
  EXPECT_EQ(GameManager::Instance()->checkAfterDropList.size(), 1u);
  EXPECT_TRUE(Globals().isCheckingTurn);
  game.UntilAtRest();
  EXPECT_TRUE(BlockAt({6, 0})->LayerObject->IsActive());
}

TEST(Cells, SandLosesOneLevelInATenthOfASecond) {
  auto game = Play(Board("@ R / floor / 2 ."));
  const Ref<TileObject> sand = TileAt({0, 0});
  sand->SetSandTile();
  sand->SetSandTile();
  // Three calls at one moment take a single level off; the next counts after 0.15 seconds.
  sand->ChangeSplashTile();
  EXPECT_EQ(game.FloorAt(0, 0), TileType::Sand_Tile_Lv1);
  game.Run(0.15);
  sand->SetSandTile();
  EXPECT_EQ(game.FloorAt(0, 0), TileType::Tile_Normal);
}

TEST(Cells, AGeneratorStopsAtItsLimit) {
  auto game = Play(Board("@ R / gates / . g1 / generator 1 tnt 100% max 2"));
  const Ref<TileObject> generator = TileAt({1, 0});
  EXPECT_EQ(generator->ActiveGenerate().value().blockType, BlockType::TNT);
  EXPECT_TRUE(generator->ActiveGenerate());
  // The chance of 100% makes the first two calls certain, so an empty answer can only come from
  // the limit of 2.
  EXPECT_FALSE(generator->ActiveGenerate());
}

TEST(Falling, PiecesFindTheirWayIntoAGap) {
  // The piece at from has to fill the cell at gap. In the second case wood blocks the straight
  // way, so K slides diagonally from 0,0 to 1,1. In the last, K stands on the warp's entrance and
  // comes out at 2,0.
  const struct {
    const char* way;
    const char* board;
    DataPos gap;
    DataPos from;
  } cases[] = {
      {"straight before diagonally", "O K @ / G R Y", {1, 1}, {1, 0}},
      {"round a fixed piece", "K w - @ / G R - Y", {1, 1}, {0, 0}},
      {"through skip cells", "K - @ / ~ - O / ~ - Y / R - G", {0, 3}, {0, 0}},
      {"through a warp", "G - R - @ / K - - - O / gates / . . o1 . . / i1 . . . .", {2, 0}, {0, 1}},
  };
  for (const auto& [way, board, gap, from] : cases) {
    SCOPED_TRACE(way);
    auto game = Play(Board(board));
    // The handle tells whether this very piece is still in play, which a plain reference could not
    // if the object were reused.
    const Spawned<HexaObject> faller = BlockAt(from);
    Hit(gap);
    Refill(game);
    ASSERT_TRUE(faller.IsOut());
    EXPECT_EQ(faller->Cell(), gap);
    EXPECT_EQ(faller->node->position.XY(), ObjectUtils::GetPos(gap.x, gap.y));
    // The cell that the piece left must have been filled in its turn.
    EXPECT_TRUE(BlockAt(from));
  }
}

TEST(Falling, APieceNeverDisplacesOneBeyondASkipCell) {
  auto game = Play(Board("K - - @ / ~ - - O / R w - Y / ~ _ - B / G - - P"));
  const Ref<HexaObject> bottom = BlockAt({0, 4});
  Hit({0, 2});
  Refill(game);
  // K drops through the skip cell into the gap at 0,2 and must stop there, since G holds the cell
  // beyond the next skip cell.
  EXPECT_EQ(bottom->Cell(), (DataPos{0, 4}));
  EXPECT_FALSE(BlockAt({0, 3}));
}

TEST(Falling, ABringDownObjectLeavesAtItsExit) {
  auto game = Play(Board("d - @ / R - O / floor / . . . / v . . / goals bringdown 2"));
  Hit({0, 1});
  Refill(game);
  // Once R is gone the object sinks onto the exit, leaves the board and counts for the goal, and
  // its cell is filled again.
  EXPECT_EQ(game.GoalLeft(), 1);
  EXPECT_TRUE(BlockAt({0, 1}));
}

}  // namespace
