// What hits do to each kind of obstacle.

#include "engine/draw/sprite.h"
#include "obstacle_yard.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/obstacles/button_block.h"
#include "puzzle/obstacles/pocket_block.h"

namespace {

// One obstacle and what breaking it must yield. The obstacle's first cell is the leftmost of its
// first row, since the tests aim there.
struct Breakable {
  const char* name;
  const char* rows;
  const char* goal;
  int hits;
  // The whole score for breaking it, not a sum for each hit: a brick's five hits bring 150
  // together.
  int points;
  // Points to the counter that must go up by one, or is null where none is checked.
  int QuestCounters::* quest;
  bool mindsMatches = true;
};

using Quest = QuestCounters;
// Yarn and the big pumpkin fill two by two cells, with = marking the cells that belong to the
// piece at the top left.
const Breakable kBreakables[] = {
    {"Brick", "w5 - - - -", "wood", 5, 150, &Quest::quest_legoblock_remove},
    {"Button", "b3 - - - -", "button", 3, 20, &Quest::quest_button_remove},
    {"OtherButton", "c2 - - - -", "button2", 2, 20, &Quest::quest_button_remove},
    {"Popcorn", "p5 - - - -", "popcorn", 5, 150, &Quest::quest_popcorn_remove},
    {"Shield", "s - - - -", "shield", 1, 30, &Quest::quest_shiled_remove},
    {"Nibs", "n3 - - - -", "nibs", 3, 200, &Quest::quest_bunny_remove},
    {"Teddy", "t2 - - - -", "teddy", 2, 700, &Quest::quest_bear_remove},
    {"Yarn", "y3 = - - - / = = - - -", "yarn", 3, 150, nullptr},
    {"Pumpkin", "k - - - -", "pumpkin", 1, 60, nullptr, false},
    {"BigPumpkin", "m3 = - - - / = = - - -", "pumpkin", 3, 200, nullptr, false},
};

class Breaking : public testing::TestWithParam<Breakable> {};

TEST_P(Breaking, TakesItsHitsThenCountsAndScoresOnce) {
  const Breakable& kind = GetParam();
  // The second goal cannot be met, so the level stays open after the obstacle's own goal is done.
  auto game = Play(Yard(fmt::format("{} / goals {} 1 red 99", kind.rows, kind.goal)));
  for (int hit = 0; hit < kind.hits; ++hit) {
    // Guards against breaking too early: a brick with five hits must still stand before the fifth.
    ASSERT_TRUE(BlockAt({0, kYard})) << hit;
    HitAndSettle(game, {0, kYard});
  }
  // Ten is the two filler rows of five, so nothing of the obstacle is left, not even the extra
  // cells of a large one.
  EXPECT_EQ(CreateManager::BlocksByRow().size(), 10);
  EXPECT_EQ(game.Score(), kind.points);
  EXPECT_EQ(game.GoalLeft(), 0);
  if (kind.quest) EXPECT_EQ(Globals().*kind.quest, 1);
}

TEST_P(Breaking, AMatchBesideItHitsAllButPumpkins) {
  auto game = Play(Yard(fmt::format("R R B R - / {}", GetParam().rows)));
  const Spawned<HexaObject> obstacle = BlockAt({0, kYard + 1});
  // Copied before the swipe, because a hit that only takes off a layer shows in nothing but the
  // sprite names.
  const std::string picture = obstacle->objImg->name + obstacle->LayerImg->name;
  // Brings the R at 3 next to the other two, which makes R R R right above the obstacle.
  game.Swipe({3, kYard}, Left).UntilAtRest();
  // The match itself pays no more than 60, so a higher score means that the obstacle paid too. The
  // order matters: the pictures are compared only if the obstacle is still out.
  const bool wasHit = !obstacle.IsOut() || game.Score() > 60 ||
                      obstacle->objImg->name + obstacle->LayerImg->name != picture;
  EXPECT_EQ(wasHit, GetParam().mindsMatches);
}

INSTANTIATE_TEST_SUITE_P(, Breaking, testing::ValuesIn(kBreakables),
                         [](const auto& test) { return test.param.name; });

TEST(HitLock, DropsHitsButYarnHasNone) {
  auto game = Play(Yard("w2 m2 = y3 = / j = = = = / goals yarn 3 jack 5"));
  // All eight hits land before any time passes. The second on the w2 is dropped, or it would be
  // gone; the two on different cells of the m2 count as one; both on the yarn count, 3 - 2 = 1; of
  // the two on the jack one counts, 5 - 1 = 4.
  for (const DataPos cell : {DataPos{0, 3}, {0, 3}, {2, 3}, {2, 4}, {4, 3}, {3, 4}, {0, 4}, {0, 4}})
    Hit(cell);
  game.Run(3);
  EXPECT_EQ(game.Count(ObstacleType::WoodBlock), 1);
  EXPECT_EQ(game.Count(ObstacleType::PumpkinNear), 3);
  EXPECT_EQ(game.GoalLeft(0), 1);
  EXPECT_EQ(game.GoalLeft(1), 4);
}

TEST(HitLock, ANewShieldIsSafeForAMomentAndARemovedOneScoresNoMore) {
  auto game = Play(Yard("_ k - - -"));
  const Ref<HexaObject> pumpkin = BlockAt({1, kYard});
  const Ref<HexaObject> shield = CreateManager::Instance()->SpawnBlocks(
      {0, kYard}, {BlockType::None, ColorType::None, ObstacleType::Shield});
  // Comes at the very moment the shield appears and must be dropped, so the cushion still shows
  // 0.6 seconds later.
  Hit({0, kYard});
  EXPECT_TRUE(game.Run(0.6).IsShown("Cushion"));
  // The references outlive the removal, so each piece is hit once more after it is gone. Only the
  // first hits may pay, 30 for the shield and 60 for the pumpkin.
  for (const auto& piece : {shield, shield, pumpkin, pumpkin})
    DestroyManager::Instance()->DestroyBlock(piece);
  EXPECT_EQ(game.Score(), 30 + 60);
}

TEST(Jack, StaysAndItsJacksWinTheLevel) {
  // Hits count towards this goal, not removals, so a single jack can fill a goal of 2 and still be
  // on the board at the end.
  auto game = Play(Yard("j - - - - / goals jack 2 / stars 100 200 300 / moves 1"));
  HitAndSettle(game, {0, kYard});
  game.Run(2);
  EXPECT_EQ(game.Score(), 50);
  HitAndSettle(game, {0, kYard});
  EndTurn(game);
  EXPECT_TRUE(IsLevelWon());
  EXPECT_EQ(game.Count(ObstacleType::JackInTheBox), 1);
}

TEST(Jack, ScoresInTimeToWinWithTheLastMove) {
  auto game =
      Play(Board("R R B j / G Y R O / K O K P / O K O P / gates / x x x x / goals jack 1 / "
                 "stars 110 200 300 / moves 1"));
  // Lifts the R into the top row, where R R R lands beside the jack. The match's 60 and the jack's
  // 50 make exactly the 110 of the first star, so a jack that paid late would lose the level.
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsLevelWon()) << game.Score();
}

TEST(Popcorn, BlastsItsRingAndTheTurnWaitsForTheLastOfTwo) {
  // The left blast clears (1, 3) and (0, 4) and takes one layer off the w2; the right one clears
  // (3, 3), (3, 4) and (4, 4). Of eight bricks that leaves (2, 3), (1, 4) and (2, 4).
  auto game = Play(Yard("p1 w1 w1 w1 p1 / w1 w2 w1 w1 w1"));
  DestroyManager::Instance()->DestroBlockOne(BlockAt({0, kYard}));
  game.Run(0.3);
  Hit({4, kYard});
  game.Run(0.35);
  EXPECT_EQ(game.Count(ObstacleType::Popcorn), 1);
  // At 0.65 seconds the second popcorn has yet to burst, and this flag must read true until then.
  EXPECT_TRUE(Globals().isAllObastacleEnd);
  game.UntilAtRest();
  EXPECT_EQ(game.Count(ObstacleType::Popcorn), 0);
  EXPECT_EQ(game.Count(ObstacleType::WoodBlock), 3);
}

TEST(Buttons, AGroupBreaksTogetherAndSparesTheOtherKind) {
  // The hit takes the first three buttons and the b2 below them, whatever their layers. The last
  // b1 is cut off by c1, so the goal drops from 5 to 1 and the score is 4 x 20.
  auto game = Play(Yard("b1 b5 b5 c1 b1 / - b2 - c1 - / goals button 5"));
  EXPECT_TRUE(BlockAt({1, kYard})->node->Find("DownLine")->IsActive());
  EXPECT_FALSE(BlockAt({2, kYard})->node->Find("RightLine")->IsActive());
  HitAndSettle(game, {0, kYard});
  EXPECT_EQ(game.Count(ObstacleType::ButtonBlock), 1);
  EXPECT_EQ(game.Count(ObstacleType::ButtonBlock_2), 2);
  EXPECT_EQ(game.GoalLeft(), 1);
  EXPECT_EQ(game.Score(), 80);
}

TEST(Gaps, AreFilledBeforeTheTurnComesBack) {
  // One hit empties many cells at once here, four for the yarn and ten for the buttons. This uses
  // a plain board, as nothing falls into the yard.
  for (const char* rows : {"y1 = . . . / = = . . .", "b1 b1 b1 b1 b1 / b1 b1 b1 b1 b1"}) {
    auto game = Play(Board(std::string(". . . . . / . . . . . / . . . . . /") + rows));
    DestroyManager::Instance()->DestroBlockOne(BlockAt({0, 3}));
    game.UntilAtRest();
    EXPECT_EQ(game.Grid().find_first_of("_#"), std::string::npos) << game.Grid();
  }
}

TEST(LargeObstacles, StayPutWhenTheirCoverComesOff) {
  auto game =
      Play(Yard("y3 = m2 = - / = = = = - / cover / . . . . . / . . . . . / . . . . . /"
                "c1 . p1 . ."));
  for (const int x : {0, 2}) {
    HitAndSettle(game, {x, kYard});
    EXPECT_FALSE(game.At(x, kYard).HasLayer());
    // Taking off a cover must not hand a large piece the freedom of an ordinary one.
    EXPECT_FALSE(game.At(x, kYard).isSwapAble || game.At(x, kYard).isRemoveAble);
  }
}

TEST(Boxes, LeaveAnObstacleAsItStandsWithoutOneAndSpareItTheHit) {
  // The lower row repeats the upper one without covers and serves as the measure for it.
  auto game =
      Play(Yard("w1 j b1 p1 s / w1 j b1 p1 s / cover / . . . . . / . . . . . / . . . . . /"
                "p1 p1 p1 p1 p1"));
  for (int x = 0; x < 5; ++x) {
    Hit({x, kYard});
    // The obstacle is locked while its cover takes the hit. Without that, one blow would also
    // break the w1, b1, p1 or s inside.
    EXPECT_TRUE(KindOn<Obstacle>({x, kYard}).isFlag) << x;
    game.Run(0.6);
    const auto [boxed, bare] = std::pair(game.At(x, kYard), game.At(x, kYard + 1));
    EXPECT_FALSE(boxed.HasLayer() || KindOn<Obstacle>({x, kYard}).isFlag) << x;
    EXPECT_EQ(boxed.isSwapAble, bare.isSwapAble) << x;
    EXPECT_EQ(boxed.isDropAble, bare.isDropAble) << x;
  }
}

TEST(PocketBalls, AnyRemovalWakesTheNextNumber) {
  auto game = Play(Yard("R1 G1 B2 Y2 R3 / goals pocket"));
  EXPECT_EQ(game.ColorAt(1, kYard), ColorType::Green);
  // A ball still waiting its turn ignores the hit. Removing R1 then wakes both 2s although G1
  // still stands, while the 3 goes on waiting.
  HitAndSettle(game, {2, kYard});
  EXPECT_EQ(game.ColorAt(2, kYard), ColorType::None);
  EXPECT_FALSE(game.At(2, kYard).isSwapAble);

  HitAndSettle(game, {0, kYard});
  EXPECT_EQ(game.ColorAt(2, kYard), ColorType::Blue);
  EXPECT_EQ(game.ColorAt(3, kYard), ColorType::Yellow);
  EXPECT_EQ(game.ColorAt(4, kYard), ColorType::None);
  EXPECT_EQ(game.GoalLeft(), 4);
  EXPECT_EQ(game.Score(), 40);
}

TEST(PocketBalls, OneThatWakesIntoALineIsMatchedAndOneThatMakesARocketCounts) {
  auto game = Play(Yard("R R B R - / - - R1 - - / G G G2 - - / goals pocket / stars 1 2 3"));
  // R1 moves up into R R _ R and completes four. Its removal wakes the G2, which now ends a line
  // of three greens, so both balls must count.
  game.Swipe({2, kYard + 1}, Up).UntilAtRest();
  EXPECT_EQ(Globals().quest_pocketball_remove, 2);
  EXPECT_TRUE(IsLevelWon());
}

TEST(PocketBalls, OneThatASpecialReplacesUnderItsCoverStillCounts) {
  auto game = Play(
      Yard("R1 - - - - / goals pocket / cover / . . . . . / . . . . . / . . . . . / c2 . . . ."));
  DestroyManager::Instance()->DeleteImmediatelyOnly(BlockAt({0, kYard}));
  EXPECT_EQ(game.GoalLeft(), 0);
}

TEST(PocketBalls, AllClayHoldsARecolouredBall) {
  auto game =
      Play(Yard("R1 R1 G1 G1 - / cover / . . . . . / . . . . . / . . . . . / c1 c2 c3 c4 ."));
  for (int x = 0; x < 4; ++x) {
    // A new colour must not reset the flags that the clay has set, at any of its four thicknesses.
    BlockAt({x, kYard})->ChangeColor(ColorType::Blue);
    EXPECT_FALSE(game.At(x, kYard).isSwapAble || game.At(x, kYard).isDropAble) << x;
  }
}

TEST(Pools, AReusedBallOrButtonStartsAfresh) {
  auto game = Play(Yard("R1 b1 - - -"));
  const auto [ball, button] = std::pair(BlockAt({0, kYard}), BlockAt({1, kYard}));
  HitAndSettle(game, {0, kYard});
  HitAndSettle(game, {1, kYard});
  CreateManager& factory = *CreateManager::Instance();
  // Stops the test if the pool hands out another object, since the checks below would then prove
  // nothing about reuse.
  ASSERT_EQ(ball, factory.SpawnBlocks(
                      {0, kYard}, {BlockType::None, ColorType::Red, ObstacleType::PocketBall, 2}));
  ASSERT_EQ(button, factory.SpawnBlocks(
                        {1, kYard}, {BlockType::None, ColorType::None, ObstacleType::ButtonBlock}));
  EXPECT_TRUE(ball->IsWaitingPocketBall());
  EXPECT_FALSE(KindOn<SewnButton>({1, kYard}).isDestory());
  // The same object is removed a second time and must count again, so no mark of the first removal
  // may survive.
  KindOn<Pocket_Block>({0, kYard}).DeleteEffectPocketBall();
  EXPECT_EQ(Globals().quest_pocketball_remove, 2);
}

}  // namespace
