/*
 * Checks what happens when a player has no move or can't find one: telling dead boards from live
 * ones, shuffling, and hinting at a swap. Each test builds its board from a line of text, then
 * asks the managers directly or lets game time run. The first tests read the board before its
 * first turn, because a dead board is shuffled once play starts. The hint tests go from the search
 * itself to the timing, the rocking piece and the server's order of kinds.
 */
#include "net/network_manager.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/cascade_test_tools.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/cascade/hint_manager.h"
#include "puzzle/cascade/hint_search.h"
#include "puzzle/cascade/shuffle_manager.h"
#include "puzzle/cascade/swap_able_manager.h"
#include "puzzle/level/timeline_manager.h"

namespace {

// The board as it was built, before the first turn could shuffle it.
PlayOptions Untouched() { return {.waitsForFirstTurn = false}; }

void UntilBuilt(Game& game) {
  game.Until([] { return !CreateManager::BlocksByRow().empty(); });
}

TEST(DeadBoards, AreToldFromLiveOnesAndFromHopelessOnes) {
  const struct {
    const char* board;
    bool hasMove;
    // Whether some rearrangement would have a move. "R* B G-" has none now but could bring its two
    // specials together, while "R G B Y R G" has no more than two of a colour and stays hopeless.
    bool canShuffle;
  } kCases[] = {
      {"R R G R", true, true},
      {"R R B / R G R", true, true},
      {"R R - R", false, false},
      {"R G B R Y P R", false, true},
      {"R G B Y R G", false, false},
      {"K O K - K", false, false},
      {"@ G", true, true},
      {"@ s", false, false},
      {"R* G- B", true, true},
      {"R* B G-", false, true},
      {"R* G- / cover / o .", false, false},
      {"@ G* / cover / . o", false, false},
      {"R R G R / cover / . . . c1", false, false},
      {"R R G / B Y R / cover / c1 c1 .", true, true},
  };
  for (const auto& test : kCases) {
    auto game = Play(Board(test.board), Untouched());
    UntilBuilt(game);
    const std::string before = game.Grid();
    EXPECT_EQ(SwapAbleManager::Instance()->CheckRemoveAble(), test.hasMove) << test.board;
    EXPECT_EQ(ShuffleManager::Instance()->isShuffle(), test.canShuffle) << test.board;
    EXPECT_EQ(game.Grid(), before);
  }
}

// K is the one piece that occurs three times among the fifteen, and the first four cells of the
// top row are the only ones with neighbours. Of the 455 ways to place three K, just K K x K and K
// x K K leave a move there.
TEST(Shuffle, KeepsWhatWasPromised) {
  // One arrangement in some hundreds has a move.
  constexpr char kHardToSolve[] =
      "R G B Y - K - K - / - - - - - - - - - / K - O - P - R - G / - - - - - - - - - / "
      "B - Y - O - P - -";
  // Guards against a test that passes because each seed was skipped.
  int promises = 0;
  for (std::uint64_t seed = 1; seed <= 12; ++seed) {
    auto game = Play(Board(kHardToSolve), {.seed = seed, .waitsForFirstTurn = false});
    UntilBuilt(game);
    if (!ShuffleManager::Instance()->isShuffle()) continue;
    ++promises;
    ShuffleManager::Instance()->InitShuffle();
    EXPECT_FALSE(TimelineManager::Instance()->Is(EventType::Shuffle_Fail)) << seed;
  }
  EXPECT_GT(promises, 0);
}

TEST(Shuffle, LeavesAMoveAndNoMatchAndMovesNothingThatIsTied) {
  auto game = Play(Board("R G B Y / B Y R G / R G B Y / B Y R K / cover / c1 . . ."), Untouched());
  game.Until([] { return TimelineManager::Instance()->Is(EventType::Shuffle_Start); });
  // Taken before the pieces travel, so the cell check below follows this very piece and not
  // whatever stands in the corner.
  const Spawned<HexaObject> tied = BlockAt({0, 0});
  game.Run(2);
  EXPECT_TRUE(TimelineManager::Instance()->Is(EventType::Shuffle_Start));
  game.UntilAtRest().Step(2);

  EXPECT_EQ(Globals().NUMBER_OF_SHUFFLES, 1);
  EXPECT_EQ(tied->Cell(), (DataPos{0, 0}));
  EXPECT_TRUE(SwapAbleManager::Instance()->CheckRemoveAble());
  for (const Ref<HexaObject>& block : CreateManager::BlocksByRow()) {
    EXPECT_FALSE(ObjectUtils::isStreak_1(block->Cell().x, block->Cell().y));
    EXPECT_EQ(block->node->position.XY(), block->RestPosition().XY());
    EXPECT_EQ(block->node->alpha, 1);
  }
}

TEST(Hints, FindTheKindOfMoveThatIsAskedFor) {
  const struct {
    const char* board;
    int code;
    // In the rows that complete a pattern this is the odd piece that makes way, and `to` is the
    // piece that completes it: in "K K O K" the O at {2, 0} changes places with the K at {3, 0}.
    DataPos from;
    DataPos to;
  } kCases[] = {
      {"K K O K", kHintAnyMatch, {2, 0}, {3, 0}},
      {"K K s K", kHintAnyMatch, {2, 0}, {3, 0}},
      {"K @", kHintAnyMatch, {1, 0}, {0, 0}},
      {"K K R / K O K", kHintSquare, {1, 1}, {2, 1}},
      {"K K O K / R G K B", kHintFourInLine, {2, 0}, {2, 1}},
      {"K R G / K B Y / O K K / K R G", kHintShapeOfFive, {0, 2}, {0, 3}},
      {"K K O K K / R G K B Y", kHintFiveInLine, {2, 0}, {2, 1}},
      {"K K O K / R G* B> Y", kHintTwoSpecials, {1, 1}, {2, 1}},
  };
  for (const auto& test : kCases) {
    auto game = Play(Board(test.board));
    const std::string before = game.Grid();
    // The wanted kind is listed ahead of the plain match. A search that ignored the order could
    // settle for the K K O K line that the board with two specials also offers.
    const auto hint = FindHint({5, test.code, kHintAnyMatch});
    ASSERT_TRUE(hint) << test.board;
    EXPECT_EQ(hint->moveBlock->Cell(), test.from) << test.board;
    EXPECT_EQ(hint->targetBlock->Cell(), test.to) << test.board;
    EXPECT_EQ(game.Grid(), before);
  }
}

bool IsRocking() {
  const auto& hint = HintManager::Instance()->nowHintList;
  return hint && hint->tr1.IsPlaying();
}

TEST(Hints, ComeSoonerForNewPlayers) {
  const struct {
    int level;
    double first;
    // Counted from StopHint(), which restarts the wait. At level 29 the first hint comes between
    // 0.9 and 1.1 seconds, and the next between 2.9 and 3.1 seconds after the first was stopped.
    double later;
  } kCases[] = {{10, 1, 1}, {29, 1, 3}, {30, 1, 5}, {31, 5, 5}};
  for (const auto& test : kCases) {
    auto game = Play(Board("K K O K / R G B Y", test.level));
    for (const double idle : {test.first, test.later}) {
      game.Run(idle - 0.1);
      EXPECT_FALSE(IsRocking()) << test.level;
      game.Run(0.2);
      EXPECT_TRUE(IsRocking()) << test.level;
      HintManager::Instance()->StopHint();
    }
  }
}

TEST(Hints, RockThePieceThatCompletesThePatternUntilThePlayerMoves) {
  auto game = Play(Board("K K O K / R G B Y"));
  game.Until(IsRocking).Run(0.5);
  const Ref<HexaObject> piece = BlockAt({3, 0});
  EXPECT_NEAR(piece->node->position.x, piece->RestPosition().x - 0.1f, 0.01f);
  // This swap matches nothing and swings back, yet it has to end the rocking and leave the piece
  // exactly in its place.
  game.Swipe({0, 1}, Right).UntilAtRest();
  EXPECT_EQ(piece->node->position, piece->RestPosition());
}

TEST(Hints, FollowTheServersOrderForTheLevel) {
  const auto setOrders = [] {
    // Each entry holds a first level, a last level and the kinds in order. Level 39 lies in
    // neither range and falls back on the 0, 0 entry, while the unreadable "x" at level 50 spoils
    // its whole list, even the 1 before it.
    NetworkManager::hintInfoList() = {{0, 0, "7,1"}, {40, 49, "1,7"}, {50, 50, "1,x"}};
  };
  // The hint holds two specials, a line of three, or nothing.
  const std::pair<int, std::size_t> kCases[] = {{39, 2}, {40, 3}, {50, 0}};
  for (const auto& [level, pieces] : kCases) {
    auto game = Play(Board("K K O K / R G* B> Y", level), {.prepare = setOrders});
    game.Run(5.5);
    const auto& hint = HintManager::Instance()->nowHintList;
    EXPECT_EQ(hint ? hint->hintAbleList.size() : 0, pieces) << level;
  }
}

TEST(Hints, AreForgottenWhenAUfoIsSwapped) {
  auto game = Play(Board("K K O K / R G B @"));
  game.Until(IsRocking);
  game.Swipe({3, 1}, Left).Run(0.5);
  // Half a second is shorter than the shortest wait in the timing test, so no new hint can have
  // taken the old one's place.
  EXPECT_FALSE(HintManager::Instance()->nowHintList);
}

}  // namespace
