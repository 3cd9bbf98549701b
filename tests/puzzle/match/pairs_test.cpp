/*
 * Swaps two specials, or a UFO and a plain piece, on an otherwise quiet nine by nine board and
 * checks what the pair clears, when, and what it leaves behind. PairBoard places the two pieces
 * side by side, SwapPair drags one onto the other and returns a RemovalWatch, and the watch then
 * records over a given time which cells lose their piece. Its Picture marks those cells with x,
 * row by row, and WhenGone gives a time, or a negative number for a piece that stayed. The times
 * are kept short, so the picture is taken before later effects blur it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "core/game_global_data.h"
#include "engine/draw/sprite.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/match/match_manager.h"
#include "support/loudest_onset.h"
#include "support/play.h"
#include "support/quiet_board.h"
#include "ui/sound_common.h"

namespace {

constexpr DataPos kFrom{3, 4};
// The middle of the board. The dragged piece ends here, so the shapes below are centred on this
// cell.
constexpr DataPos kOnto{4, 4};

LevelSource PairBoard(std::string dragged, std::string other, Placed more = {},
                      std::string_view rules = "") {
  // The pair is added last, after the pieces a test asks for.
  more.insert(more.end(), {{kFrom, std::move(dragged)}, {kOnto, std::move(other)}});
  return Board(QuietBoard(more) + std::string(rules));
}

// Returns in the frame in which the pair goes off.
RemovalWatch SwapPair(PlayedLevel& game) {
  // The watch has to exist before the swipe so that it knows the full board. The move count
  // falling from 30 to 29 marks the moment when the pair goes off.
  RemovalWatch watch;
  game.Swipe(kFrom, kOnto).Until([&] { return game.MovesLeft() == 29; });
  return watch;
}

// Builds nine lines of nine equal symbols. The line break after the last column relies on
// kCellsByRow running through each row from left to right.
std::string FloorOf(char symbol) {
  std::string text = "floor\n";
  for (const DataPos cell : kCellsByRow) text += {symbol, cell.x == kBoardSize - 1 ? '\n' : ' '};
  return text;
}

TEST(Pairs, EachClearsItsShapeEitherWayRound) {
  // The counter is a pointer to a member, so each case can name the quest counter that must read
  // exactly 1 after its pair.
  const struct {
    std::string a, b;
    double seconds;
    int QuestCounters::* counter;
    std::string_view gone;
  } cases[] = {
      {"K-", "P|", 0.7, &QuestCounters::quest_rocket_rocket_create,
       "....x..../....x..../....x..../....x..../xxxxxxxxx/....x..../....x..../....x..../....x...."},
      {"K*", "P|", 1.1, &QuestCounters::quest_rocket_tnt_create,
       "...xxx.../...xxx.../...xxx.../xxxxxxxxx/xxxxxxxxx/xxxxxxxxx/...xxx.../...xxx.../...xxx..."},
      {"K>", "P|", 0.3, &QuestCounters::quest_rocket_boomerang_create,
       "....x..../....x..../....x..../....x..../...xx..../....x..../....x..../....x..../....x...."},
      {"K>", "P-", 0.3, &QuestCounters::quest_rocket_boomerang_create,
       "........./........./........./........./xxxxxxxxx/........./........./........./........."},
      {"K>", "P*", 0.3, &QuestCounters::quest_boomerang_tnt_create,
       "........./........./........./...xxx.../...xxx.../...xxx.../........./........./........."},
      {"@", "@", 3.39, &QuestCounters::quest_ufo_ufo_create,
       "........./........./....x..../...xxx.../..xxxxx../...xxx.../....x..../........./........."},
  };
  for (const auto& pair : cases) {
    for (const bool reversed : {false, true}) {
      SCOPED_TRACE(pair.a + pair.b + (reversed ? " reversed" : ""));
      // Reversed, the second special is the one dragged, and the cleared shape must be the same.
      auto game = Play(reversed ? PairBoard(pair.b, pair.a) : PairBoard(pair.a, pair.b));
      EXPECT_EQ(SwapPair(game).Run(game, pair.seconds).Picture(), pair.gone);
      EXPECT_EQ(Globals().*pair.counter, 1);
      EXPECT_EQ(game.UntilAtRest().MovesLeft(), 29);
    }
  }
}

TEST(Pairs, AreHeardToGoOffWhenTheyAreSeenTo) {
  const struct {
    const char *dragged, *other, *sound;
  } cases[] = {{"@", "@", SoundCommon::WILD_WILD_ACTION},
               {"K-", "P|", SoundCommon::ROCKETXROCKET_SHOOT},
               {"K*", "P|", SoundCommon::TNTXROCKET_ACTION}};
  for (const auto& [dragged, other, sound] : cases) {
    auto game = Play(PairBoard(dragged, other));
    const RemovalWatch watch = SwapPair(game).Run(game, 3.5);
    // The cell just right of the middle is among the first to go. The loudest point of the sound
    // has to fall within 0.12 seconds of that.
    EXPECT_NEAR(LoudestOnset(sound), watch.WhenGone({5, 4}), 0.12) << sound;
  }
}

TEST(Pairs, TwoBoomerangsBecomeThreeThatSeekTheGoal) {
  // Three lone goal pieces, far apart and away from the pair. They can vanish together after about
  // a second only if three boomerangs fly, one to each.
  const Placed wanted{{{0, 0}, "P"}, {{8, 0}, "P"}, {{7, 8}, "P"}};
  auto game = Play(PairBoard("K>", "K>", wanted, "goals purple 9 boomerang 9"));
  RemovalWatch watch = SwapPair(game).Run(game, 1.1);
  for (const auto& [cell, symbol] : wanted) EXPECT_NEAR(watch.WhenGone(cell), 1, 0.08);
  // The second goal counts boomerangs: 9 less the three that flew leaves 6.
  EXPECT_EQ(game.GoalLeft(1), 6);
}

TEST(Pairs, ASweepStopsAtAShieldSparesUfosAndTurnsRockets) {
  // The pair sweeps row 4 and column 4. The shield at 6,4 saves 7,4 behind it; the UFO at 4,7
  // stays while the sweep passes on to 4,8; the upright rocket at 4,1 fires sideways and takes
  // 3,1.
  auto game = Play(PairBoard("K|", "K|", {{{6, 4}, "s"}, {{4, 7}, "@"}, {{4, 1}, "P|"}}));
  const RemovalWatch watch = SwapPair(game).Run(game, 0.85);
  EXPECT_LT(watch.WhenGone({7, 4}), 0);
  EXPECT_LT(watch.WhenGone({4, 7}), 0);
  EXPECT_GT(watch.WhenGone({4, 8}), 0);
  EXPECT_GT(watch.WhenGone({3, 1}), 0);
}

bool ShowsATrailOn(const Node& node, DataPos cell) {
  // An inactive or transparent node hides its whole subtree, so the search need not go deeper.
  if (!node.IsActiveSelf() || node.alpha == 0) return false;
  const auto sprite = node.Get<Sprite>();
  if (sprite && sprite->name.starts_with("fx/trail"))
    return node.ScreenRect().Contains(ScreenPositionOf(cell));
  return std::ranges::any_of(node.Children(),
                             [cell](const auto& child) { return ShowsATrailOn(*child, cell); });
}

TEST(Pairs, NoRocketIsSeenBehindTheShieldThatStoppedIt) {
  const struct {
    const char* dragged;
    // behind is the cell just past the shield, where no trail may show. reached lies on a path
    // that nothing blocks.
    DataPos shield, behind, reached;
  } cases[] = {{"K-", {6, 4}, {7, 4}, {0, 4}}, {"K-", {4, 2}, {4, 1}, {4, 8}},
               {"K>", {4, 6}, {4, 7}, {4, 0}}, {"K*", {1, 3}, {0, 3}, {0, 5}},
               {"K*", {7, 3}, {8, 3}, {8, 5}}, {"K*", {5, 7}, {5, 8}, {3, 8}}};
  for (const auto& [dragged, shield, behind, reached] : cases) {
    SCOPED_TRACE(testing::Message() << dragged << shield.x << shield.y);
    auto game = Play(PairBoard(dragged, "P|", {{shield, "s"}}));
    SwapPair(game);
    // Guards against an empty success: if no trail were ever drawn, the check behind the shield
    // would pass without proving anything.
    bool hasFlown = false;
    for (int frame = 0; frame < 66; ++frame, game.Step()) {
      // A boomerang's rocket uses another effect than the combined ones, and the second character
      // of the symbol tells them apart. The effect is missing in some frames, which are skipped.
      const Node* rockets = game.Find(dragged[1] == '>' ? "FX_BlockRocket" : "FX_BlockRocketCombi");
      if (!rockets) continue;
      ASSERT_FALSE(ShowsATrailOn(*rockets, behind)) << frame;
      hasFlown |= ShowsATrailOn(*rockets, reached);
    }
    EXPECT_TRUE(hasFlown);
  }
}

TEST(Pairs, TwoTntsBlastAgainWhereTheFirstHasFallenAndCountOnceEach) {
  auto game = Play(PairBoard("K*", "P*", {}, "goals tnt 9"));
  RemovalWatch first = SwapPair(game).Run(game, 1.1);
  // The first blast covers five by five cells around the middle, from 2,2 to 6,6, so 7,4 and 4,8
  // lie just outside.
  EXPECT_NEAR(first.WhenGone({2, 2}), 1, 0.04);
  EXPECT_NEAR(first.WhenGone({6, 6}), 1, 0.04);
  EXPECT_LT(first.WhenGone({7, 4}), 0);
  EXPECT_LT(first.WhenGone({4, 8}), 0);

  // The flag falls when the second blast goes off. A fresh watch then sees that blast alone.
  game.Until([] { return !MatchManager::Instance()->isTntNow; });
  const RemovalWatch second = RemovalWatch().Run(game, 0.1);
  // The first blast emptied rows 2 to 6, so the TNT dropped from row 4 to row 6. Five by five
  // around 4,6 gives rows 4 to 8.
  EXPECT_EQ(
      second.Picture(),
      "........./........./........./........./..xxxxx../..xxxxx../..xxxxx../..xxxxx../..xxxxx..");
  // Nine less the two TNTs that were swapped. The second blast must not count them again.
  EXPECT_EQ(game.GoalLeft(), 7);
  EXPECT_FALSE(MatchManager::Instance()->allMatched);
  game.UntilAtRest();
}

TEST(Pairs, TheSecondBlastWearsTheSandWhereTheTntHasLanded) {
  auto game = Play(PairBoard("K*", "P*", {}, FloorOf('2')));
  SwapPair(game);
  game.Until([] { return !MatchManager::Instance()->isTntNow; }).Run(0.1);
  // The sand is two layers deep and 4,6 lies inside both blasts, so it is bare only if the second
  // one struck around the landing place.
  EXPECT_EQ(game.FloorAt(4, 6), TileType::Tile_Normal);
}

TEST(Pairs, ATntAndARocketDropNothingOnceTheTurnIsOver) {
  // The other rockets free their columns early, and nothing is left to fall.
  auto game =
      Play(Board("R O Y G- O- G- R O Y / O Y G K* P| R O Y G / R O Y G O Y R O Y /"
                 "O O K - - - Y R G / K P O - - - G Y B / gates / x x x x x x x x x"));
  game.Swipe({3, 1}, Right).UntilAtRest();
  // Looks at sixty frames in a row, since a late drop would take the turn away again for a moment
  // after it had come back.
  for (int frame = 0; frame < 60; ++frame, game.Step()) ASSERT_TRUE(IsAwaitingMove()) << frame;
}

TEST(Pairs, AUfoTakesEveryPieceOfAColor) {
  auto game =
      Play(PairBoard("@", "K", {{{0, 0}, "K"}, {{8, 2}, "K"}}, "goals pink 9\n" + FloorOf('1')));
  // Gone are the two far pinks, the swapped pink and the UFO itself. The goal counts the three
  // pinks, 9 to 6.
  EXPECT_EQ(
      SwapPair(game).Run(game, 1.35).Picture(),
      "x......../........./........x/........./...xx..../........./........./........./.........");
  EXPECT_EQ(game.GoalLeft(), 6);
  EXPECT_EQ(game.FloorAt(kOnto.x, kOnto.y), TileType::Tile_Normal)
      << "the UFO takes its sand along";
  game.UntilAtRest();
}

TEST(Pairs, AUfoTurnsAColorIntoItsPartnerAndFiresThem) {
  for (const auto& [symbol, kind] :
       {std::pair{"K*", BlockType::TNT}, {"K>", BlockType::Boomerang}}) {
    auto game = Play(PairBoard(symbol, "@", {{{1, 1}, "K"}, {{7, 7}, "K"}}, FloorOf('1')));
    // At this moment the pinks have been converted but have not gone off yet.
    SwapPair(game).Run(game, 0.8);
    EXPECT_EQ(game.KindAt(1, 1), kind);
    EXPECT_EQ(game.KindAt(7, 7), kind);
    EXPECT_EQ(game.Count(BlockType::UFO), 0);
    game.UntilAtRest();
    EXPECT_EQ(game.FloorAt(1, 1), TileType::Tile_Normal);
    EXPECT_EQ(game.FloorAt(7, 7), TileType::Tile_Normal);
    // A pink piece left on the board would be one that the UFO failed to convert.
    for (const auto& block : CreateManager::BlocksByRow())
      EXPECT_NE(block->hexaObjectAttribute.colorType, ColorType::Pink);
  }
}

TEST(Pairs, AUfoWithNothingToConvertStillEndsTheTurn) {
  auto game = Play(PairBoard("K-", "@"));
  SwapPair(game);
  game.UntilAtRest();
  // 9 times 9 cells: the board is full again, with no gap left by the pair.
  EXPECT_EQ(CreateManager::BlocksByRow().size(), 81u);
}

TEST(Pairs, PaintRidesASweepUntilAnObstacle) {
  auto game = Play(PairBoard("K|", "K-", {{{6, 4}, "d"}}, "goals splash\n" + FloorOf('.')));
  // Paints the cell under the pair by hand. The sweep carries the paint left to 0,4 and right to
  // 5,4, and the obstacle at 6,4 keeps it from 7,4.
  TileAt(kOnto)->ChangeSplashTile();
  SwapPair(game).Run(game, 0.7);
  EXPECT_EQ(game.FloorAt(0, 4), TileType::Splash_Tile);
  EXPECT_EQ(game.FloorAt(5, 4), TileType::Splash_Tile);
  EXPECT_EQ(game.FloorAt(7, 4), TileType::Tile_Normal);
}

TEST(Pairs, LaterPiecesInheritNothingFromASwappedOne) {
  auto game = Play(PairBoard("K|", "K-"));
  SwapPair(game);
  game.UntilAtRest();
  // Takes pieces from the top row, where new ones arrive, and turns them into specials. Flags set
  // for the swap must be back at their defaults, or a later special would treat its tile wrongly.
  for (int i = 0; i < 6; ++i) {
    const Ref<HexaObject> special =
        ObjectUtils::ChangeBlock(BlockAt({i, 0}), BlockType::TNT, false);
    EXPECT_TRUE(special->isRemoveTile);
    EXPECT_FALSE(special->willBeDeleteTile);
  }
}

}  // namespace
