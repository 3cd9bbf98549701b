// Whatever is swapped and whichever item is used, on whatever board, the turn ends and leaves the
// board in order.

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>

#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "engine/random.h"
#include "engine/timer.h"
#include "puzzle/board/board_pools.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/board/object_utils.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/goal_manager.h"
#include "puzzle/level/goal_slot.h"
#include "puzzle/level/input_manager.h"
#include "puzzle/level/timeline_manager.h"
#include "support/play.h"

namespace {

// The name becomes part of the test's name, so it may hold only letters, digits and underscores.
// The text is level text without its moves, which PlayAtRandom puts in front.
struct Layout {
  const char* name;
  const char* text;
};

// The layouts strain different rules: Pockets has walled-in islands, and TwoBoards moves to a
// second board after a small goal. Goals such as red 9999 keep a level from being won before the
// turns are played. The order matters to the Replay test, which picks its layout by index.
constexpr Layout kLayouts[] = {
    {"Open", R"(drops R Y G B
      board
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .)"},
    {"Specials", R"(drops R Y G B P O
      generator 1 tnt 15% boomerang 15% ufo 10%
      generator 2 row-rocket 20% column-rocket 20% bubble 10%
      board
      .  .  .  .  .  .  .
      .  R* .* .  .> .> .
      .  .  @  .  .- .  .
      .  .  @  .  .| .* .
      .  .> .+ .  .  .  .
      .  .  .  .  .  .  .
      gates
      g1 g2 g1 g2 g1 g2 g1)"},
    {"HolesAndWarps", R"(drops R Y G B P
      board
      - . . . - . . . -
      . . . . - . . . .
      . . - . - . ~ . .
      . . . . - . ~ . .
      . ~ ~ . - . . . .
      . . . . - . . - .
      . . . . . . . . .
      - . . . . . . . -
      gates
      . . . . . o1 . o2 .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . i1 i2 . . . . . .)"},
    {"Pockets", R"(drops R Y G B
      board
      .  .  .  .  .  -  -  -  -
      .  .  .  .  .  -  R* G  -
      .  .  .  .  .  -  -  -  -
      .  .  .  .  .  -  @  B* B>
      -  -  -  -  -  -  -  -  -
      R> G> -  R* G* -  Y- Y| -
      -  -  -  -  -  -  -  -  -
      @  Y| -  B> R* -  G  @  -)"},
    {"Obstacles", R"(drops R Y G B P s:1 k:1
      goals red 9999 jack 99 yarn 9 pocket
      generator 1 tnt 8% boomerang 8% ufo 10% max 2
      generator 2 row-rocket 8% column-rocket 8% bubble 10%
      board
      .  .  .  .  .  .  .  .  .
      .  .* @  .  .> .> .  .+ .*
      .  R1 .  G2 .  B3 .  .2 .
      f  .  .  s  .  k  .  .  R!
      .  .  p2 .  .* .  p1 .  .
      j  .  .  .  @  @  .  .  t2
      y9 =  .  .  .  .  .  m3 =
      =  =  b1 b3 .  c2 c5 =  =
      w3 g2 n1 g1 n2 g3 g1 w1 F
      gates
      g1 g2 g1 g2 g1 g2 g1 g2 g1)"},
    {"CoveredObstacles", R"(drops R Y G B P
      column 2 6 drops R Y G B P d
      bringdown 2
      goals red 9999 bringdown 99 bubble 9 pocket
      generator 1 tnt 8% shield 10% max 3 ufo 10% max 2
      generator 2 row-rocket 8% boomerang 8% pumpkin 10% max 3
      board
      .  .  .  .  .  .  .  .  .
      .  .* d  .  .> .* .  .+ .
      .  R1 .  G2 .  B3 .  Y2 .
      B! .  .  s  .  k  .  .  F
      .  .  .  p2 .  w2 .  .  .
      j  .  .  .  @  .+ .  .  p1
      y3 =  .  .  .  .  .  m2 =
      =  =  .  b1 b2 b1 .  =  =
      cover
      .  .  .  .  .  .  .  .  .
      .  .  .  .  .  .  .  .  .
      .  c3 .  p1 .  o  .  c1 .
      .  .  .  p1 .  c1 .  .  .
      .  .  .  c1 .  p2 .  .  .
      p1 .  .  .  .  .  .  .  p1
      c1 .  .  .  .  .  .  p1 .
      .  .  .  p1 .  c2 .  .  .
      floor
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . . . . . . . . .
      . 1 . 2 . 2 . 1 .
      . . . . . . . . .
      . . . . . . . . .
      . . v . . . v . .
      gates
      g1 g2 . g2 g1 g2 . g2 g1)"},
    {"Covers", R"(drops R Y G B
      goals red 999 splash
      board
      . .  . .  . .  .
      . .  . .  . .  .
      . .* . o  . .- .
      . .  o .  o .  .
      . .  . .> . .  .
      . t3 . .  . t1 .
      . .  . @  . .  .
      cover
      . .  .  .  .  .  .
      . .  .  .  .  .  .
      . c2 .  .  .  p1 .
      c1 . .  c4 .  .  c3
      . .  p2 o  p5 .  .
      floor
      s . . . . . .
      . . 2 2 1 . .
      . . . . . . s)"},
    {"TwoBoards", R"(drops R Y G B
      goals red 12
      board
      .  .  .  .  .  .  .
      .  .> .* .  .  .1 .
      f  .  .  .  .  .  G!
      .  .  .  .  .  .  .
      j  b1 b2 .  n1 g1 g2
      next
      goals red 9999 jack 99 pocket
      board
      .  .  .  .  .  .  .
      .  .+ .* .  .1 .2 .
      f  .  .  .  .  .  B!
      .  .  .  p1 .  .  .
      j  c1 c2 .  n1 g1 g2
      _  w3 w3 w3 w3 w3 _
      floor
      . . . . . . .
      . . . . . . .
      . . . . . . .
      2 . . . . . 2
      . . . . . . .
      2 . . . . . 2)"},
};

bool IsSwappable(DataPos cell) {
  return BlockAt(cell) && BlockAt(cell)->hexaObjectAttribute.isSwapAble;
}

// Works out independently which swaps the game should accept. Two uncovered specials may be
// swapped, a bare UFO may be swapped onto a bare plain piece, and otherwise the swap has to make a
// match. The UFO rule depends on the order: the same pair the other way round is legal only if it
// matches.
bool IsLegal(DataPos a, DataPos b) {
  // Neighbours off the board, holes and empty cells end here, before their blocks are read.
  if (!IsSwappable(a) || !IsSwappable(b)) return false;
  const HexaObjectAttribute one = BlockAt(a)->hexaObjectAttribute;
  const HexaObjectAttribute other = BlockAt(b)->hexaObjectAttribute;
  if (!one.HasLayer() && !other.HasLayer() && one.isSpecialBlock && other.isSpecialBlock)
    return true;
  if (one.IsBare(BlockType::UFO) && other.IsBare(BlockType::Normal)) return true;

  // The match test reads the board itself, so the data of the two pieces are exchanged for the
  // moment. They must be put back before returning, or merely asking would change the game.
  CreateManager::Instance()->ConvertBlockData(a, b);
  const bool matches = ObjectUtils::isStreak_1(a.x, a.y) || ObjectUtils::isStreak_1(b.x, b.y);
  CreateManager::Instance()->RevertBlockData();
  return matches;
}

// Looks from each cell in four directions, so a swap that makes a match is listed twice, once from
// either end, as a player may drag it either way.
std::vector<std::pair<DataPos, DataPos>> LegalSwaps() {
  std::vector<std::pair<DataPos, DataPos>> swaps;
  for (const DataPos cell : kCellsByRow) {
    for (const PositionType way : {Up, Down, Left, Right}) {
      if (IsLegal(cell, cell + way)) swaps.emplace_back(cell, cell + way);
    }
  }
  return swaps;
}

bool IsPair(const std::pair<DataPos, DataPos>& swap) {
  return BlockAt(swap.first)->hexaObjectAttribute.isSpecialBlock &&
         BlockAt(swap.second)->hexaObjectAttribute.isSpecialBlock;
}

// Tells whether an empty cell is a fault on a board at rest. An entry cell should have been filled
// from above, and another cell should have been filled if a piece that can drop sits above it,
// straight or diagonally. For 3,4 those are 3,3, 2,3 and 4,3.
bool CouldBeFilled(DataPos cell) {
  const Ref<TileObject> tile = TileAt(cell);
  if (!tile || tile->Is(TileType::Skip_Tile)) return false;
  if (CreateManager::Instance()->CheckAddMakinBlockPosition(cell.x, cell.y)) return true;
  // The pieces above the exit of a warp do not fall into it, so they say nothing about whether it
  // should be full.
  if (tile->tileObjectAttribute.topLayerType == TopLayerType::Warp_End) return false;
  return std::ranges::any_of(
      std::array{Up, PositionType::LeftTop, PositionType::RightTop}, [cell](PositionType way) {
        return BlockAt(cell + way) && BlockAt(cell + way)->hexaObjectAttribute.isDropAble;
      });
}

// Checks one cell of a resting board. It is called for every cell, including those without a tile,
// which pass as empty because CouldBeFilled answers false for them.
void ExpectInOrder(DataPos cell) {
  SCOPED_TRACE(CreateManager::XYString(cell.x, cell.y));
  const Ref<HexaObject> block = BlockAt(cell);
  if (!block) {
    EXPECT_FALSE(CouldBeFilled(cell));
    return;
  }
  EXPECT_EQ(block->Cell(), cell);
  // A piece that went back to the pool must not stay on the board, where it could be handed out a
  // second time.
  EXPECT_TRUE(Pool::IsSpawned(block->node));
  EXPECT_FALSE(TileAt(cell)->Is(TileType::Skip_Tile));
  // Cells are one unit apart, so a piece may be off its place by a twentieth of a cell.
  EXPECT_LT((block->node->position.XY() - ObjectUtils::GetPos(cell.x, cell.y)).Length(), 0.05f);
  // A match still standing would mean that the cascade stopped too early.
  EXPECT_FALSE(ObjectUtils::isStreak_1(cell.x, cell.y));
}

// Looks for remains of finished turns. Effects may outlast a turn, so this is called after a pause
// and not after each move.
void ExpectNothingLeftOver() {
  for (const Ref<HexaObject>& block : CreateManager::BlocksByRow()) {
    EXPECT_FALSE(block->isDeleting || block->isFlag) << block->node->name;
    // With neither of the two showing, the piece would be on the board but invisible.
    EXPECT_TRUE(block->IdleObj->IsActive() || block->BlockFXObject->IsActive());
  }
  // The loop above starts from the board and cannot see a piece that the board has forgotten. This
  // one starts from the pool: if two live pieces claim one cell, BlockAt can name only one of them
  // and the other is reported.
  for (const Ref<Node>& node : BlockPool().SpawnedNodes()) {
    auto* block = node->Get<HexaObject>();
    if (block && node->Parent() == &CreateManager::Instance()->LiveBlocks())
      EXPECT_EQ(BlockAt(block->Cell()), block);
  }
  for (Pool* pool : {&SpecialEffectPool(), &CollectEffectPool(), &GameEffectPool()}) {
    for (const Ref<Node>& effect : pool->SpawnedNodes())
      ADD_FAILURE() << "still out: " << effect->name;
  }
}

// A ball that left uncounted could never be made up for, and a number that lags behind its goal
// keeps a won level from ending.
void ExpectGoalsAddUp(const PlayedLevel& game) {
  const GoalManager& goals = *GoalManager::Instance();
  for (std::size_t slot = 0; slot < goals.collectList.size(); ++slot) {
    // The slots are the children of one parent and have to stand in the order of collectList, as
    // both are read with the same index.
    EXPECT_EQ(game.Get("Goals/Goal").Parent()->Children()[slot]->Get<GoalSlot>()->Shown(),
              goals.colCount[slot])
        << "goal " << slot;
    // For pocket balls the number to go must equal the number of balls still on the board.
    if (goals.collectList[slot].collectObjectType.obstacleType == ObstacleType::PocketBall)
      EXPECT_EQ(goals.colCount[slot], game.Count(ObstacleType::PocketBall));
  }
}

template <class List>
auto PickFrom(const List& list, Random& player) {
  // The upper end given to Int is exclusive, so the index stays below the size. The list must not
  // be empty.
  return list.at(player.Int(0, static_cast<int>(list.size())));
}

// These two answer what they did.
std::string SwapAtRandom(PlayedLevel& game, Random& player, bool prefersPairs) {
  // Relies on a resting board offering at least one legal swap.
  auto legal = LegalSwaps();
  // The list is narrowed only if it holds a pair, so it cannot become empty here.
  if (prefersPairs && std::ranges::any_of(legal, IsPair)) std::erase_if(legal, std::not_fn(IsPair));
  const auto [from, to] = PickFrom(legal, player);
  game.Swipe(from, to);
  return fmt::format("swap {},{} to {},{}", from.x, from.y, to.x, to.y);
}

// Arms one of four items and touches cells that the game would accept for it. No move is spent,
// which PlayAtRandom checks afterwards.
std::string UseItemAtRandom(PlayedLevel& game, Random& player) {
  const int item = PickFrom(
      std::array{ItemId::kPunchGun, ItemId::kSandShovel, ItemId::kCrossDart, ItemId::kNetGun},
      player);
  const bool isShovel = item == ItemId::kSandShovel;
  game.Arm(item);

  // Plain pieces are the least likely to go wrong, so the others get three chances each.
  std::vector<DataPos> targets;
  for (const Ref<HexaObject>& block : CreateManager::BlocksByRow()) {
    // The shovel has a rule of its own for what it may touch; the other three items share one.
    if (isShovel ? InputManager::CanShovel(*block) : InputManager::IsAbleToUseItem(*block))
      targets.insert(targets.end(), block->hexaObjectAttribute.IsBare(BlockType::Normal) ? 1 : 3,
                     block->Cell());
  }
  // Placeholders are kept in a list apart from the board's blocks, so they have to be added here.
  for (const Ref<HexaObject>& placeholder : CreateManager::Instance()->fakeBlocks)
    targets.insert(targets.end(), 3, placeholder->Cell());

  std::string done = fmt::format("item {}", item);
  // The shovel needs two touches before it acts, the other items one.
  for (int touch = 0; touch < (isShovel ? 2 : 1); ++touch) {
    const DataPos cell = PickFrom(targets, player);
    // Removes all entries of the cell, not just the one picked. A cell listed three times could
    // otherwise be touched again by the shovel's second touch.
    std::erase(targets, cell);
    game.TapCell(cell);
    done += fmt::format(" on {},{}", cell.x, cell.y);
  }
  return done;
}

// Otherwise a quick player could swap in the middle of the last turn.
void ExpectStillWhileInputIsOpen() {
  // Runs in every frame, so it stays silent after a failure instead of repeating it until the end.
  if (!TimelineManager::Instance()->Is(EventType::ReadyInput) || testing::Test::HasFailure())
    return;
  EXPECT_FALSE(Globals().isDropStart);
  EXPECT_FALSE(Globals().isAllObastacleEnd);
  EXPECT_EQ(GameManager::Instance()->specialBlockCount, 0);
}

// Answers the last board and the score.
std::string PlayAtRandom(const Layout& layout, int seed, int turns) {
  // The 99 moves exceed the turns asked for, so a game does not end for want of moves.
  auto game = Play(Board(std::string("moves 99\n") + layout.text), Seed(seed));
  // The player draws from a generator of its own, and the same seed gives the same choices.
  Random player(seed);
  // Every other game runs on a machine that stutters.
  if (seed % 2 == 0) {
    // About one frame in four gets up to 0.15 seconds on top of its normal time.
    EveryFrame(WholeRun(),
               [&] { game.clock.Advance(player.Int(0, 4) == 0 ? player.Float(0, 0.15f) : 0); });
  }
  EveryFrame(WholeRun(), ExpectStillWhileInputIsOpen);
  // Stops early once the level is over, as it then takes no more turns, or after a failure, since
  // later turns would only report its consequences.
  for (int turn = 0; turn < turns && !IsLevelOver() && !testing::Test::HasFailure(); ++turn) {
    // Taken before the move, so that a failure shows the board on which the move was made.
    const std::string before = game.Grid();
    const int moves = game.MovesLeft();
    // An item is used in about one turn out of three.
    const bool usesItem = player.Int(0, 3) == 0;
    // Every third player never passes up a pair of specials.
    const std::string done =
        usesItem ? UseItemAtRandom(game, player) : SwapAtRandom(game, player, seed % 3 == 1);
    SCOPED_TRACE(fmt::format("seed {} turn {}: {}\n{}", seed, turn, done, before));
    // A turn that does not end makes UntilAtRest throw, which is reported here with the seed, the
    // turn and the move.
    EXPECT_NO_THROW(game.UntilAtRest());

    SCOPED_TRACE(game.Grid());
    // A swap costs exactly one move, however long its cascade, and an item costs none.
    EXPECT_EQ(game.MovesLeft(), usesItem ? moves : moves - 1);
    EXPECT_FALSE(Globals().isUseInGameItem);
    for (const DataPos cell : kCellsByRow) ExpectInOrder(cell);
  }
  SCOPED_TRACE(fmt::format("seed {}", seed));
  // Gives the last effects time to finish and return to their pools.
  game.Run(2.5);
  if (!IsLevelOver()) ExpectNothingLeftOver();
  ExpectGoalsAddUp(game);
  // Both go into one string, so that a replay can be compared at a glance.
  return fmt::format("{} {}", game.Grid(), game.Score());
}

class RandomPlay : public testing::TestWithParam<Layout> {};

// For a longer hunt, set FENNELWICK_SEEDS.
TEST_P(RandomPlay, AlwaysComesToRestInOrder) {
  const char* wanted = std::getenv("FENNELWICK_SEEDS");
  // The two seeds played by default differ in kind: seed 1 has a steady clock and a player who
  // prefers pairs of specials, seed 2 a stuttering clock and a player without that preference.
  const int seeds = wanted ? std::atoi(wanted) : 2;
  // Stops at the first seed that fails, which its trace names.
  for (int seed = 1; seed <= seeds && !HasFailure(); ++seed) PlayAtRandom(GetParam(), seed, 15);
}

INSTANTIATE_TEST_SUITE_P(, RandomPlay, testing::ValuesIn(kLayouts),
                         [](const auto& test) { return test.param.name; });

TEST(Replay, TheSameSeedAndInputGiveTheSameGame) {
  // Seed 7 runs on a steady clock and prefers pairs, on the layout with specials and generators. A
  // difference would mean that something besides the seed, such as state left by the first game,
  // steers the second.
  EXPECT_EQ(PlayAtRandom(kLayouts[1], 7, 5), PlayAtRandom(kLayouts[1], 7, 5));
}

}  // namespace
