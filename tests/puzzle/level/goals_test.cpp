/*
 * Covers goal counting and scoring. A removal passes through GoalManager's CollectCheck, which
 * lowers the remaining count at once, while the label follows when the collected piece arrives at
 * the panel. Points pass through ScoreManager's AddScore, which moves the counter, the bar and the
 * stars. Some tests swipe for a real match, others call the managers directly through Report and
 * Earn to control the exact amounts.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/play.h"
#include "ui/sound_common.h"
#include "ui/widgets/progress_bar.h"

namespace {

// Swiping 2,1 up matches three reds, and the refill matches nothing.
const std::string kBoard =
    "queue 0 P / queue 1 O / queue 2 P / board / R R B G Y / G Y R O B / K O K P P / O K O K K / ";

// Tells the goals of a removal without taking anything off the board. The piece at 0,3 merely
// serves as the origin, so the number of pieces on the board should be the same afterwards.
void Report(ObjectType kind, int times = 1) {
  for (int i = 0; i < times; ++i) {
    GoalManager::Instance()->CollectCheck(kind.blockType, kind.colorType, kind.obstacleType,
                                          BlockAt({0, 3}), nullptr, 0);
  }
}

constexpr ObjectType Obstacle(ObstacleType kind) {
  return {BlockType::None, ColorType::None, kind};
}

void Earn(int points, bool isCollect = true) {
  ScoreManager::Instance()->AddScore(points, BlockAt({0, 0}), isCollect, nullptr);
}

TEST(Goals, TheCountFallsAtOnceAndTheLabelWhenThePiecesArrive) {
  auto game = Play(Board(kBoard + "goals red 5 green 9"));
  // The match takes three reds, so 5 falls to 2 while the label still reads 5.
  game.Swipe({2, 1}, Up).Until([&] { return game.GoalLeft() == 2; });
  EXPECT_EQ(game.TextOf("Goals/Goal"), "5");
  game.Run(2.5);
  EXPECT_EQ(game.TextOf("Goals/Goal"), "2");
  EXPECT_EQ(game.GoalLeft(1), 9);
  EXPECT_TRUE(CollectEffectPool().SpawnedNodes().empty());
}

TEST(Goals, EveryKindEmptiesItsLabelOnceAndLeavesNothingBehind) {
  using enum ObstacleType;
  const std::pair<const char*, ObstacleType> kCases[] = {
      {"wood", WoodBlock},     {"teddy", TeddyBear},
      {"nibs", Nibs},          {"yarn", Yarn},
      {"bubble", Bubble},      {"bringdown", BringDown_1},
      {"button", ButtonBlock}, {"pumpkin", Pumpkin},
      {"popcorn", Popcorn},    {"button2", ButtonBlock_2},
      {"shield", Shield}};
  for (const auto& [name, kind] : kCases) {
    SCOPED_TRACE(name);
    // The goal of 99 reds stays open, so meeting the tested goal does not end the level.
    auto game = Play(Board(kBoard + fmt::format("goals {} 2 red 99", name)));
    const std::size_t pieces = BlockPool().SpawnedNodes().size();
    // Three reports against a goal of 2 show that the surplus one neither takes the count below
    // zero nor plays the completion sound again.
    Report(Obstacle(kind), 3);
    EXPECT_EQ(game.GoalLeft(), 0);
    game.Run(3.5);
    EXPECT_TRUE(game.IsShown("Goals/Met"));
    EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::GOAL_COMPLETE), 1);
    EXPECT_TRUE(CollectEffectPool().SpawnedNodes().empty());
    EXPECT_EQ(BlockPool().SpawnedNodes().size(), pieces);
  }
}

TEST(Goals, OneRemovalMayCountForSeveralAndProgressFollows) {
  auto game = Play(Board(kBoard + "goals red 1 tnt 1 ufo 1"));
  Report({BlockType::TNT, ColorType::Red}, 2);
  const GoalManager& goals = *GoalManager::Instance();
  // A red TNT serves both the red and the TNT goal, and its second report changes nothing. With
  // the UFO open, two of three are done, which is 66 percent in whole numbers and 66.66 when cut,
  // not rounded, to two decimals.
  EXPECT_EQ(goals.colCount, (std::array{0, 0, 1, 0}));
  EXPECT_EQ(goals.GetProgressRatioPercentile(GameGlobalData::GAME_COLLECT, goals.collectList), 66);
  EXPECT_EQ(goals.GetProgressRatioPercentile(GameGlobalData::GAME_SPLASH, goals.collectList), 100);
  EXPECT_EQ(goals.GetProgressRatioFloat_net(), 66.66f);
}

TEST(Goals, AJackCountsItsLabelDownWhenItSaysSo) {
  auto game = Play(Board(kBoard + "goals jack 2"));
  Report(Obstacle(ObstacleType::JackInTheBox));
  game.Run(2);
  // The label stays at 2 through the other kind's call and moves when the jack's own call comes.
  GoalManager::Instance()->ChangeGoalTextForPockeBall();
  EXPECT_EQ(game.TextOf("Goals/Goal"), "2");
  GoalManager::Instance()->ChangeGoalTextForJack();
  EXPECT_EQ(game.TextOf("Goals/Goal"), "1");
}

TEST(Goals, AGoalOfNothingIsMetFromTheStart) {
  // The pocket goal has no number and the board holds no pocket balls, so its count is zero.
  auto game = Play(Board(kBoard + "goals pocket red 3"));
  EXPECT_TRUE(game.IsShown("Goals/Met"));
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsLevelWon());
}

TEST(Goals, PocketBallsAreThoseOfTheBoardInPlay) {
  auto game =
      Play(Board("goals pocket / board / R R B G1 / G Y R O2 / K O K P /"
                 "next / goals pocket / board / R R B G1 / G Y R O / K O K P"));
  // The first board has two marked pieces. Counting the one on the next board as well would give
  // 3.
  EXPECT_EQ(game.GoalLeft(), 2);
  EXPECT_EQ(Globals().collectList[0].collectCount, 2);
}

TEST(Goals, AFreedToyFliesToThePanelAndWinsTheLevel) {
  auto game = Play(Board(kBoard + "floor / 1 1 1 . . / toy 2x1 0,0 / goals toy 1 / moves 2"));
  // The match in the top row wears away the single layer of floor over the toy, which frees it.
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_TRUE(IsLevelWon());
}

TEST(Score, OnlyMatchPointsGrowWithTheComboAndTheCounterEndsOnTheTotal) {
  auto game = Play(Board(kBoard + "stars 1000 2000 3000"));
  // Match points are doubled here: 60 becomes 120, and 1114 collect points are added as they are,
  // which makes 1234. The second amount comes after four steps, while the counter may still be
  // running.
  GameManager::Instance()->ComboCount = 2;
  Earn(60, false);
  game.Step(4);
  Earn(1114);
  game.Run(1);
  EXPECT_EQ(game.TextOf("Score"), "1,234");
  EXPECT_TRUE(game.IsShown("Star1/Lit"));
  EXPECT_FALSE(game.IsShown("Star2/Lit"));
}

TEST(Score, TheBarReachesEachStarAtItsScore) {
  auto game = Play(Board(kBoard + "stars 1000 2000 3000"));
  for (int tier = 1; tier <= 3; ++tier) {
    // One point short of each threshold must not light the star; the next point reaches it
    // exactly.
    Earn(999);
    EXPECT_EQ(ScoreManager::Instance()->TrophyIndex, tier - 1);
    Earn(1);
    EXPECT_EQ(ScoreManager::Instance()->TrophyIndex, tier);
    game.Run(1);
    EXPECT_FLOAT_EQ(game.Get("ScoreBar").Get<ProgressBar>()->value,
                    game.Get(fmt::format("Star{}", tier)).anchor.x);
  }
  EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::GET_STAR), 3);
}

TEST(Score, AThirdStarOfZeroLeavesTheBarEmpty) {
  auto game = Play(Board(kBoard));
  Globals().star_point_3 = 0;
  // Init runs again so that the changed threshold takes effect. The bar's scale then has no
  // length, and both the bar and the star positions must stay at 0.
  ScoreManager::Instance()->Init();
  Earn(100);
  game.Run(1);
  EXPECT_EQ(game.Get("ScoreBar").Get<ProgressBar>()->value, 0);
  EXPECT_EQ(game.Get("Star1").anchor.x, 0);
}

}  // namespace
