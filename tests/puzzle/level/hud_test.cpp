/*
 * Checks what surrounds the board: the item bar, the finale's skip button and the opening slide.
 * Stocks are set in the prepare hook, before the bar is built, and the tests then tap, swipe and
 * read back labels, global flags and sounds. Several of them repeat a press to show that its
 * effect happens once.
 */
#include <gtest/gtest.h>

#include "core/game_global_data.h"
#include "engine/animator.h"
#include "engine/draw/text.h"
#include "features/store/item_shop_popup.h"
#include "net/network_manager.h"
#include "puzzle/board/global_data_manager.h"
#include "puzzle/dialogs/in_game_start_popup.h"
#include "puzzle/dialogs/item_use_popup.h"
#include "puzzle/dialogs/slide_manager.h"
#include "puzzle/dialogs/ui_manager.h"
#include "puzzle/level/game_manager.h"
#include "puzzle/level/score_manager.h"
#include "support/play.h"
#include "support/reports.h"
#include "ui/sound_common.h"

namespace {

// Swiping 2,1 up completes the reds in the top row, and the queues refill columns 0 to 2 with P, O
// and P, so the turn ends after one match.
const std::string kBoard =
    "queue 0 P / queue 1 O / queue 2 P / board / R R B G Y / G Y R O B / K O K P P / O K O K K / ";

// The item must already be in the player's list, as the result of FindItem is used unchecked.
void Own(int itemID, int count) { NetworkManager::userInfo()->FindItem(itemID)->item_cnt = count; }

// Joins the tag texts in child order. A node called Tag ends the descent, so its text is taken
// once.
std::string TagsUnder(const Node& node) {
  if (node.name == "Tag") return node.GetInChildren<Text>()->text;
  std::string texts;
  for (const auto& child : node.Children()) texts += TagsUnder(*child);
  return texts;
}

int LevelTunesStarted(const Game& game) {
  return static_cast<int>(std::ranges::count(game.audio->played, SoundCommon::INGAME_BGM) +
                          std::ranges::count(game.audio->played, SoundCommon::INGAME_BGM_2));
}

TEST(ItemBar, ShowsCountsBuyMarksAndLocks) {
  auto game = Play(Board(kBoard, 13), {.prepare = [] {
                     Own(ItemId::kSandShovel, 0);
                     Own(ItemId::kCrossDart, 5);
                   }});
  EXPECT_EQ(game.TextOf("Item2/Count"), "3");
  EXPECT_TRUE(game.IsShown("Item3/Buy"));
  EXPECT_EQ(game.TextOf("Item4/Count"), "2");
  EXPECT_FALSE(game.IsShown("Item5/Count") || game.IsShown("Item5/Buy"));

  game.Tap("Item4");
  EXPECT_FALSE(Globals().isUseInGameItem);
  // With none left, a tap leads to the shop with that item selected and arms nothing.
  game.Tap("Item3");
  EXPECT_FALSE(Globals().isUseInGameItem);
  EXPECT_EQ(ItemShopPopup::Instance()->CurrentItem, ItemId::kSandShovel);
}

TEST(ItemBar, MarksOnlyUnlockedItemsWhileThePlayerAims) {
  auto game = Play(Board(kBoard, 13), {.prepare = [] { Own(ItemId::kSandShovel, 0); }});
  game.Tap("Item2").Run(0.8);
  // The 3 is the stock of Item2 and the plus stands for the shovel, which has run out. The later
  // items add no text at this level.
  EXPECT_EQ(TagsUnder(*ItemUsePopup::Instance()->node), "3+");
}

TEST(ItemBar, AnItemIsArmedOnlyBetweenTurnsAndItsUseIsCounted) {
  auto game = Play(Board(kBoard));
  // The tap follows the swipe at once, while the turn is still running, and so must be ignored.
  game.Swipe({2, 1}, Up).Tap("Item2");
  EXPECT_FALSE(Globals().isUseInGameItem);

  game.UntilAtRest().Tap("Item2").Run(0.8);
  EXPECT_TRUE(GlobalDataManager::Instance()->isPunchGunButton);
  game.TapCell({0, 3}).UntilAtRest();
  EXPECT_EQ(game.TextOf("Item2/Count"), "2");
}

TEST(ItemBar, LateInALevelTheFirstOwnedItemWigglesUntilASwap) {
  // The punch gun comes first in the bar but is out of stock, so the hint falls to the shovel in
  // Item3.
  auto game = Play(Board(kBoard + "moves 5"), {.prepare = [] { Own(ItemId::kPunchGun, 0); }});
  const Animator& shovel = *game.Get("Item3").GetInChildren<Animator>();
  EXPECT_TRUE(shovel.IsState("Wiggle"));
  game.Swipe({2, 1}, Up).Step(2);
  EXPECT_FALSE(shovel.IsState("Wiggle"));
}

TEST(Finale, SkippingAddsAnEstimateAndReportsOnce) {
  auto game = Play(Board(kBoard + "goals red 3 / moves 30"));
  game.Swipe({2, 1}, Up).Until([&] { return game.CanTap("SkipFinale/Button_Skip"); });
  const int before = game.Score();
  const int moves = game.MovesLeft();
  game.Tap("SkipFinale/Button_Skip");
  // Calls the handler directly, as a second press would, before the total is read. A repeated
  // bonus would break the estimate below.
  UIManager::Instance()->ClickSkipButton();
  const int total = game.Score();
  // Each unused move is worth about 3374 points: 20 moves would add 67480, give or take 10200.
  EXPECT_NEAR(total - before, moves * 3374, 3400 * 3);
  game.Run(15);
  EXPECT_EQ(game.Score(), total);
  EXPECT_EQ(ScoreManager::Instance()->TrophyIndex, 3);
  EXPECT_EQ(Queued("game_end").size(), 1);
}

TEST(StartSlide, ShowsTheGoalsAndReadiesPlayOnceHoweverOftenItIsSkipped) {
  // Without waiting for the first turn, Play returns while the slide is still up and can be
  // skipped.
  auto game = Play(Board(kBoard + "goals red 21"), {.waitsForFirstTurn = false});
  game.Run(1);
  EXPECT_EQ(game.TextOf("InGameStartPopup/Reward"), "21");
  SlideManager::Instance()->OnClickSkipBooster();
  game.Run(0.3);
  SlideManager::Instance()->OnClickSkipBooster();
  game.UntilAtRest().Run(3);
  EXPECT_FALSE(InGameStartPopup::Instance()->IsOpen());
  EXPECT_EQ(LevelTunesStarted(game), 1);
}

TEST(StartSlide, ACrystalChallengeOpensWithItsOwnShow) {
  auto game = Play(Board(kBoard),
                   {.prepare = [] { Globals().isChallenge = true; }, .waitsForFirstTurn = false});
  game.UntilShown("CrystalOpening");
  // The level tune has to wait until the opening show is over.
  EXPECT_EQ(LevelTunesStarted(game), 0);
  game.UntilAtRest();
  EXPECT_EQ(LevelTunesStarted(game), 1);
  EXPECT_FALSE(game.IsShown("CrystalOpening") || game.IsShown("Score"));
}

}  // namespace
