/*
 * Tries out the items a player uses during a level: arming, aiming, striking, cancelling and the
 * bookkeeping afterwards. Sand shows where a strike landed, since each hit lowers the floor by a
 * level, and Worn turns that into a small map. A completed use is expected to queue one item_use
 * and leave the moves alone, whereas a cancelled or taught one queues nothing.
 */
#include <gtest/gtest.h>

#include "core/board/hexa_object_define.h"
#include "core/game_global_data.h"
#include "core/records/user_records.h"
#include "engine/input/input.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/tutorial_manager.h"
#include "support/loudest_onset.h"
#include "support/play.h"
#include "support/quiet_board.h"
#include "support/reports.h"
#include "ui/popup_define.h"
#include "ui/sound_common.h"

namespace {

// Every cell has two levels of sand, so each hit leaves a mark.
const std::string kRules = "goals red 99 / drops R Y G B P / ";
const std::string kSandy =
    "board / G B G B G / B G B G B / G B G B G / K O K P K / O K O K P / "
    "floor / 2 2 2 2 2 / 2 2 2 2 2 / 2 2 2 2 2 / 2 2 2 2 2 / 2 2 2 2 2 / ";
// Nothing can fall into the sandy cell 5,2.
const std::string kBareSand =
    "board / R R B G - - / G Y R O - w5 / K O K P - _ / O K O P - - / "
    "floor / . . . . . . / . . . . . . / . . . . . 2 / ";

// The cells whose sand has been hit, row by row.
std::string Worn(const PlayedLevel& game) {
  // Covers the top left five by five cells. A dot is sand still at level 2 and an x is anything
  // else, so a single hit at 1,1 reads "..... .x... ..... ..... .....".
  std::string marks;
  for (int y = 0; y < 5; ++y) {
    if (y > 0) marks += ' ';
    for (int x = 0; x < 5; ++x) marks += game.FloorAt(x, y) == TileType::Sand_Tile_Lv2 ? '.' : 'x';
  }
  return marks;
}

TEST(Items, AnInterruptedAimFiresNothing) {
  const std::function<void(Game&)> kInterruptions[] = {
      [](Game& game) { game.LoseFocus().RegainFocus(); },
      [](Game& game) {
        POPUP_DEFINE::POPUP_STATE() = POPUP_DEFINE::POPUP_CONTINUE;
        game.Step(3);
        // The finger lifts while the popup state is set, and this release must not count as a
        // shot.
        Input::Get().ReleaseTouch(ScreenPositionOf({1, 1}));
        game.Step(3);
        POPUP_DEFINE::POPUP_STATE() = 0;
      }};
  for (const auto& interrupt : kInterruptions) {
    auto game = Play(Board(kSandy + kRules));
    game.Arm(ItemId::kPunchGun);
    // The touch is held, not released, so the interruption comes in the middle of an aim.
    Input::Get().PressTouch(ScreenPositionOf({1, 1}));
    interrupt(game.Step(3));
    game.Run(2);
    EXPECT_EQ(Worn(game), "..... ..... ..... ..... .....");
    // The item stays armed, so the same cell can be struck afterwards without choosing the item
    // again.
    EXPECT_TRUE(GlobalDataManager::Instance()->isPunchGunButton);
    game.TapCell({1, 1}).Run(0.6);
    EXPECT_EQ(Worn(game), "..... .x... ..... ..... .....");
  }
}

TEST(Items, EachStrikesItsOwnCellsAndCostsNoMove) {
  const struct {
    int item;
    DataPos target;
    double strikesWithin;
    const char* worn;
  } kCases[] = {
      {ItemId::kPunchGun, {1, 1}, 0.6, "..... .x... ..... ..... ....."},
      {ItemId::kNetGun, {1, 1}, 1.3, "xxx.. xxx.. xxx.. ..... ....."},
      {ItemId::kCrossDart, {1, 1}, 0.8, ".x... xxxxx .x... .x... .x..."},
      {ItemId::kCrossDart, {0, 0}, 0.8, "xxxxx x.... x.... x.... x...."},
  };
  for (const auto& use : kCases) {
    SCOPED_TRACE(use.worn);
    auto game = Play(Board(kSandy + kRules));
    game.Arm(use.item).TapCell(use.target).Run(use.strikesWithin);
    // The map is read right after the strike, because matches made by falling pieces could wear
    // more sand before the board rests. The net gun marks three by three cells around its target,
    // the dart the whole row and column.
    EXPECT_EQ(Worn(game), use.worn);
    game.UntilAtRest();
    EXPECT_EQ(game.MovesLeft(), 30);
    EXPECT_FALSE(Globals().isUseInGameItem || GameManager::Instance()->isDropBlock());
    EXPECT_EQ(Queued("item_use").size(), 1);
  }
}

TEST(Items, AreHeardToStrikeWhenTheyDo) {
  for (const auto& [item, sound] : {std::pair{ItemId::kPunchGun, SoundCommon::INGAME_ITEM_PUNCH},
                                    {ItemId::kCrossDart, SoundCommon::INGAME_ITEM_DART}}) {
    auto game = Play(Board(QuietBoard({})));
    RemovalWatch watch;
    game.Arm(item).TapCell({4, 4});
    // The loudest moment of the sound, measured from its start, must lie within 0.06 seconds of
    // the time the target disappears.
    EXPECT_NEAR(LoudestOnset(sound), watch.Run(game, 0.6).WhenGone({4, 4}), 0.06) << sound;
  }
}

TEST(Items, BareSandCanBeHitAndTheTurnGoesOn) {
  for (const int item : {ItemId::kPunchGun, ItemId::kNetGun, ItemId::kCrossDart}) {
    SCOPED_TRACE(item);
    auto game = Play(Board(kBareSand));
    game.Arm(item).TapCell({5, 2}).UntilAtRest();
    EXPECT_EQ(game.FloorAt(5, 2), TileType::Sand_Tile_Lv1);
    // The struck cell has no piece of its own, and whatever was put in fakeBlocks for it must be
    // gone once the turn ends.
    EXPECT_TRUE(CreateManager::Instance()->fakeBlocks.empty());
  }
}

TEST(Items, ADartAtTheEdgeHitsItsTargetOnceAndPassesUfos) {
  auto game =
      Play(Board("board / R G @ B / G Y R O / K O K P / O K O P / P K O K / cover / c3 . . ."));
  game.Arm(ItemId::kCrossDart).TapCell({0, 0}).UntilAtRest();
  // The corner lies on both arms of the cross, yet c3 loses one layer and not two.
  EXPECT_EQ(game.LayerAt(0, 0), ObstacleLayerType::Clay_2);
  EXPECT_EQ(game.Count(BlockType::UFO), 1);
}

TEST(Items, LettingGoBesideTheBoardCancels) {
  auto game = Play(Board(kBareSand));
  // The drag ends at row 7, below the four rows of the board.
  game.Arm(ItemId::kNetGun).Swipe({1, 1}, DataPos{1, 7});
  EXPECT_FALSE(Globals().isUseInGameItem || Globals().isCheckItemTurn);
  EXPECT_EQ(BlockAt({1, 1})->node->scale.x, 1);
  // An ordinary swipe must work again and cost a move, from 30 to 29, which shows that the item no
  // longer holds the input.
  game.Swipe({2, 1}, Up).UntilAtRest();
  EXPECT_EQ(game.MovesLeft(), 29);
  EXPECT_TRUE(Queued("item_use").empty());
}

TEST(Items, TheShovelExchangesFarPiecesAndMatchesThem) {
  auto game = Play(Board(
      "R R B G / G Y P O / K O K P / O K O R / goals red 9 / queue 0 K / queue 1 P / queue 2 Y"));
  // The repeated tap on 2,0 neither completes nor drops the pick. The blue there then changes
  // places with the red at 3,3, which makes three reds in the top row, and the queues refill them
  // with K, P and Y.
  game.Arm(ItemId::kSandShovel).TapCell({2, 0}).TapCell({2, 0}).TapCell({3, 3}).UntilAtRest();
  EXPECT_EQ(game.Grid(), "K P Y G / G Y P O / K O K P / O K O B");
  EXPECT_EQ(game.GoalLeft(), 6);
  EXPECT_EQ(game.MovesLeft(), 30);
}

TEST(Items, ATaughtItemIsFreeAndLeavesNoStalePick) {
  auto game = Play(Board(kSandy + kRules));
  const Ref<TutorialManager> tutorial = TutorialManager::Instance();
  tutorial->itemTutorialLevel = Globals().NowPlayLevel;
  tutorial->itemTutoIndex = ItemId::kPunchGun;
  for (const DataPos cell : {DataPos{0, 0}, DataPos{4, 0}}) {
    Globals().isTutorial = true;
    tutorial->movePos = {cell};
    // The lesson allows just the cell in movePos. If the earlier tap on 2,2 were accepted, the
    // item would be spent there and the taught cell would keep its sand. The second round repeats
    // this with another cell to expose a pick left over from the first.
    game.Arm(ItemId::kPunchGun).TapCell({2, 2}).TapCell(cell).UntilAtRest();
    EXPECT_NE(game.FloorAt(cell.x, cell.y), TileType::Sand_Tile_Lv2);
  }
  EXPECT_EQ(Globals().quest_punchgun_use, 2);
  EXPECT_TRUE(Queued("item_use").empty());
}

}  // namespace
