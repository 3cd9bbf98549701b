// What fish, potions, Nibs and jacks do while it is not the player's move.

#include <algorithm>

#include "core/records/user_records.h"
#include "engine/scene.h"
#include "obstacle_yard.h"
#include "puzzle/cascade/create_manager.h"
#include "puzzle/obstacles/bubble_fish_block.h"
#include "puzzle/obstacles/jandi_block.h"
#include "puzzle/obstacles/magic_potion.h"
#include "puzzle/obstacles/pogo.h"
#include "ui/sound_common.h"

namespace {

// The yard's filler rows hold only O, K and P, so a red or green counted here comes from the test
// itself. A potion is not counted under its own colour.
int CountOf(ColorType color) {
  return std::ranges::count(CreateManager::BlocksByRow(), color, [](const Ref<HexaObject>& piece) {
    return piece->hexaObjectAttribute.colorType;
  });
}

DataPos NibsCell() { return GameManager::Instance()->BunnyObjects.at(0)->Cell(); }

TEST(Fish, BlowOneBubbleEachUntilTheGoalIsCovered) {
  auto game = Play(Yard("f F f - - / goals bubble 3"));
  Hit({1, kYard});
  HitAndSettle(game, {0, kYard});
  EXPECT_EQ(GameManager::GetBubbleCount(), 2);

  // Two bubbles are out and the goal is 3, so the first of these hits claims the last one. No time
  // passes between the hits, so the fish at 2 must be refused on the strength of a promise: 2 + 1
  // = 3.
  Hit({0, kYard});
  Hit({2, kYard});
  EXPECT_FALSE(KindOn<BubbleFish_Block>({2, kYard}).isReadyToShot);
  EndTurn(game);
  EXPECT_TRUE(GameManager::Instance()->BubbleFishObject.empty());
  HitAndSettle(game, {1, kYard});
  EXPECT_EQ(GameManager::GetBubbleCount(), 3);
}

TEST(Fish, ThatHaveNothingToShootAtGiveTheTurnBack) {
  // Each filler piece already carries a bubble, which leaves the fish no cell to shoot at.
  auto game = Play(Yard("f - - - - / cover / o o o o o / o o o o o"));
  HitAndSettle(game, {0, kYard});
  EXPECT_TRUE(IsAwaitingMove());
}

TEST(Fish, ThatFindTheGoalCoveredFallAsleepAndGiveTheTurnBack) {
  auto game = Play(Yard("f F - - - / goals bubble 2"));
  Hit({0, kYard});
  Hit({1, kYard});
  // Both fish are loaded by now. Setting what the goal still lacks to 0 covers it between loading
  // and shooting, so the shots must be dropped.
  GoalManager::Instance()->bubbleCollectCount = 0;
  HitAndSettle(game, {0, kYard});
  EXPECT_EQ(GameManager::GetBubbleCount(), 0);
  EXPECT_TRUE(GameManager::Instance()->BubbleFishObject.empty());
}

TEST(Fish, StayAwakeWhileABubbleIsOnlyPromised) {
  auto game = Play(Yard("f F - - - / goals bubble 2"));
  KindOn<BubbleFish_Block>({0, kYard}).ShootBubble();
  // Asks for the sleep check while the bubble is on its way. One bubble of two leaves the goal
  // short, so both fish stay listed.
  GameManager::Instance()->needToBubbleFishSleep = true;
  game.Run(3);
  EXPECT_EQ(GameManager::GetBubbleCount(), 1);
  EXPECT_EQ(GameManager::Instance()->BubbleFishObject.size(), 2);
}

TEST(Bubbles, CountWhenANewSpecialTakesTheirCell) {
  auto game = Play(Yard("f - - - - / goals bubble 3 / cover / o . . . ."));
  Data_SpecialMatch match;
  match.specialMatchType = BlockType::TNT;
  match.specialMatchColorType = ColorType::Red;
  CreateManager::Instance()->MakeSpecialBlock(match, {});
  EXPECT_EQ(GameManager::GetBubbleCount(), 0);
  EXPECT_EQ(GoalManager::Instance()->bubbleCollectCount, 2);
}

TEST(Potions, PourAfterThreeHitsAndStartEmptyAgain) {
  auto game = Play(Yard("R! G! - - -"));
  for (int hit = 0; hit < 3; ++hit) {
    // Checked before each hit, so after 0, 1 and 2 of them; the third pours. The fourth, below,
    // must leave the count at 1, as the potion is filling from empty again.
    EXPECT_EQ(CountOf(ColorType::Red), 0);
    Hit({1, kYard});
    HitAndSettle(game, {0, kYard});
  }
  HitAndSettle(game, {0, kYard});
  EXPECT_EQ(CountOf(ColorType::Red), 1);
  EXPECT_EQ(CountOf(ColorType::Green), 1);
}

TEST(Potions, MatchWhatTheyCompleteAndDoWithoutATarget) {
  for (const char* rows : {"R! - R R B", "R! - R R -"}) {
    auto game = Play(Yard(rows));
    for (int hit = 0; hit < 2; ++hit) HitAndSettle(game, {0, kYard});
    // Pieces that another effect has claimed are passed over.
    for (const Ref<HexaObject>& piece : CreateManager::BlocksByRow())
      piece->isDeleting = piece->Cell().y < kYard;
    // Read before the last hit, because the match empties this cell. With B there the pour makes R
    // R R, which goes and leaves 0; without it the two reds stay.
    const bool hasTarget = static_cast<bool>(BlockAt({4, kYard}));
    HitAndSettle(game, {0, kYard});
    EXPECT_EQ(CountOf(ColorType::Red), hasTarget ? 0 : 2);
    EXPECT_FALSE(KindOn<MagicPotion>({0, kYard}).isReadyToShot);
  }
}

TEST(Nibs, WaitsOneTurnThenHopsOnceIntoTheThickestGrass) {
  // The red goal is out of reach and keeps the level open. Nibs passes over g1 on his left for g3
  // on his right, and the later hit on the cell he left must not count for him.
  auto game = Play(Yard("g1 n2 g3 - - / goals nibs 1 red 99"));
  HitAndSettle(game, {1, kYard});
  EXPECT_EQ(NibsCell(), (DataPos{1, kYard}));
  EndTurn(game);
  EXPECT_EQ(NibsCell(), (DataPos{2, kYard}));
  EndTurn(game);
  EXPECT_EQ(NibsCell(), (DataPos{2, kYard}));

  HitAndSettle(game, {1, kYard});
  EXPECT_EQ(game.GoalLeft(), 1);
  EXPECT_EQ(game.Score(), 100);
}

TEST(Nibs, HopsOnlyOnceInATurnEvenInTheOpen) {
  auto game = Play(Yard("n1 g1 - - -"));
  // A second hop in the same turn would bring him back to where he began, so the column has to
  // change every time.
  for (const int x : {1, 0, 1}) {
    EndTurn(game);
    EXPECT_EQ(NibsCell().x, x);
  }
}

TEST(Nibs, SitsStillWhenTheTurnWasAnItem) {
  auto game = Play(Yard("n1 g1 - j w2"));
  for (const int x : {3, 4}) {
    game.Arm(ItemId::kPunchGun).TapCell({x, kYard}).UntilAtRest();
    EXPECT_EQ(NibsCell().x, 0) << x;
  }
}

TEST(Nibs, TheOptionSetsHowOftenHeTakesTheSkewedSecondStep) {
  // He starts at (0, 4). In the first case he stops one step on, at (1, 4); with "1:0" he goes on
  // to (2, 3), not to the g5 at (2, 4). The entries in the last option that cannot be read must
  // change nothing.
  const std::pair<const char*, DataPos> kCases[] = {
      {"1:100_2:0", {1, kYard + 1}}, {"1:0", {2, kYard}}, {"1:0_1_1:x_:", {2, kYard}}};
  for (const auto& [option, cell] : kCases) {
    auto game = Play(Yard("- - g1 - - / n1 g1 g5 - -"),
                     {.prepare = [option] { Globals().bunny_move_probability = option; }});
    EndTurn(game);
    EXPECT_EQ(NibsCell(), cell) << option;
  }
}

TEST(LaterBoards, KeepTheirFishAwakeAndTheirNibsAtHome) {
  auto game =
      Play(Yard("w1 g1 f - - / goals wood 1 / stars 1 2 3 / next / board /"
                "O O K O K / K P O P P / - - - - - / n1 - f b1 b1 / goals nibs 1"));
  // The second board's Nibs must not hop into the first board's grass while that board is being
  // played.
  for (int turn = 0; turn < 3; ++turn) EndTurn(game);
  EXPECT_FALSE(KindOn<Jandi_Block>({1, kYard}).isBunny);

  HitAndSettle(game, {0, kYard});
  ASSERT_EQ(GameManager::Instance()->showedSubLevelCount, 1);
  EXPECT_TRUE(BlockAt({3, kYard})->node->Find("RightLine")->IsActive());
  HitAndSettle(game, {2, kYard});
  EXPECT_EQ(GameManager::GetBubbleCount(), 1);
}

TEST(Jack, PeepsOutWhileThePlayerIsIdle) {
  auto game = Play(Yard("j - - - - / goals jack 9"));
  game.Run(1.5);
  // Drops the sounds of the level's start. The single peep then has to fall between 4.5 and 7.5
  // seconds.
  game.audio->played.clear();
  game.Run(3);
  EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::JACK_IDLE), 0);
  game.Run(3);
  EXPECT_EQ(std::ranges::count(game.audio->played, SoundCommon::JACK_IDLE), 1);
}

TEST(Pogo, ShowsOneLookAtATimeAndClearsItsPath) {
  auto game = Play(Yard("w - - - -"));
  auto& stick = CurrentScene().world.AddChild("Stick").Add<PogoStart_Block>();
  stick.MovePogo(2);
  // A move of 0 leaves the look of the move before it showing; StartPogo is what hides it.
  stick.MovePogo(0);
  EXPECT_TRUE(game.IsShown("Stick/PogoMove2"));
  stick.StartPogo();
  EXPECT_FALSE(game.IsShown("Stick/PogoMove2"));
  CurrentScene().world.AddChild("Flag").Add<PogoEnd_Block>().SuccessEffectShow();
  GameManager::Instance()->PogoEndTile = TileAt({0, 0});
  GameManager::Instance()->ShowPogoLoad();
  EXPECT_TRUE(game.IsShown("FX_BallPoolRoad"));

  game.Run(2.2);
  EXPECT_TRUE(game.IsShown("Stick/Idle") && game.IsShown("Flag/Idle"));
  EXPECT_FALSE(game.IsShown("FX_BallPoolRoad"));
}

TEST(MissionTray, ShowsTheSecondMissionOncePerPlay) {
  auto game = Play(Yard("w - - - -"));
  GameManager::Instance()->ShowDulcieTray(2);
  EXPECT_EQ(game.TextOf("DulcieTray"), "Combine specials 2 times (2/2)");
  // Long enough for the first tray to close, so a tray seen after the next call would be a second
  // showing.
  game.Run(2.6);
  GameManager::Instance()->ShowDulcieTray(2);
  EXPECT_FALSE(game.IsShown("DulcieTray"));
}

}  // namespace
